import { reactive, watch, type Ref } from 'vue'
import type { Turn } from '@/shell'
import { soundAlone } from '../sound-alone'

export interface PlayTime {
  currentTime: number
  duration: number
}

/** Plays a video element and tells of it in the words of a page. `events` belong on the element. */
export function useVideoPlayer(
  video: Ref<HTMLVideoElement | null>,
  options: {
    src: () => string
    /** Seconds to begin at. A value that comes late moves the video. */
    initialTime: () => number
    onReady: () => void
    onPlay: () => void
    /** Not at the end. */
    onPause: () => void
    onEnded: () => void
    onTime: (time: PlayTime) => void
    /** The browser wants a tap of the member before it plays. */
    onBlocked: () => void
  },
) {
  const player = reactive({
    playing: false,
    waiting: false,
    failed: false,
    time: 0,
    duration: 0,
    async play() {
      // Pages would count the time that it waits for a film.
      if (!options.src()) return
      if (player.failed) loadAgain()
      try {
        await video.value?.play()
      } catch (error) {
        // A pause or a new source that overtakes the start is no refusal.
        if (error instanceof DOMException && error.name === 'NotAllowedError') options.onBlocked()
      }
    },
    pause: () => video.value?.pause(),
    toggle: () => (player.playing ? player.pause() : void player.play()),
    seek(seconds: number) {
      if (video.value) video.value.currentTime = player.time = Math.max(0, seconds)
    },
  })

  /** At the place where it broke off. */
  function loadAgain() {
    player.failed = false
    video.value?.load()
    if (player.time) player.seek(player.time)
  }

  watch(options.src, () =>
    Object.assign(player, { playing: false, waiting: false, failed: false, time: 0, duration: 0 }),
  )
  watch(options.initialTime, (seconds) => player.duration && player.seek(seconds))

  const events = {
    loadedmetadata() {
      if (!video.value) return
      player.duration = video.value.duration
      const seconds = player.time || options.initialTime()
      if (seconds) player.seek(seconds)
      options.onReady()
    },
    play() {
      soundAlone(player.pause)
      player.playing = true
      options.onPlay()
    },
    pause() {
      // A video that is taken off the page still tells of its last moments.
      if (!video.value || video.value.ended) return
      player.playing = false
      options.onPause()
    },
    ended() {
      player.playing = false
      options.onEnded()
    },
    timeupdate() {
      if (!video.value || !player.duration) return
      player.time = video.value.currentTime
      options.onTime({ currentTime: player.time, duration: player.duration })
    },
    waiting: () => (player.waiting = true),
    playing: () => (player.waiting = false),
    canplay: () => (player.waiting = false),
    error() {
      player.failed = true
      // Pages count the time between play and pause as practice.
      player.pause()
    },
  }
  return { player, events }
}

/** What a page's rules may ask of a `VideoView`. */
export interface Playback {
  play(): Promise<void>
  pause(): void
  seek(seconds: number): void
  playbackRate(rate: number): void
  requestFullScreen(options?: { direction?: Turn }): void
  exitFullScreen(): void
}
