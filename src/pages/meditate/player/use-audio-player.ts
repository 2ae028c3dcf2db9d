import { useThrottleFn } from '@vueuse/core'
import { onScopeDispose, reactive } from 'vue'
import type { PlayRendition } from '@/api/records/renditions'
import type { AudioPlayer } from '@/platform/audio'
import { useListening, type ListeningOptions } from './use-listening'

export const skipSeconds = 15

/** The minutes go on past 59. */
export function positionText(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds))
  const twoDigits = (part: number) => String(part).padStart(2, '0')
  return `${twoDigits(Math.floor(whole / 60))}:${twoDigits(whole % 60)}`
}

const oncePerSecond = (act: () => void) => useThrottleFn(act, 1000, false)

/** The controls of one audio. It knows no page: sound, server and clock are handed in. */
export function useAudioPlayer(sound: AudioPlayer, options: ListeningOptions) {
  const state = reactive({
    /** Whole seconds. The length is 0 until there is a sound. */
    position: 0,
    length: 0,
    isPlaying: false,
    loops: true,
    /** The member may hear it. */
    isOpen: false,
  })
  /** A tap came before there was anything to hear. */
  let isAwaited = false
  const listening = useListening(state, options)

  const isReady = () => state.isOpen && !!sound.src

  function load({ PlayURL, Duration }: PlayRendition) {
    sound.src = PlayURL
    state.length = Math.floor(Number(Duration)) || 0
    sound.seek(state.position)
    // The new address has stopped what played.
    if (state.isPlaying) sound.play()
  }

  /** Goes on where an earlier study stopped, unless the sound is past that by the time the answer comes. */
  async function resume() {
    state.isOpen = true
    const resumed = listening.resume()
    if (isAwaited) play()
    const place = await resumed
    if (place && place > state.position) seek(place)
  }

  function seek(seconds: number) {
    onTime(seconds)
    sound.seek(seconds)
  }

  function onTime(seconds: number) {
    state.position = Math.floor(seconds)
    listening.onTime({ currentTime: state.position, duration: state.length })
  }

  function play() {
    isAwaited = !isReady()
    if (isAwaited) return
    state.isPlaying = true
    sound.play()
    listening.begin()
  }

  function pause() {
    sound.pause()
    onPaused()
  }

  /** Also when the keys of a lock screen have started the sound. */
  function onPlaying() {
    if (!isReady()) return sound.pause()
    if (!state.isPlaying) listening.begin()
    state.isPlaying = true
    listening.onPlay()
  }

  /** Also when the phone has paused it, for a call or without its headphones. */
  function onPaused() {
    if (!state.isPlaying) return
    state.isPlaying = false
    listening.onPause()
  }

  function endTrack(position: number) {
    seek(0)
    if (state.loops) play()
    else pause()
    listening.finish(position)
  }

  function shut() {
    state.isPlaying = state.isOpen = isAwaited = false
    seek(0)
  }

  function moveTo(seconds: number) {
    if (!isReady() || !state.length) return
    if (seconds < state.length) seek(Math.max(0, seconds))
    else endTrack(state.length)
  }

  const unsubscribes = [
    sound.on('canplay', () => (state.length ||= Math.floor(sound.duration))),
    sound.on('timeupdate', () => onTime(sound.currentTime)),
    sound.on('play', onPlaying),
    sound.on('pause', onPaused),
    // Time in which nothing is heard doesn't count as practice.
    sound.on('error', pause),
    sound.on(
      'ended',
      oncePerSecond(() => endTrack(state.position)),
    ),
  ]

  onScopeDispose(() => {
    state.isPlaying = false
    for (const unsubscribe of unsubscribes) unsubscribe()
    sound.destroy()
  })

  return {
    state,
    listening,
    load,
    resume,
    play,
    pause,
    moveTo,
    back: oncePerSecond(() => moveTo(state.position - skipSeconds)),
    forward: oncePerSecond(() => moveTo(sound.currentTime + skipSeconds)),
    /** The right to hear it has ended, and with it the study. */
    stop() {
      pause()
      listening.finish(state.position)
      shut()
    },
    /** For a member who has logged out. */
    reset() {
      sound.pause()
      // Their study stays open at the server, for their next login.
      listening.hold()
      listening.prepare({ course_id: '' })
      shut()
    },
  }
}

export type Player = ReturnType<typeof useAudioPlayer>
