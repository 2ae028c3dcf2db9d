/*
 * Checks which buttons an activity's footer shows, when a sign-up is refused, and what is said of
 * the seats. Each case lays a few fields over the `activity` helper's record, and `shown` turns
 * the resulting buttons into one line of text.
 */
import { expect, test } from 'vitest'
import type { Activity, ActivityProcess, StageType } from '@/api/records/activities'
import { activity, inDays, inMinutes } from '../../../../tests/activities'
import { footerButtons, signUpRefusal } from './footer'
import { seatLines } from './seat-lines'

/**
 * A flow that stands at the given step. Its register step counts as done unless `registered` is 0,
 * and a done one closes further sign-up.
 */
const at = (type: StageType, title?: string, registered = 1): ActivityProcess => ({
  process: [{ stage_id: 1, type: 'register', status: registered }],
  current: { stage_id: 2, type, title },
})
const ended = { ...at('check_in'), user_ended: true }
/**
 * A payment step without a payment: such a flow can't be entered, so no continue button appears.
 */
const unordered: ActivityProcess = { process: [{ stage_id: 2, type: 'payment' }] }

/**
 * One registration of three allowed, so the member may hold more.
 */
const once = { users: [{ id: 1 }], max_participation: 3 }
const full = { participation_limit: 10, participants: 10 }
const closed = { signup_end_time: inMinutes(-60) }
const over = { ...closed, status: 13, end_time: inDays(-2) }

/** Buttons that can't be pressed stand in brackets. */
const shown = (some: Partial<Activity>, flow?: ActivityProcess, isInvited = false) =>
  footerButtons(activity(some), flow, isInvited)
    .map(({ label, action }) => (action ? label : `[${label}]`))
    .join(' ')

// Some cases sit on a border. Five seconds before the end already counts as closed, since the
// footer wants ten. A visitor has no `users` and is still offered the sign-up of a full activity,
// while a member with an empty list reads that it is full.
test.each<[string, Partial<Activity>, ActivityProcess | undefined, string]>([
  ['a visitor, all places taken', full, undefined, '立即报名'],
  ['a member, all places taken', { ...full, users: [] }, undefined, '[已满员]'],
  ['no limit', { participation_limit: 99999, participants: 99999, users: [] }, undefined, '立即报名'],
  ['not open yet', { signup_start_time: inDays(1) }, undefined, '[未到报名时间]'],
  ['paused', { status: 12 }, undefined, '[暂停报名]'],
  ['closing in five seconds', { signup_end_time: inMinutes(5 / 60) }, undefined, '[报名已结束]'],
  ['over', over, undefined, '[活动已结束]'],
  ['over, with a registration', { ...over, ...once }, ended, '[活动已结束]'],
  ['registered, the flow still to come', { ...once, max_participation: 1 }, undefined, ''],
  ['registered, without an order', { ...once, max_participation: 1 }, unordered, ''],
  ['at a class', once, at('batch_attend_class', '训练'), '去上课'],
  ['at a step without a title', once, at('check_in'), '我的报名'],
  ['through the flow', once, ended, '查看我的报名'],
  ['through the flow, paused and full', { ...once, ...full, status: 12 }, ended, '我的报名'],
  ['half registered, with room for more', once, at('register', '报名', 0), '去报名 立即报名'],
])('the footer: %s', (_, some, flow, buttons) => expect(shown(some, flow)).toBe(buttons))

test('an invitation opens a closed sign-up, for as long as it holds', () => {
  expect(shown(closed, undefined, true)).toBe('立即报名')
  expect(signUpRefusal(activity(closed), true)).toBeUndefined()
  expect(signUpRefusal(activity(closed), false)).toBe('报名已结束')
  // The sign-up is closed here too, but the invalid code is named first.
  expect(signUpRefusal(activity({ ...closed, privilege_code_available: false }), true)).toBe(
    '特邀二维码已失效',
  )
})

// 50 - 47 = 3 is below five and gets the urgent wording; 50 - 45 = 5 gets the plain one. A limit
// of 99999 counts as none.
test.each<[Partial<Activity>, object]>([
  [
    { participation_limit: 50, participants: 47 },
    { all: '50个名额', left: '仅剩 3个名额' },
  ],
  [
    { participation_limit: 50, participants: 45 },
    { all: '50个名额', left: '剩余 5个名额' },
  ],
  [
    { ...full, users: [] },
    { all: '10个名额', left: '已满员' },
  ],
  [full, { all: '10个名额' }],
  [{ participation_limit: 99999, participants: 5 }, {}],
])('the seats of %j', (some, lines) => expect(seatLines(activity(some))).toEqual(lines))
