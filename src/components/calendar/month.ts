import { formatTime, parseServerTime } from '@/utils/time'
import { lunarOf, type LunarDay } from './lunar'

export interface CalendarMark {
  date: string
  /** A word below the day's number. */
  info?: string
  data?: unknown
}

type ClockInfo = Partial<CalendarMark> & { have: boolean }

/** Days are "YYYY-MM-DD". A range without `end` is still being chosen. */
export interface DayRange {
  begin: string
  end: string
  data: string[]
}

export interface CalendarDay {
  day: Date
  date: string
  /** Counts on from the shown month: 0 before January, 13 after December. */
  month: number
  disable: boolean
  /** The day's name in the Chinese calendar. */
  lunar: string
  /** It is the calendar's today. */
  isDay: boolean
  /** The rest only on the days of the shown month. */
  have?: boolean
  clockinfo?: Partial<ClockInfo>
  checked?: boolean
  multipleBegin?: boolean
  multipleEnd?: boolean
}

/** Built for one day, the shown one. */
export interface CalendarMonth {
  weeks: CalendarDay[][]
  year: number
  month: number
  date: number
  clockinfo: ClockInfo
  lunar: LunarDay
}

export interface CalendarEvent extends Omit<CalendarMonth, 'weeks'> {
  range: Partial<DayRange>
  /** Without leading zeros. */
  fulldate: string
}

export interface CalendarRules {
  /** The calendar's today; the phone's when empty. */
  date?: string
  selected?: CalendarMark[]
  /** Days before today are disabled, as are those before `startDate` and after `endDate`. */
  disableBefore?: boolean
  startDate?: string
  endDate?: string
}

export const noRange: DayRange = { begin: '', end: '', data: [] }

export const todayOf = ({ date }: CalendarRules) => (date ? parseServerTime(date) : new Date())

const daysLater = (day: Date, days: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + days)

function isDisableBefore(day: string, rules: CalendarRules) {
  const { disableBefore, startDate, endDate } = rules
  if (disableBefore && day < formatTime(todayOf(rules))) return true
  return (!!startDate && day < formatTime(startDate)) || (!!endDate && day > formatTime(endDate))
}

/** The month of a day in six weeks, Sunday first. */
export function getWeek(shown: Date, rules: CalendarRules, range = noRange): CalendarMonth {
  const first = daysLater(shown, 1 - shown.getDate())
  const month = shown.getMonth() + 1
  const today = formatTime(todayOf(rules))
  const marks = new Map(rules.selected?.map((mark) => [formatTime(mark.date), { ...mark, have: true }]))

  function cellOf(day: Date): CalendarDay {
    const text = formatTime(day)
    const disable = isDisableBefore(text, rules)
    const cell = { day, date: String(day.getDate()), disable, lunar: lunarOf(day).day }
    if (day.getMonth() !== shown.getMonth())
      return { ...cell, month: month + (day < first ? -1 : 1), isDay: false }
    return {
      ...cell,
      month,
      isDay: text === today,
      have: marks.has(text),
      clockinfo: marks.get(text) ?? {},
      checked: range.data.includes(text),
      multipleBegin: text === range.begin,
      multipleEnd: text === range.end,
    }
  }

  const weekFrom = (sunday: number) =>
    Array.from({ length: 7 }, (_, days) => cellOf(daysLater(first, sunday + days)))
  return {
    weeks: Array.from({ length: 6 }, (_, week) => weekFrom(week * 7 - first.getDay())),
    year: shown.getFullYear(),
    month,
    date: shown.getDate(),
    clockinfo: marks.get(formatTime(shown)) ?? { have: false },
    lunar: lunarOf(shown),
  }
}

/** The same day a month before or after; the month's last where it has no such day. After a 31st comes the 1st. */
export function dataBefor(shown: Date, step: -1 | 1): Date {
  const last = new Date(shown.getFullYear(), shown.getMonth() + step + 1, 0)
  const date = step === 1 && shown.getDate() === 31 ? 1 : Math.min(shown.getDate(), last.getDate())
  return new Date(last.getFullYear(), last.getMonth(), date)
}

/** A first tap begins a range, a second ends it, a third takes it away. */
export function rangeAfter(range: DayRange, tapped: string): DayRange {
  if (range.end) return noRange
  if (!range.begin) return { ...noRange, begin: tapped }
  const [begin, end] = [range.begin, tapped].sort() as [string, string]
  const data: string[] = []
  for (let day = parseServerTime(begin); formatTime(day) <= end; day = daysLater(day, 1))
    data.push(formatTime(day))
  return { begin, end, data }
}

export function eventOf(shown: CalendarMonth, range?: DayRange): CalendarEvent {
  const { year, month, date, lunar, clockinfo } = shown
  return { range: range ?? {}, year, month, date, lunar, clockinfo, fulldate: `${year}-${month}-${date}` }
}
