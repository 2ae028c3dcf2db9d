/*
 * Checks the practice pages from their small pure functions up to whole composables mounted in a
 * page. The latter talk to a test line, whose trouble hook can put a refusal or a made-up answer
 * in place of the usual one. logIn has to come first there, as it sets up that line and hands it
 * back.
 */
import { describe, expect, test, vi } from 'vitest'
import { disciplineApi, type PracticeRecord } from '@/api/DisciplineApi'
import { pages } from '@/shell'
import { notices } from '@/shell/notices'
import { ums } from '@/ums'
import { inPage } from '../../../tests/in-page'
import { refusal, useLine } from '../../../tests/line'
import { member } from '../../../tests/studio'
import { groupRecordsByDay, statusOf, titleOf } from './practice-records'
import { usePracticeLog } from './records/use-practice-log'
import { stepped } from './set-goal/number-box'
import { readMinutes, useGoal } from './set-goal/use-goal'
import { useCourseLink } from './use-course-link'
import { percentOf } from './use-discipline'

const record = (some: Partial<PracticeRecord>) => ({ course_type: 11, ...some }) as PracticeRecord

async function logIn() {
  const line = useLine()
  await ums.authService.login(member(1))
  return line
}

// Type 11 loses what stands before the first dash and keeps later dashes; type 10 keeps its whole
// name.
test.each([
  [11, '脊柱课-猫牛式-上', '猫牛式-上'],
  [11, '猫牛式', '猫牛式'],
  [10, '脊柱-上', '脊柱-上'],
])('type %i, %s is titled %s', (course_type, content, title) => {
  expect(titleOf(record({ course_type, content }))).toBe(title)
})

// 725 seconds are 12 minutes and 5 seconds. At second 0 there is nothing to tell, and status 2
// ignores the second.
test.each([
  [0, 725, '暂存至00:12:05'],
  [0, 0, ''],
  [2, 725, '未完成'],
])('status %i at second %i says "%s"', (status, play_time, label) => {
  expect(statusOf(record({ status, properties: { play_time } }))).toBe(label)
})

test('days of another year name it', () => {
  const year = new Date().getFullYear()
  // The two records of 1 January are kept apart on purpose: they must still end up in one group.
  const starts = [`${year}-01-01 09:00:00`, `${year - 1}-12-31 23:59:00`, `${year}-01-01 00:00:00`]
  const days = groupRecordsByDay(starts.map((started_at) => record({ started_at })))
  expect(days.map(({ shortDate, items }) => [shortDate, items.length])).toEqual([
    ['01月01日', 2],
    [`${year - 1}年12月31日`, 1],
  ])
})

// 45 of 30 would be 150 and stops at 100. A goal of 0 is full once anything is done, and empty
// otherwise.
test.each([
  [10, 30, 33.33],
  [45, 30, 100],
  [10, 0, 100],
  [0, 0, 0],
])('%i of %i fill the ring to %d', (done, goal, percent) => expect(percentOf(done, goal)).toBe(percent))

// The last two arguments are the limits: 998 + 5 stops at 1000, and 7 - 5 at 5.
test.each([
  [7, 5, '12'],
  [998, 5, '1000'],
  [7, -5, '5'],
  [5.1, 0.2, '5.3'],
])('%d and a step of %d give %s', (value, by, shown) => expect(stepped(value, by, 5, 1000)).toBe(shown))

// Both limits are allowed themselves, and text that is no number gets the tip for too little.
test.each([
  ['', '目标需要大于5分钟哦'],
  ['12a', '目标需要大于5分钟哦'],
  ['5', ''],
  ['1000', ''],
  ['1001', '目标太高啦，请重新设置'],
])('typed minutes "%s" get the tip "%s"', (text, tip) => expect(readMinutes(text).tip).toBe(tip))

test('a visitor who logs in on the way sees the stored goal before it is saved', async () => {
  await logIn()
  await disciplineApi.setGoal({ duration_of_day: 45, times_of_day: 3 })
  await ums.authService.logout()
  const { goal } = await inPage(useGoal)
  goal.times_of_day = 2
  await ums.authService.login(member(1))
  // The 45 comes from the stored goal, while the 2 chosen before the login wins over the stored 3.
  await vi.waitFor(() => expect(goal).toEqual({ duration_of_day: 45, times_of_day: 2 }))
})

test('the records page brings every record once, in whole days, even after a failed page', async () => {
  const line = await logIn()
  const { days, counts, totals, choose } = await inPage(usePracticeLog)
  await Promise.all([counts.run(), days.loadMore()])
  // Refuses one page only. The next loadMore must ask for that page again, or the totals below
  // fall short.
  line.trouble = () => refusal(422)
  await days.loadMore()
  line.trouble = () => {}
  while (days.more) await days.loadMore()

  const { summary } = await disciplineApi.getInfo()
  const records = days.items.flatMap(({ items }) => items)
  // A day split between two pages and listed twice would make this too long.
  expect(days.items).toHaveLength(summary!.practice_days)
  expect(records.reduce((sum, { duration }) => sum + duration, 0)).toBe(summary!.total_minutes_practiced)
  expect(totals.value).toHaveLength(14)

  await choose(13)
  expect(new Set(days.items.flatMap(({ items }) => items.map((one) => one.course_type)))).toEqual(
    new Set([13]),
  )
})

describe('a record of a system course', () => {
  const nodes = [1, 2, 3].map((id) => ({ id, name: `第${id}节` }))

  async function tapWith(practice: object | null) {
    const line = await logIn()
    // Set after the login, because from here on every request gets this same answer.
    line.trouble = () => Response.json({ data: { id: 101, node_total: 3, nodes, practice } })
    const { open } = await inPage(useCourseLink)
    await open(record({ properties: { video_id: 101 } }))
  }

  // Of three lessons, 2 opens index 1, which is the lesson with id 2. Both 3, the number of
  // lessons, and a missing number open index 0.
  test.each([
    [2, '1'],
    [3, '0'],
    [undefined, '0'],
  ])('at lesson %s opens the index %s', async (node_num, node) => {
    await tapWith({ id: 9, node_num })
    const lesson = { id: `${Number(node) + 1}`, practice_id: '9', course_id: '101', node }
    await vi.waitFor(() => expect(pages().at(-1)?.query).toMatchObject(lesson))
  })

  test('without a practice opens nothing', async () => {
    await tapWith(null)
    expect([notices.toast?.text, pages().length]).toEqual(['加载失败', 1])
  })
})
