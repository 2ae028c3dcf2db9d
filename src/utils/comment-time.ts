import { formatTime, wholeDays, wholeMinutes, type Moment } from './time'

/** When a comment was written: how long ago for a week, then its date. */
export function formatCommentTime(time: Moment, now: Moment = Date.now()): string {
  const minutes = wholeMinutes(time, now)
  const days = wholeDays(time, now)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (days < 1) return `${Math.trunc(minutes / 60)}小时前`
  if (days === 1) return '昨天'
  if (days <= 7) return `${days}天前`
  return shortTime(time, now)
}

export const isThisYear = (time: Moment, now: Moment = Date.now()) =>
  formatTime(time, 'YYYY') === formatTime(now, 'YYYY')

/** Day and minute; the year only when it isn't this one. */
export const shortTime = (time: Moment, now?: Moment) =>
  formatTime(time, isThisYear(time, now) ? 'MM-DD HH:mm' : 'YYYY-MM-DD HH:mm')
