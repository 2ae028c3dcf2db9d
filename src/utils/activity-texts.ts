import { formatTime } from './time'

interface Held {
  type: number
  participation_start_time?: string | null
  participation_end_time?: string | null
}

/** A training camp goes on for days; everything else has its day and hour. */
export const isCamp = ({ type }: { type: number }) => type === 3

const fromTo = (times: (string | null | undefined)[], pattern: string) =>
  times.every(Boolean) ? times.map((time) => formatTime(time, pattern)).join(' - ') : ''

/** When an activity is held, for a list: "03.08 (周五) 19:30" or "03.01 - 03.10". */
export function shortDates({ participation_start_time: start, participation_end_time: end, type }: Held) {
  return isCamp({ type }) ? fromTo([start, end], 'MM.DD') : formatTime(start, 'MM.DD (ddd) HH:mm')
}

/** The same in full, with the weekday in a pattern of `formatTime`. Empty unless both ends are known. */
export function longDates(held: Held, weekday: 'ddd' | 'dddd' = 'ddd') {
  const { participation_start_time: start, participation_end_time: end } = held
  if (isCamp(held)) return fromTo([start, end], 'YYYY.MM.DD')
  return end ? formatTime(start, `YYYY.MM.DD HH:mm ${weekday}`) : ''
}

/** The dates of a series of classes, followed by their number. */
export const withClassCount = (dates: string, count: number | null | undefined, bar = '｜ ') =>
  [dates, count && `共${count}节`].filter(Boolean).join(bar)

/** An address from its district on. */
export const placeInCity = (address: string | null | undefined) =>
  address?.slice(address.indexOf('市') + 1) ?? ''

const typeLabels: Record<number, string> = { 1: '线下活动', 2: '线上公开课' }
export const typeLabel = (type: number) => typeLabels[type] ?? '线上训练营'
