import { formatTime } from './time'

const minute = 60_000
const hour = 60 * minute
const day = 24 * hour
const week = 7 * day

const units = [
  [week, '周前'],
  [day, '天前'],
  [hour, '小时前'],
  [minute, '分钟前'],
] as const

/** How long ago a chat message was written, given in ms. Empty for a moment that is still to come. */
export function caculateTimeago(time: number, now = Date.now()): string {
  const age = now - time
  if (age < 0) return ''
  if (age >= 5 * week) return formatTime(time)
  const [length, words] = units.find(([length]) => age >= length) ?? []
  return length ? ` ${Math.floor(age / length)}${words}` : '刚刚'
}
