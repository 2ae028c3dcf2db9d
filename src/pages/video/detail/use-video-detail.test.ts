/*
 * Checks that collecting a video edits the record on show in place, and that taps made while a
 * request runs are dropped.
 */
import { expect, test, vi } from 'vitest'
import { ums } from '@/ums'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { member } from '../../../../tests/studio'
import { useVideoDetail } from './use-video-detail'

test('collecting changes the mark and the count of the record that plays, once for two taps', async () => {
  const line = useLine()
  await ums.authService.login(member(1))
  const { detail, collectionVideo } = await inPage(() => useVideoDetail(1))
  const video = await vi.waitUntil(() => detail.value)
  const before = video.collection_number!

  await Promise.all([collectionVideo(), collectionVideo()])
  // The same object, not an equal one: the player's gate checks each new record anew.
  expect(detail.value).toBe(video)
  expect(video).toMatchObject({ is_collection: true, collection_number: before + 1 })

  await collectionVideo()
  expect(video).toMatchObject({ is_collection: false, collection_number: before })
  // Comments follow the record's identity, so two collections don't fetch them again.
  expect(line.calls.filter(({ path }) => path.endsWith('comments'))).toHaveLength(1)
})
