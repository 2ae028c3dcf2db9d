/*
 * Checks that `useIntroduction` saves nothing before it has loaded, refuses an empty part, and
 * leaves the other parts as they were.
 */
import { expect, test, vi } from 'vitest'
import { coachApi } from '@/api/CoachApi'
import { notices } from '@/shell/notices'
import { inPage } from '../../../../../../tests/in-page'
import { atWork } from '../../../../../../tests/workbench'
import { useIntroduction } from './use-introduction'

const open = (part: string) =>
  inPage(useIntroduction, `pages/coachmanage/user/home/create-introduce?type=${part}`)

test('an introduction that didn’t load is never saved', async () => {
  const line = await atWork()
  line.refuse('coach/detail')
  const { loaded, form, save } = await open('个人介绍')
  await vi.waitUntil(() => loaded.failed)
  // The form can be typed in although loading failed; it is `save` that holds back.
  form.profile = '只有这一句'
  await save()
  expect(line.sent('update-info')).toEqual([])
})

test('the edited part must not be empty, and the others go back as they came', async () => {
  await atWork()
  const before = await coachApi.getDetail(1)
  const { tiles, toggle, save } = await open('擅长方向')
  await vi.waitUntil(() => tiles.value.length)
  // Toggling what is chosen already takes it away, which leaves no direction at all.
  before.class_direction!.forEach(toggle)
  await save()
  expect(notices.toast?.text).toBe('请设置擅长方向')

  // Chosen as 4, then 3, but saved as 3, 4: the order is that of the tiles, not of the taps.
  toggle(4)
  toggle(3)
  await save()
  expect(await coachApi.getDetail(1)).toEqual({
    ...before,
    class_direction: [3, 4],
    class_directions: '阴瑜伽,冥想',
  })
})
