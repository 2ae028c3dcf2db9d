/*
 * Casts from the TV page to the devices that its search finds, and checks what is sent, what state
 * comes back and what a second visit makes of it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { casting } from '@/platform/casting/casting'
import { notices } from '@/shell/notices'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { useTv } from './use-tv'

// `casting` is shared by the tests, so a video from one would still play in the next.
beforeEach(() => casting.stopVideo())

async function openTv(id: string) {
  const tv = await inPage(useTv, `pages/shortvideo/tv/index?type=stalking&video_id=${id}`)
  await vi.waitFor(() => expect(tv.devices.isSearching).toBe(false), { timeout: 5000 })
  return tv
}

test('casts the third quality, follows the TV at once, and finds it again on a later visit', async () => {
  useLine()
  const play = vi.spyOn(casting, 'playVideo')
  const tv = await openTv('flow')
  await tv.getUdnPlay(tv.devices.found[0]!)
  expect(play.mock.calls[0]![0].mediaURL).toMatch(/flow\.mp4\?lines=1080$/)
  await tv.pause()
  await vi.waitFor(() => expect(tv).toMatchObject({ isCast: true, isPaused: true }))

  // A new page learns this from the TV's report and the last cast id; "class" differs from that id
  // and stays uncast.
  expect(await openTv('flow')).toMatchObject({ isCast: true, isPaused: true })
  expect(await openTv('class')).toMatchObject({ isCast: false })
})

test('without an address nothing goes to the TV, and the member is told', async () => {
  useLine()
  const play = vi.spyOn(casting, 'playVideo')
  const tv = await openTv('gone')
  await tv.getUdnPlay(tv.devices.found[0]!)
  expect(play).not.toHaveBeenCalled()
  // The devices were found; what is lacking is a rendition to play.
  expect(notices.toast?.text).toBe('若投屏失败，请尝试重新扫描')
})
