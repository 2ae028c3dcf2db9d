/*
 * Checks how times are read, written and counted. Expected dates are built from local parts, as
 * the parser builds them, and only the date strip runs on a faked clock.
 */
import { afterEach, expect, test, vi } from 'vitest'
import {
  buildDateStrip,
  weekdays,
  formatMinutes,
  formatTime,
  hms,
  normalizeClockTime,
  parseServerTime,
  wholeDays,
  wholeMinutes,
} from './time'

// This runs after a failed test too, so a faked clock never reaches the next one.
afterEach(() => void vi.useRealTimers())

test('server times are local times', () => {
  expect(parseServerTime('2024-03-09')).toEqual(new Date(2024, 2, 9))
  expect(parseServerTime('2024-03-09 07:05')).toEqual(new Date(2024, 2, 9, 7, 5))
  expect(parseServerTime('2024-03-09 07:05:30')).toEqual(new Date(2024, 2, 9, 7, 5, 30))
  expect(parseServerTime('').getTime()).toBeNaN()
  expect(parseServerTime(null).getTime()).toBeNaN()
})

test.each([
  ['2024-05-05 09:30:07', 'YYYY-MM-DD', '2024-05-05'],
  ['2024-05-05 09:30:07', 'MM月DD日HH:mm:ss', '05月05日09:30:07'],
  ['2024-05-05 09:30:07', 'MM.DD (ddd) HH:mm', '05.05 (周日) 09:30'],
  ['2024-05-05', 'dd', '日'],
  ['2024-05-05', 'dddd', '星期天'],
  ['2024-05-06', 'dddd', '星期一'],
  ['', 'YYYY-MM-DD', ''],
])('%s as %s', (moment, pattern, text) => {
  expect(formatTime(moment, pattern)).toBe(text)
})

test('a date strip starts today and runs over the end of the year', () => {
  // A Tuesday, half an hour before the new year: the second day must be a Wednesday in January.
  vi.useFakeTimers({ now: new Date(2024, 11, 31, 23, 30) })
  const days = buildDateStrip(9, '今日', weekdays)
  expect(days.map((day) => day.text).join('')).toBe('今日三四五六日一二三')
  expect(days[1]!.num).toBe('2025-01-01')
  expect(days[8]!.num).toBe('2025-01-08')
})

test('differences are cut toward zero', () => {
  expect(wholeDays('2024-05-01', '2024-05-02 23:59:59')).toBe(1)
  // This is a day and a half backwards: cut toward zero it gives -1, where rounding down would
  // give -2.
  expect(wholeDays('2024-05-03', '2024-05-01 12:00')).toBe(-1)
  expect(wholeMinutes('2024-05-01 10:00:00', '2024-05-01 10:04:59')).toBe(4)
  expect(wholeDays(null)).toBeNaN()
})

test.each([
  ['00:01:02.600', '00:01:03'],
  ['00:00:02.5', '00:00:02'],
  ['1:0:0', '01:00:00'],
])('clock time %s is %s', (text, clock) => {
  // The fraction counts milliseconds: .600 makes 62.6 seconds, rounded to 63, but .5 is only 5 ms
  // and leaves 2.
  expect(normalizeClockTime(text)).toBe(clock)
})

test('lengths', () => {
  expect([89, '90', 29, null].map(formatMinutes)).toEqual(['1分钟', '2分钟', '0分钟', '0分钟'])
  expect([0, 3661.9, 90_000, -5].map(hms)).toEqual(['00:00:00', '01:01:01', '25:00:00', '00:00:00'])
})
