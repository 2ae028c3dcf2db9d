/** A moment in any form that pages get it in: the server's text, milliseconds or a date. */
export type Moment = string | number | Date | null | undefined

const serverTime = /^(\d{4})-(\d{1,2})-(\d{1,2})(?: (\d{1,2}):(\d{1,2})(?::(\d{1,2}))?)?$/

/**
 * The server writes local time, and a bare date means its midnight. Browsers disagree on both, so it is read by
 * hand. What can't be read gives an invalid date, which is neither before nor after anything.
 */
export function parseServerTime(text: string | null | undefined): Date {
  const parts = serverTime.exec(text?.trim() ?? '')
  if (!parts) return new Date(text || NaN)
  const [year, month, day, hour, minute, second] = parts.slice(1).map((part) => Number(part ?? 0))
  return new Date(year!, month! - 1, day, hour, minute, second)
}

const toDate = (moment: Moment) =>
  typeof moment === 'string' || moment == null ? parseServerTime(moment) : new Date(moment)

export const weekdays = [...'日一二三四五六']
export const longWeekdays = weekdays.map((day) => `周${day}`)
const twoDigits = (value: number) => String(value).padStart(2, '0')

/** Fills YYYY MM DD HH mm ss into any text; dd is "日", ddd "周日" and dddd "星期天". Empty for no moment. */
export function formatTime(moment: Moment, pattern = 'YYYY-MM-DD'): string {
  const date = toDate(moment)
  if (isNaN(date.getTime())) return ''
  const weekday = weekdays[date.getDay()]!
  const values: Record<string, string> = {
    YYYY: String(date.getFullYear()),
    MM: twoDigits(date.getMonth() + 1),
    DD: twoDigits(date.getDate()),
    HH: twoDigits(date.getHours()),
    mm: twoDigits(date.getMinutes()),
    ss: twoDigits(date.getSeconds()),
    dddd: `星期${date.getDay() ? weekday : '天'}`,
    ddd: `周${weekday}`,
    dd: weekday,
  }
  return pattern.replace(/YYYY|MM|DD|HH|mm|ss|d{2,4}/g, (letters) => values[letters]!)
}

export interface DateStripDay {
  /** "今天", "周二" */
  text: string
  /** "YYYY-MM-DD" */
  num: string
}

/** Today and the days after it, which are named by their weekday; the names begin with Sunday's. */
export function buildDateStrip(dayCount: number, todayLabel: string, weekdayNames: string[]): DateStripDay[] {
  const now = new Date()
  return Array.from({ length: dayCount }, (_, index) => {
    const day = new Date(now.getFullYear(), now.getMonth(), now.getDate() + index)
    return { text: index ? weekdayNames[day.getDay()]! : todayLabel, num: formatTime(day) }
  })
}

/** From one moment to another, cut toward zero: negative when the second comes first. */
const whole =
  (unit: number) =>
  (from: Moment, to: Moment = Date.now()): number =>
    Math.trunc((toDate(to).getTime() - toDate(from).getTime()) / unit)

export const wholeSeconds = whole(1000)
export const wholeMinutes = whole(60_000)
export const wholeDays = whole(86_400_000)

/** Strictly before now, counted from so many ms later. What is no moment is neither past nor to come. */
export const isPast = (moment: Moment, later = 0) => toDate(moment).getTime() + later < Date.now()
export const isToCome = (moment: Moment, later = 0) => toDate(moment).getTime() + later > Date.now()

/** Seconds as "HH:MM:SS"; the hours go on past 24. */
export function hms(seconds: number): string {
  const total = Math.max(0, Math.floor(seconds)) || 0
  return [Math.floor(total / 3600), Math.floor(total / 60) % 60, total % 60].map(twoDigits).join(':')
}

/** Seconds of a clock time such as "00:01:02.600". The server's fraction is a count of milliseconds. */
export function clockSeconds(text: string): number {
  const [hours, minutes, seconds, milliseconds] = text.split(/[:.]/).map(Number)
  return (hours || 0) * 3600 + (minutes || 0) * 60 + (seconds || 0) + (milliseconds || 0) / 1000
}

/** A lesson's clock time with two digits a part and whole seconds. */
export const normalizeClockTime = (text: string) => hms(Math.round(clockSeconds(text)))

/** The length of a course, given in seconds. */
export const formatMinutes = (seconds: number | string | null | undefined) =>
  `${Math.round(Number(seconds) / 60) || 0}分钟`

/** The month that a moment falls in, "YYYY-MM"; this month for none. */
export function monthOf(moment?: Moment): string {
  const day = typeof moment === 'string' && /^\d{4}-\d\d?$/.test(moment) ? `${moment}-01` : moment
  return formatTime(day, 'YYYY-MM') || formatTime(Date.now(), 'YYYY-MM')
}

/** "7年", for a coach who began in that year. Empty for none. */
export const teachingLength = (since?: number | string | null) =>
  Number(since) ? `${new Date().getFullYear() - Number(since)}年` : ''
