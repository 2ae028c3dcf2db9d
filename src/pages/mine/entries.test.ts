/*
 * Checks which work and tool entries a member gets on the strength of their user record and the
 * roles passed beside it. Entries are compared by their titles or their link, so a changed title
 * or address has to be changed here as well.
 */
import { describe, expect, test } from 'vitest'
import type { UserInfo } from '@/store'
import { toolEntries, workGroups, type Roles } from './entries'

const nothing: Roles = { showOnline: false, showPartner: false, isOnLine: false }
const active = { coach: { status: 1, service: [] } }

// Being marked as a coach isn't enough: the coach entries also need an active coach record or a
// shareholder. A partner status of 1 or -2 shows the partner's entry, 0 doesn't.
test.each<[UserInfo, Partial<Roles>, string]>([
  [{}, {}, ''],
  [{ is_coach: true }, {}, ''],
  [{ is_coach: true, ...active }, {}, '教练课表 教练工作台'],
  [{ is_coach: true, ...active }, { isOnLine: true }, '教练课表 教练工作台 线上课程'],
  [{ is_coach: true, is_shareholder: true }, {}, '营业报表 教练课表 教练工作台'],
  [{ is_video_manager: true }, {}, ''],
  [{ is_video_manager: true }, { showOnline: true }, '课程巡视'],
  [{ partner_id: 7, partner_status: 1 }, {}, '顾问中心'],
  [{ partner_id: 7, partner_status: -2 }, { showPartner: true }, '顾问中心 合作伙伴'],
  [{ partner_id: 7, partner_status: 0 }, {}, ''],
  [{ is_shareholder: true, is_test_account: true }, { showPartner: true }, '营业报表 | 合作伙伴 | 测试专区'],
])('%o with %o works in: %s', (user, roles, titles) => {
  const groups = workGroups(user, { ...nothing, ...roles })
  // Spaces join titles within a group and bars join groups, so the string fixes both grouping and
  // order.
  expect(groups.map((group) => group.map(({ title }) => title).join(' ')).join(' | ')).toBe(titles)
})

// The type is 'true' only for a video manager with showOnline; either one alone gives 'false'.
test.each([
  [{ is_video_manager: true, patrolman: { status: 1, range: [] } }, true, 'true'],
  [{ is_video_manager: true, patrolman: { status: 1, range: [] } }, false, 'false'],
  [{ patrolman: { status: 1, range: [] } }, true, 'false'],
])('%o, at a studio of theirs: %s, looks round with type %s', (user, showOnline, type) => {
  // Looks at the first entry only, so the patrol entry has to lead the list for these users.
  const [entry] = workGroups(user, { ...nothing, showOnline }).flat()
  expect(entry?.to).toBe(`/pages/order/adminCourse/index?type=${type}`)
})

describe('applying as a coach', () => {
  const mayApply = (user: UserInfo, range?: string) =>
    toolEntries(user, range).some(({ title }) => title === '教练入驻')

  // A missing range acts like 'all', 'internal' admits only test accounts, and an active coach
  // can't apply again.
  test.each([
    [{}, 'all', true],
    [{}, undefined, true],
    [{}, 'internal', false],
    [{ is_test_account: true }, 'internal', true],
    [{ is_test_account: true, ...active }, 'all', false],
  ])('%o in range %s: %s', (user, range, expected) => expect(mayApply(user, range)).toBe(expected))
})
