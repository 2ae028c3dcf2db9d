import { expect, onTestFinished, test, vi } from 'vitest'
import { storage } from '@/shell'
import { useAppStore } from '@/store'
import { classesOn } from '../../../../server/booking/timetable'
import { inPage } from '../../../../tests/in-page'
import { useLine, type Call } from '../../../../tests/line'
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

test('a class that begins while it is looked at says so', async () => {
  const next = classesOn(1, '2030-01-31', 0)[3]!
  vi.useFakeTimers({ now: next.start - 10_000 })
  onTestFinished(() => void vi.useRealTimers())
  useStudio()
  const detail = await inPage(() => useClassDetail(String(next.id)))
  await vi.advanceTimersByTimeAsync(1000)
  expect(detail.plan.value!.current_status).not.toBe(3)
  await vi.advanceTimersByTimeAsync(30_000)
  expect(detail.plan.value!.current_status).toBe(3)
})

test('what was lost on the way comes with the next answer about the class', async () => {
  vi.useFakeTimers({ now: new Date(2030, 0, 31, 9) })
  onTestFinished(() => void vi.useRealTimers())
  const line = useLine()
  const isPart = ({ path }: Call) => !path.endsWith('course-plan/detail')
  line.trouble = (call) => (isPart(call) ? new TypeError('Failed to fetch') : undefined)
  const { id } = classesOn(1, '2030-01-31', 0)[8]!
  const detail = await inPage(() => useClassDetail(String(id)))
  await vi.advanceTimersByTimeAsync(1000)
  expect([detail.studio.failed, detail.notes.failed, detail.comments.failed]).toEqual([true, true, true])

  line.trouble = () => {}
  await vi.advanceTimersByTimeAsync(30_000)
  expect(detail.studio.value?.name).toBe('静安店')
  expect(detail.notes.value?.content).toContain('签到')
  expect(detail.comments.value?.total).toBeGreaterThan(0)

  // From then on only the class itself is asked about.
  line.calls.length = 0
  await vi.advanceTimersByTimeAsync(60_000)
  expect(line.calls.filter(isPart)).toEqual([])
})
