import { service } from './service'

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
  seek(seconds: number): void
  destroy(): void
  /** `canplay` comes once for each source, and no `pause` before `ended`. Returns a function that stops listening. */
  on(event: AudioEvent, fn: () => void): () => void
}

function createPlayer(): AudioPlayer {
  const sound = new Audio()
  const events = new EventTarget()
  const tell = (event: AudioEvent) => events.dispatchEvent(new Event(event))
  let stopping = false

  sound.onplay = () => tell('play')
  sound.onended = () => tell('ended')
  sound.ontimeupdate = () => tell('timeupdate')
  sound.onloadedmetadata = () => tell('canplay')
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
      sound.src = url
    },
    get currentTime() {
      return sound.currentTime
    },
    get duration() {
      return sound.duration || 0
    },
    play: () =>
      void sound.play().catch((error: DOMException) => {
        // The browser wants a tap first: the page shows its way to start again.
        if (error.name === 'NotAllowedError') tell('pause')
      }),
    pause: () => sound.pause(),
    stop() {
      stopping = !sound.paused
      if (sound.paused) tell('stop')
      sound.pause()
      sound.currentTime = 0
    },
    seek: (seconds) => void (sound.currentTime = seconds),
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
