/*
 * Pins down the wording of the two practice reports and the size of their posters. The wording
 * tests flatten paragraphs to strings through `read`, so one comparison covers both the text and
 * which parts are filled-in values. The poster tests compare heights and text tops, which follow
 * from the line counts and gaps set in the report code.
 */
import { expect, test } from 'vitest'
import { memberApi, type PracticeReport } from '@/api/MemberApi'
import type { Painting } from '@/platform/pictures/poster'
import { ums } from '@/ums'
import { member, useStudio } from '../../../../tests/studio'
import type { Paragraph } from './letter'
import { studioPoster } from './share-image-hall'
import { annualPoster } from './share-image-options'
import { prepareReport } from './studio-report'
import { askYearReport, hasPractised, yearParagraphs, type YearReport } from './year-report'

/** With the member's values in brackets. */
const read = (words: Paragraph) =>
  typeof words === 'string' ? words : words.map(({ text, blod }) => (blod ? `[${text}]` : text)).join('')
const linesOf = (report: YearReport) => yearParagraphs(report).map(({ words }) => read(words))
const textTops = ({ views }: Painting) => views.filter(({ type }) => type === 'text').map(({ top }) => top)

const hall_data = [{ organization: '上海', hall_name: '静安' }]
const some = { class_count: 2 }

test('the year names the kinds that were practised, in the order of the server', () => {
  const reportCounts = { total_count: 9, system_count: 4, new_count: 2, group_count: 0, follow_count: 3 }
  // Two paragraphs come before the course lines, hence the slice from 2. `group_count` drops out
  // at 0, `total_count` and `new_count` because they have no course name. The favourite course
  // follows at once, its brackets empty without a coach report.
  expect(linesOf({ reportCounts }).slice(2, 5)).toEqual([
    '其中系统课[4]节',
    '跟练课[3]节',
    expect.stringContaining('你格外偏爱[]课程'),
  ])
})

test.each<[YearReport, string | undefined]>([
  [{ hall_data, offline_hall: some }, '[上海·静安] 店成为你最熟悉的能量场。'],
  [
    { hall_data, offline_hall: some, online_hall: some },
    '[上海·静安] 店成为你最熟悉的能量场，而线上云端课堂是你随时可栖的流动空间。',
  ],
  [{ hall_data, online_hall: some }, undefined],
  [{ hall_data: [], offline_hall: some }, undefined],
])('the studio of the year (%#)', (report, sentence) => {
  expect(linesOf(report).find((line) => line.includes('能量场'))).toBe(sentence)
})

test('the poster of the year grows with what there is to tell', () => {
  const reportCounts = { total_count: 6, follow_count: 1, group_count: 2, record_count: 3 }
  const full = annualPoster({ reportCounts, hall_data, offline_hall: some, online_hall: some })
  // That is 129 more than the short year below: two further course lines at 27 and a three-line
  // studio sentence at 75.
  expect(full.height).toBe(1078)
  // A line takes 21 and the usual gap 12: six lines from 242 lead to 242 + 126 + 12 = 380. Between
  // course lines the gap is 6, so 434 leads to 461.
  expect(textTops(full)).toEqual([208, 242, 380, 434, 461, 488, 521, 596, 671, 767, 863])
  expect(annualPoster({ reportCounts: { total_count: 1, follow_count: 1 } }).height).toBe(949)
})

const weekly = '你来了，平均每周练习{$week_counts}次，真好'

// A missing `week_counts` becomes NaN, which is not below 1, so the weekly phrase stays; an empty
// string counts as 0 and removes it. Filled-in values aren't searched for placeholders again.
test.each<[string, PracticeReport['extends'], string[]]>([
  [weekly, { week_counts: 0.5 }, ['你来了，真好']],
  [weekly, { week_counts: '' }, ['你来了，真好']],
  [weekly, { week_counts: 1 }, ['你来了，平均每周练习[1]次，真好']],
  [weekly, undefined, [weekly]],
  ['{$a}#{$a}\r\n{$a}{$b}', { a: 1 }, ['[1]#{$a}', '[1]{$b}']],
  ['{$a}和{$b}', { a: '{$b}', b: '$&' }, ['[{$b}]和[$&]']],
  ['一↵二<br/>三\n\n四', {}, ['一', '二', '三', '', '四']],
])('a letter of %j with %j reads %j', (content, values, paragraphs) => {
  expect(prepareReport({ content, extends: values }).newList.map(read)).toEqual(paragraphs)
})

test('only a bare number stands large', () => {
  const [pieces] = prepareReport({
    content: '{$a}{$b}{$c}',
    extends: { a: 12.5, b: '12.', c: '3 次' },
  }).newList
  expect(pieces!.filter(({ blod }) => blod).map(({ isNum }) => isNum)).toEqual([true, false, false])
})

test('a short letter fits the smallest poster, and its wishes stay off it', () => {
  const text = (length: number) => '字'.repeat(length)
  const opening_phrase = `${text(30)}\n${text(30)}`
  const poster = studioPoster(
    prepareReport({ opening_phrase, content: text(40), closing_phrase: text(20), wishes: '好' }),
  )
  expect(poster.height).toBe(860)
  // Thirty characters at 18 to a line need 2 lines, forty at 17 need 3: 265 + 54 = 319, and 373 +
  // 75 = 448. Wishes would add a sixth top.
  expect(textTops(poster)).toEqual([231, 265, 319, 373, 448])
})

test('the studio tells both reports from the same practice', async () => {
  useStudio()
  await ums.authService.login(member(1))
  const year = await askYearReport()
  const { total_count, ...kinds } = year.reportCounts!
  expect(Object.values(kinds).reduce((sum, count) => sum + count)).toBe(total_count)
  const letter = await memberApi.getPracticeYearData({ org_id: 1 })
  expect(letter.extends?.hall_counts).toBe(year.offline_hall?.class_count)
  expect(prepareReport(await memberApi.getPracticeYearData({ org_id: 2 })).newList).toEqual([])

  await ums.authService.login(member(5))
  expect(hasPractised(await askYearReport())).toBe(false)
})
