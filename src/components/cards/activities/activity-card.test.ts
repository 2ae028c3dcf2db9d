import { expect, test } from 'vitest'
import { activity, inDays } from '../../../../tests/activities'
import { activityCard } from './activity-card'

test.each([
  ['the last place taken', { participation_limit: 20, users_count: 20 }, '已满员'],
  [
    'one place left, whatever is added for show',
    { participation_limit: 20, users_count: 19, virtual_users: 9 },
    '报名',
  ],
  ['no limit', { participation_limit: 0, users_count: 20 }, '报名'],
  ['full, but paused', { participation_limit: 20, users_count: 20, status: 12 }, '查看'],
  ['sign-up closed', { signup_end_time: inDays(-1) }, '查看'],
  ['ended', { status: 13 }, '已结束'],
  ['an unknown status', { status: 9 }, undefined],
])('the action with %s', (_, some, label) => {
  expect(activityCard(activity(some)).action?.label).toBe(label)
})

test('the line names when, where within the city, and how many classes', () => {
  const at = { participation_start_time: '2030-03-08 19:30:00', address: '上海市徐汇区' }
  expect(activityCard(activity(at)).line).toBe('03.08 (周五) 19:30 ｜ 徐汇区')
  const camp = {
    type: 3,
    batch_attend_class_start_time: '2030-03-01 07:00:00',
    batch_attend_class_end_time: '2030-03-10 08:00:00',
    batch_attend_class_count: 10,
  }
  expect(activityCard(activity(camp)).line).toBe('03.01 - 03.10｜共10节')
})

test('no more faces than people, and at most four', () => {
  const activity_users = ['a', '', 'c', 'd', 'e']
  expect(activityCard(activity({ activity_users, users_count: 2 })).avatars).toEqual(['a', ''])
  const crowd = activityCard(activity({ activity_users, users_count: 3, virtual_users: 10 }))
  expect([crowd.enrolled, crowd.avatars.length]).toEqual([13, 4])
})
