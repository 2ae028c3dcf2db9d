/*
 * Checks that toggling an album's collection still goes the right way when its status couldn't be
 * read at first.
 */
import { expect, test, vi } from 'vitest'
import { mixVideoApi } from '@/api/MixVideoApi'
import { ums } from '@/ums'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { member } from '../../../../tests/studio'
import { useAlbum } from './use-album'

test('a tap before it is known that the album is collected takes it out all the same', async () => {
  const line = useLine()
  await ums.authService.login(member(1))
  const mark = { course_id: 1, course_type: 4 } as const
  await mixVideoApi.getCollect(mark)
  // Just the status fails; the album was collected a line earlier.
  line.trouble = ({ path }) => (path.endsWith('status') ? new TypeError('Failed to fetch') : undefined)
  const { isCollected, toggleCollect } = await inPage(useAlbum, 'pages/meditate/sound-detail?id=1')
  await vi.waitUntil(() => isCollected.failed)
  line.trouble = () => {}
  // The status is asked for again before a direction is chosen. Taking the unknown for "not
  // collected" would collect the album once more.
  await toggleCollect()
  expect(await mixVideoApi.isCollect(mark)).toEqual({ status: false })
})
