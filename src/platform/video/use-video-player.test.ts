/*
 * Runs the player on a plain object in place of a video element, with the element's events fired
 * by hand.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { useVideoPlayer } from './use-video-player'

function open(src: string) {
  const video = { currentTime: 0, duration: 600, play: vi.fn(), pause: vi.fn(), load: vi.fn() }
  const nothing = () => {}
  const { player, events } = useVideoPlayer(ref(video as unknown as HTMLVideoElement), {
    src: () => src,
    initialTime: () => 65,
    onReady: nothing,
    onPlay: nothing,
    onPause: nothing,
    onEnded: nothing,
    onTime: nothing,
    onBlocked: nothing,
  })
  return { video, player, events }
}

test('a film that broke off goes on there, not where the member took it up', async () => {
  const { video, player, events } = open('film.mp4')
  events.loadedmetadata()
  expect(video.currentTime).toBe(65)
  video.currentTime = 90
  // This copies 90 into `player.time`, which the reload starts from; without it the 65 would come
  // back.
  events.timeupdate()
  events.error()
  await player.play()
  expect(video.load).toHaveBeenCalled()
  // The mocked `load` fires no event. `player.time`, now 90, goes before the initial 65.
  events.loadedmetadata()
  expect(video.currentTime).toBe(90)
})

test('without an address nothing starts', async () => {
  const { video, player } = open('')
  await player.play()
  expect(video.play).not.toHaveBeenCalled()
})
