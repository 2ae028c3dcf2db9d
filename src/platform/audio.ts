import { service } from './service'
import { soundAlone } from './sound-alone'

export type AudioEvent = 'play' | 'pause' | 'stop' | 'ended' | 'canplay' | 'timeupdate' | 'error'

/** Plays on while its page is covered or hidden, until it is destroyed. */
export interface AudioPlayer {
  /** A new one stops what plays. */
  src: string
  readonly currentTime: number
  readonly duration: number
  play(): void
  pause(): void
  /** Back to the beginning. */
  stop(): void
  /** Also before the sound has loaded. */
  seek(seconds: number): void
  destroy(): void
  /**
   * `canplay` comes once for each source and without a tap, though `duration` may still be 0 then. No `pause` comes
   * before `ended`. Returns a function that stops listening.
   */
  on(event: AudioEvent, fn: () => void): () => void
}

function createPlayer(): AudioPlayer {
  const sound = new Audio()
  const events = new EventTarget()
  const tell = (event: AudioEvent) => events.dispatchEvent(new Event(event))
  let stopping = false
  let isAnnounced = false
  /** Where to go once the sound has loaded: an iPhone forgets a seek before that. */
  let wanted: number | undefined

  function announce() {
    if (!isAnnounced) tell('canplay')
    isAnnounced = true
  }

  function seek(seconds: number) {
    if (sound.readyState === sound.HAVE_NOTHING) wanted = seconds
    else sound.currentTime = seconds
  }

  const pause = () => sound.pause()
  sound.onplay = () => {
    soundAlone(pause)
    tell('play')
  }
  sound.onended = () => tell('ended')
  sound.ontimeupdate = () => tell('timeupdate')
  sound.onloadedmetadata = () => {
    if (wanted) sound.currentTime = wanted
    wanted = undefined
    announce()
  }
  // An iPhone loads nothing until it is told to play, and says so by this event alone.
  sound.onsuspend = announce
  sound.onerror = () => sound.hasAttribute('src') && tell('error')
  sound.onpause = () => {
    if (!sound.ended) tell(stopping ? 'stop' : 'pause')
    stopping = false
  }

  return {
    get src() {
      return sound.getAttribute('src') ?? ''
    },
    set src(url) {
      isAnnounced = false
      wanted = undefined
      sound.src = url
    },
    get currentTime() {
      return wanted ?? sound.currentTime
    },
    get duration() {
      return sound.duration || 0
    },
    play() {
      // A sound that has broken off plays again only when it is fetched anew.
      if (sound.error) {
        wanted ??= sound.currentTime
        sound.load()
      }
      sound.play().catch((error: DOMException) => {
        // The browser wants a tap first: the page shows its way to start again.
        if (error.name === 'NotAllowedError') tell('pause')
      })
    },
    pause,
    stop() {
      stopping = !sound.paused
      if (sound.paused) tell('stop')
      sound.pause()
      seek(0)
    },
    seek,
    destroy() {
      sound.pause()
      sound.removeAttribute('src')
      sound.load()
    },
    on(event, fn) {
      events.addEventListener(event, fn)
      return () => events.removeEventListener(event, fn)
    },
  }
}

export const audio = service({ create: createPlayer })
