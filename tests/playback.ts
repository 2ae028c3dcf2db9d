import { vi } from 'vitest'
import type { Playback } from '@/platform/video/use-video-player'

/** In the place of a `VideoView`: it only notes what it is told. */
export const fakePlayback = () =>
  ({
    play: vi.fn(async () => {}),
    pause: vi.fn(),
    seek: vi.fn(),
    playbackRate: vi.fn(),
    requestFullScreen: vi.fn(),
    exitFullScreen: vi.fn(),
  }) satisfies Playback

/** Stops the clock that practice is counted by; the function that comes back moves it on, by seconds. */
export function usePracticeTime() {
  let now = 0
  vi.spyOn(performance, 'now').mockImplementation(() => now)
  return (seconds: number) => void (now += seconds * 1000)
}
