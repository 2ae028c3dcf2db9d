/*
 * Checks what stays on the page stack as members log in and out. Keys tell a page that lived on
 * from one made anew on the same route, since a new page gets a new key.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { inPage } from '../../../tests/in-page'
import { onShow } from '../page/page'
import { followMember } from './follow-member'
import { push, relaunch } from './navigation'
import { pages } from './stack'

// Who is logged in is module state that outlives a test, so each test starts as a visitor.
beforeEach(() => followMember())

const seen = () => pages().map(({ key, route }) => `${key} ${route}`)

test('of what a member has had open, another finds the tabs alone, made anew', async () => {
  await inPage(() => {}, 'pages/mine/index')
  await followMember(1)
  await push('pages/activity/work-detail/index', { user_id: 1 })
  await followMember()
  await push('pages/users/login/index')
  const open = seen()
  await followMember(1)
  expect(seen()).toEqual(open)

  await followMember()
  await push('pages/course/index')
  // The gap is the work detail, opened by member 1 and closed for member 2; `others` holds login
  // and course.
  const [mine, , ...others] = seen()
  await followMember(2)
  // What they opened as a visitor is theirs, and a login under way goes on.
  expect(seen()).toEqual([expect.stringMatching(/ pages.mine.index$/), ...others])
  expect(seen()).not.toContain(mine)

  // Over a session that still stands, with no tab below.
  await relaunch('pages/course/index')
  await followMember(1)
  expect(seen()).toEqual([expect.stringMatching(/ pages.index.index$/)])
})

test('a login that is answered when its page has gone tells the page in view', async () => {
  const shown = vi.fn()
  await inPage(() => onShow(shown))
  // The page is newer than the former member's last, so it stays and is shown again.
  await followMember(3)
  expect(shown.mock.calls).toEqual([[{ first: true }], [{ first: false }]])
})
