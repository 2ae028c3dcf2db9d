import type { ReportPeriod } from '@/api/ShareholderApi'
import { formatTime } from '@/utils/time'

/** What a shareholder can look at, seen from a moment. */
export function periodsAt(now: Date): (ReportPeriod & { title: string })[] {
  const day = (months: number, date: number) =>
    formatTime(new Date(now.getFullYear(), now.getMonth() + months, date))
  const span = (first: string, last = first) => ({
    start_at: `${first} 00:00:00`,
    end_at: `${last} 23:59:59`,
  })
  // Day 0 is the last one of the month before.
  return [
    { title: '今日', type: 'today', ...span(day(0, now.getDate())) },
    { title: '昨日', type: 'yesterday', ...span(day(0, now.getDate() - 1)) },
    { title: '本月', type: 'month', ...span(day(0, 1), day(1, 0)) },
    { title: '上月', type: 'lastmonth', ...span(day(-1, 1), day(0, 0)) },
  ]
}

export const reportColours = {
  business: '#FACF2D',
  advance: '#3BA0FF',
  nothing: '#f5f5f5',
  rise: '#ff8d45',
  fall: '#18b6af',
}

/** A loss beside a gain takes no room in the ring; two losses are compared. */
export function ringValues(business: number, advance: number): [business: number, advance: number] {
  if (business < 0 && advance < 0) return [-business, -advance]
  return [Math.max(business, 0), Math.max(advance, 0)]
}

/** The change against the period before. */
export function ratioLooks(ratio: string | null | undefined) {
  const text = String(ratio ?? '')
  if (text.includes('-')) return { text, color: reportColours.fall }
  return { text: text && `+${text}`, color: reportColours.rise }
}
