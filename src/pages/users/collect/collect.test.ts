/*
 * Checks the member's collection against the practice server: the length shown on a video, the
 * lists behind the tabs, and the page that a collected meditation opens.
 */
import { expect, test, vi } from 'vitest'
import { followCourseApi } from '@/api/FollowCourseApi'
import { back, pages, push } from '@/shell'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { member } from '../../../../tests/studio'
import { openMeditation } from './open-meditation'
import { useCollections } from './use-collections'
import { videoLength } from './video-length'

async function open() {
  const line = useLine()
  await ums.authService.login(member(1))
  return { line, ...(await inPage(useCollections, 'pages/users/collect/index')) }
}

// Seconds are shown below 30 only, so 40 s already reads as a minute; 01:02:30 is 62.5 minutes and
// rounds up to 63.
test.each([
  ['00:00:25', '25秒'],
  ['00:00:40', '1分钟'],
  ['01:02:30', '63分钟'],
  [null, '0秒'],
])('a video of %s lasts %s', (duration, text) => expect(videoLength(duration)).toBe(text))

test('coming back to a list of two pages shows it once, without what was taken out', async () => {
  const { courses } = await open()
  for (let id = 201; id <= 212; id++) await followCourseApi.collect({ course_id: id, course_type: 1 })
  await courses.loadMore()
  await courses.loadMore()
  // Taken before the removal, so that the reloaded list can be held against the same order without
  // 212.
  const others = courses.items.map(({ id }) => id).filter((id) => id !== 212)
  expect(others).toHaveLength(11)

  await push('/pages/stalking/detail/index')
  await followCourseApi.cancelCollect({ course_id: 212, course_type: 1 })
  // Showing the page again refreshes the list; rows added to the old ones instead of replacing
  // them would appear twice.
  await back()
  await vi.waitFor(() => expect(courses.items.map(({ id }) => id)).toEqual(others))
})

test('a tab stays while its list is coming; albums stand among the audios', async () => {
  const { changeTab, tab, courses } = await open()
  changeTab(3)
  // Ignored, because the reload begun by the line before is still busy; the tab stays at index 3.
  changeTab(2)
  expect(tab.value.name).toBe('冥想')
  await vi.waitUntil(() => !courses.busy)
  expect(new Set(courses.items.map(({ course_type }) => course_type))).toEqual(new Set([3, 4]))
})

test.each([
  [3, 0, 'pages/meditate/audio'],
  [4, 0, 'pages/meditate/sound-detail'],
  [3, 2, 'pages/users/vip/index'],
] as const)(
  'a meditation of kind %s and pay type %s leads a member to %s',
  async (course_type, pay_type, route) => {
    await open()
    // `openMeditation` returns early for someone who isn't logged in, so the store has to know the
    // member first.
    await vi.waitUntil(() => useAppStore().isLogin)
    await openMeditation({ course_id: 1, course_type, pay_type })
    expect(pages().at(-1)!.route).toBe(route)
  },
)
