/*
 * Checks the report's periods around the ends of months, the ring's segments for gains and losses,
 * and the text and colour of a ratio.
 */
import { expect, test } from 'vitest'
import { reportColours, periodsAt, ratioLooks, ringValues } from './report'

// Months count from 0: the first row is 1 March of a leap year, the second 31 January, whose last
// month lies in the year before.
test.each([
  [new Date(2028, 2, 1), ['2028-03-01', '2028-02-29', '2028-03-31', '2028-02-29'], '2028-02-01'],
  [new Date(2030, 0, 31), ['2030-01-31', '2030-01-30', '2030-01-31', '2029-12-31'], '2029-12-01'],
])('the periods at %s', (now, lastDays, firstOfLastMonth) => {
  const periods = periodsAt(now)
  expect(periods.map(({ end_at }) => end_at)).toEqual(lastDays.map((day) => `${day} 23:59:59`))
  expect(periods[3]?.start_at).toBe(`${firstOfLastMonth} 00:00:00`)
})

test.each([
  [200, 50, [200, 50]],
  [-200, 50, [0, 50]],
  [200, -50, [200, 0]],
  [-200, -50, [200, 50]],
])('the totals %i and %i make the segments %o', (business, advance, segments) => {
  expect(ringValues(business, advance)).toEqual(segments)
})

test.each([
  ['5%', '+5%', reportColours.rise],
  ['-5%', '-5%', reportColours.fall],
  [null, '', reportColours.rise],
])('the ratio %s reads "%s"', (ratio, text, color) => {
  expect(ratioLooks(ratio)).toEqual({ text, color })
})
