/*
 * Works out what different members are at studio 1 and checks the lines they get, for a class with
 * welfare and newcomer places and for one without.
 */
import { expect, test } from 'vitest'
import type { CoursePlan } from '@/api/records/classes'
import type { UserInfo } from '@/store'
import { placesOf, standingAt } from './places'

const plan = {
  has_order: 7,
  max_order: 16,
  welfare_amount: 3,
  welfare_has_order: 1,
  welfare_amount_left: 2,
  new_member_amount: 2,
  new_member_has_order: 0,
  new_member_amount_left: 2,
} as CoursePlan
/**
 * An amount of 0 leaves out its line, although the other counts are still set.
 */
const plain = { ...plan, welfare_amount: 0, new_member_amount: 0 }

// The manager is also new and has a welfare card, yet reads how many places are taken instead of
// how many are free: the manager's branch comes first.
test.each<[string, UserInfo, string[], string[]]>([
  ['a member', {}, [], []],
  ['a member with a welfare card', { authorizable: true }, ['公益可约：2'], []],
  ['a member new to the studio', { new_member_hall: [1] }, ['新人可约：2'], []],
  [
    'its manager, with a welfare card',
    { is_video_manager: true, video_manager_halls: [1], can: true, new_member_hall: [1] },
    ['7/16', '公益已约：1/3', '新人已约：0/2'],
    ['7/16'],
  ],
  ['a shareholder', { is_shareholder: true, halls: [{ id: 1 }] }, ['7/16'], ['7/16']],
  ['the manager of another studio', { is_video_manager: true, video_manager_halls: [2] }, [], []],
])('%s', (_, user, lines, linesOfPlainClass) => {
  const standing = standingAt('1', user)
  expect(placesOf(plan, standing)).toEqual(lines)
  expect(placesOf(plain, standing)).toEqual(linesOfPlainClass)
})
