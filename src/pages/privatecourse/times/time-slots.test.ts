/*
 * Checks the starts of a day and their merging as one line of text, with round brackets for a
 * single taken start and square ones for a merged range.
 */
import { expect, test } from 'vitest'
import { buildTimeSlots, mergeUnavailableSlots, type TimeSlot } from './time-slots'

const at = (time: string) => `2030-03-06 ${time}:00`

/** The starts of a day, with some times such as "10:00-11:00" taken. */
function slotsOf(first: string, last: string, ...taken: string[]) {
  const intervals = taken.map((text) => ({ start_at: at(text.slice(0, 5)), end_at: at(text.slice(6)) }))
  return buildTimeSlots(at(first), at(last), 5, intervals)
}

function textOf({ date, disable, isRange }: TimeSlot) {
  if (isRange) return `[${date}]`
  return disable ? `(${date})` : date
}
const written = (slots: TimeSlot[]) => slots.map(textOf).join(' ')

// In the last row 10:15 is free, the end of one interval and the start of the next, while 10:30
// ends the second but lies inside the third.
test.each([
  [['09:00', '09:00'], '09:00'],
  [['09:03', '09:15'], '09:03 09:08 09:13'],
  [['10:00', '10:05', '10:00-10:05'], '10:00 10:05'],
  [['10:00', '10:10', '10:00-10:10'], '10:00 (10:05) 10:10'],
  [['10:00', '11:00', '10:00-11:00'], '10:00 [10:05～10:55] 11:00'],
  [['10:00', '10:40', '09:00-10:15', '10:15-10:30', '10:25-11:00'], '[10:00～10:10] 10:15 [10:20～10:40]'],
])('%j', ([first, last, ...taken], expected) => {
  expect(written(mergeUnavailableSlots(slotsOf(first!, last!, ...taken)))).toBe(expected)
})

test('merging leaves the single starts as they were', () => {
  const slots = slotsOf('10:00', '10:15', '10:00-10:15')
  // The range keeps the date_at of its first start, and is written into a copy.
  expect(mergeUnavailableSlots(slots)[1]?.date_at).toBe('2030-03-06 10:05')
  expect(written(slots)).toBe('10:00 (10:05) (10:10) 10:15')
})

test('a day without a window has no starts', () => {
  expect(buildTimeSlots(undefined, undefined, 5, [])).toEqual([])
})
