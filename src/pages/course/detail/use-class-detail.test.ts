import { expect, test, vi } from 'vitest'
import { storage } from '@/shell'
import { useAppStore } from '@/store'
import { classesOn } from '../../../../server/booking/timetable'
import { inPage } from '../../../../tests/in-page'
import { useStudio } from '../../../../tests/studio'
import { useClassDetail } from './use-class-detail'

test('a link that names only the class finds its studio, whatever was looked at before', async () => {
  useStudio()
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
