/*
 * Pins down the calendar from the inside out: the grid of a month, the days left open, the steps
 * between months, ranges and the Chinese calendar, each as plain values. The last test mounts the
 * component and records the events it sends.
 */
import { expect, onTestFinished, test } from 'vitest'
import { createApp, nextTick } from 'vue'
import { formatTime, parseServerTime } from '@/utils/time'
import { lunarOf } from './lunar'
import { dataBefor, getWeek, noRange, rangeAfter, type CalendarEvent, type CalendarRules } from './month'
import WorkCalendar from './WorkCalendar.vue'

const cellsOf = (day: string, rules: CalendarRules = {}) => getWeek(parseServerTime(day), rules).weeks.flat()

// Counts are for the month before, the one shown and the one after, 42 together. Neighbours are
// numbered without wrapping: around January 2025 the three December cells are expected under month
// 0, not 12.
test.each([
  ['2024-03-05', 3, [5, 31, 6]],
  ['2026-02-10', 2, [0, 28, 14]],
  ['2025-01-31', 1, [3, 31, 8]],
])('the month of %s fills six weeks', (day, shown, counts) => {
  const count = (step: number) => cellsOf(day).filter(({ month }) => month === shown + step).length
  expect([-1, 0, 1].map(count)).toEqual(counts)
})

// Only the first and last open cells are compared. Without an end date the open days run to the
// grid's last cell, 6 April; `startDate` and `endDate` are themselves open.
test.each<[CalendarRules, string[]]>([
  [{ date: '2024-03-15', disableBefore: true }, ['2024-03-15', '2024-04-06']],
  [{ startDate: '2024-03-05', endDate: '2024-03-20' }, ['2024-03-05', '2024-03-20']],
])('%j leaves the days %j', (rules, ends) => {
  const open = cellsOf('2024-03-01', rules).filter(({ disable }) => !disable)
  expect([open[0]!, open.at(-1)!].map(({ day }) => formatTime(day))).toEqual(ends)
})

// A day the target month lacks becomes its last, as 30 January does; 31 January going forward is
// expected on 1 February instead.
test.each([
  ['2024-01-31', 1, '2024-02-01'],
  ['2024-01-30', 1, '2024-02-29'],
  ['2024-08-31', -1, '2024-07-31'],
  ['2024-03-31', -1, '2024-02-29'],
  ['2024-12-15', 1, '2025-01-15'],
] as const)('from %s the arrow %i leads to %s', (from, step, to) => {
  expect(formatTime(dataBefor(parseServerTime(from), step))).toBe(to)
})

// The second tap lies before the first, so the range must be sorted and filled in, leap day
// included.
test('two taps make a range in the order of the calendar, and a third takes it away', () => {
  const range = ['2024-03-01', '2024-02-28'].reduce(rangeAfter, noRange)
  expect(range.data).toEqual(['2024-02-28', '2024-02-29', '2024-03-01'])
  expect(rangeAfter(range, '2024-03-09')).toEqual(noRange)
})

// An empty `term` leaves two spaces in a row in the joined words.
test.each([
  ['2024-02-10', '甲辰 丙寅 甲辰 龙 正月初一  水瓶座'],
  ['2024-03-05', '甲辰 丁卯 戊辰 龙 正月廿五 惊蛰 双鱼座'],
  ['2000-01-01', '己卯 丙子 戊午 兔 十一月廿五  摩羯座'],
])('%s in the Chinese calendar', (date, words) => {
  const { cyclic, animal, month, day, term, constellation } = lunarOf(parseServerTime(date))
  expect([...Object.values(cyclic), animal, month + day, term, constellation].join(' ')).toBe(words)
})

test('drawn in place, it tells of each month that it builds and then of the tap, but of nothing grey', async () => {
  const told: unknown[] = []
  const hear = (name: string) => (event: CalendarEvent) =>
    told.push([name, event.fulldate, event.clockinfo.have])
  const el = document.createElement('div')
  const app = createApp(WorkCalendar, {
    date: '2024-03-15',
    selected: [{ date: '2024-3-5' }],
    endDate: '2024-03-20',
    insert: true,
    onChange: hear('change'),
    onSelectDay: hear('selectDay'),
  })
  app.mount(el)
  onTestFinished(() => app.unmount())
  const cells = el.querySelectorAll<HTMLElement>('[aria-pressed]')
  // March 2024 has five cells of February before it, so cell 0 is a grey 25 February and cell 9 is
  // 5 March, the selected day.
  cells[0]!.click()
  cells[9]!.click()
  // April lies wholly after `endDate`, so this step must add nothing to `told`.
  el.querySelector<HTMLElement>('[aria-label="下个月"]')!.click()
  await nextTick()
  expect(told).toEqual([
    ['change', '2024-3-15', false],
    ['change', '2024-3-5', true],
    ['selectDay', '2024-3-5', true],
  ])
})
