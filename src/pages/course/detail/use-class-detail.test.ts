/*
 * Runs `useClassDetail` inside pages and checks which studio it settles on, which mode and address
 * it leaves in storage, and which ids a shared link carries.
 */
import { expect, test, vi } from 'vitest'
import { back, push, storage, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { classesOn } from '../../../../server/booking/timetable'
import { inPage } from '../../../../tests/in-page'
import { useStudio } from '../../../../tests/studio'
import { useClassDetail } from './use-class-detail'

test('a link that names only the class finds its studio, whatever was looked at before', async () => {
  useStudio()
  // Hall 4 and mode 2 play the leftovers of an earlier visit. The class belongs to hall 3, and its
  // own id has to win over the store's.
  useAppStore().setHallId(4)
  storage.set('course_mode', '2')
  const { id } = classesOn(3, '2030-01-31', 0)[0]!
  const detail = await inPage(() => useClassDetail(String(id)))
  await vi.waitUntil(() => detail.studio.value)

  expect(detail.studio.value!.name).toBe('西湖店')
  expect(storage.get('course_mode')).toBe('1')
  expect(storage.get('address')).toBe('杭州市西湖区北山街道曙光路122号')
  expect(detail.share).toMatchObject({
    page_url: `pages/course/detail/index?id=${id}&hall_id=3`,
    qr_url: expect.stringMatching(new RegExp(`/api/course\\?id=${id}&hall_id=3$`)),
  })
})

test('a class that a link opens above the list of online ones is not taken for one of them', async () => {
  useStudio()
  const [inStudio, online] = [3, 4].map((hall) => classesOn(hall, '2030-01-31', 0)[0]!.id)
  await inPage(() => useClassDetail(usePage().query.id!), `pages/course/detail/index?id=${inStudio}`)
  await push('pages/course/index')
  storage.set('course_mode', '2')
  await push('pages/course/detail/index', { id: online })
  await push('pages/course/detail/index', { id: inStudio })
  await vi.waitFor(() => expect(storage.get('course_mode')).toBe('1'))
  // Going back uncovers the online class, so the stored mode has to return to 2 along with it.
  await back()
  expect(storage.get('course_mode')).toBe('2')
})
