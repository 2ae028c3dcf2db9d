/*
 * Follows one tab through its visits and checks which requests each step sends. The steps build on
 * each other: first the tab is hidden, then a visitor opens it, then a member returns to it, logs
 * out and in, and refreshes. The line of the test server records the calls and can be told to
 * refuse some.
 */
import { expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { back, push } from '@/shell'
import { useAppStore } from '@/store'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { useFollowCourses } from './use-follow-courses'
import { useTabVisits } from './use-tab-visits'

const lastStudy = 'shortvideo/follow-course/member/lastStudy'

test('the follow-along tab asks for everything once, and for the last practice at each return', async () => {
  const line = useLine()
  const current = ref(false)
  const store = useAppStore()
  const courses = await inPage(() => {
    const sections = useFollowCourses()
    const { refresh } = useTabVisits(() => current.value, sections)
    return { sections, refresh }
  })
  // Forgets earlier calls, takes the step, gives the watchers a tick, and waits until the courses
  // by difficulty are idle, so the paths returned belong to this step.
  const asked = async (step: () => unknown) => {
    line.calls = []
    await step()
    await nextTick()
    await vi.waitFor(() => expect(courses.sections.ofDifficulty.busy).toBe(false))
    return line.calls.map(({ path }) => path)
  }
  const come = () => (current.value = true)
  const leave = () => (current.value = false)

  // The page comes back, but the tab isn't current yet, so nothing may be asked.
  expect(await asked(() => push('/pages/course/index').then(() => back()))).toEqual([])
  const first = await asked(come)
  await vi.waitFor(() => expect(courses.sections.ofDifficulty.value).toHaveLength(3))
  expect(first).toContain('shortvideo/serial-course/list')
  // Nobody is logged in yet, and the last study is asked for members only.
  expect(first).not.toContain(lastStudy)

  store.changeLoginStatus(true)
  await asked(leave)
  // The courses by difficulty are there by now, so the tab counts as filled and the full load is
  // skipped.
  expect(await asked(come)).toEqual([lastStudy])
  expect(await asked(() => push('/pages/course/index').then(() => back()))).toEqual([lastStudy])
  // Twice, because the flag is already up the second time: a watcher on its value would miss that
  // leave, while the action is still seen.
  for (let leaves = 0; leaves < 2; leaves++) {
    expect(await asked(() => store.setPlayLeave(true))).toEqual([lastStudy])
  }
  // Any value will do, so that the clearing at logout can be told from never having been filled.
  courses.sections.lastStudy.value = []
  store.changeLoginStatus(false)
  await nextTick()
  expect(courses.sections.lastStudy.value).toBeUndefined()
  store.changeLoginStatus(true)

  // Moving to the third level first shows that a refresh goes back to the first.
  courses.sections.stalkChange(2)
  await vi.waitFor(() => expect(courses.sections.ofDifficulty.value?.[0]?.difficulty).toBe('进阶'))
  expect(await asked(() => void courses.refresh())).toContain(lastStudy)
  await vi.waitFor(() => expect(courses.sections.ofDifficulty.value?.[0]?.difficulty).toBe('入门'))
  expect(courses.sections.stalkIndex).toBe(0)

  // No other level's courses may stand under the first, to which a refresh goes back, nor are they taken away.
  courses.sections.stalkChange(2)
  await vi.waitFor(() => expect(courses.sections.ofDifficulty.value?.[0]?.difficulty).toBe('进阶'))
  // Of the tab's requests only the lists by difficulty carry course_type=1. The labels still
  // answer, so the refresh gets as far as asking for the first level, and fails there.
  line.trouble = ({ query }) => (query.includes('course_type=1') ? refusal(500) : undefined)
  void courses.refresh()
  await vi.waitFor(() => expect(courses.sections.ofDifficulty.failed).toBe(true))
  // The index went to 0 for the request and returns to 2, the level whose courses still stand.
  await vi.waitFor(() => expect(courses.sections.stalkIndex).toBe(2))
  expect(courses.sections.ofDifficulty.value?.[0]?.difficulty).toBe('进阶')
})
