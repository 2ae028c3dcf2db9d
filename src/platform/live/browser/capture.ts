export interface CaptureListeners {
  /** It has started, has another track, or has stopped. */
  onChange(): void
  /** It didn't start, or was taken away. */
  onFail(message: string): void
}

/** A camera, a microphone or the screen. However starts and stops cross, only the latest start is left running. */
export function createCapture({ onChange, onFail }: CaptureListeners) {
  let turn = 0
  const capture = {
    /** From the wish to start until the stop. */
    isWanted: false,
    /** From its first track until the stop: a camera that is being turned round stays on. */
    isOn: false,
    track: null as MediaStreamTrack | null,
    start,
    stop,
  }

  async function start(open: () => Promise<MediaStream>) {
    const mine = ++turn
    capture.isWanted = true
    // A phone opens one of its cameras at a time.
    capture.track?.stop()
    try {
      const [track = null] = (await open()).getTracks()
      // The browser asks the member first, who may have left meanwhile.
      if (mine !== turn) return track?.stop()
      track?.addEventListener('ended', () => mine === turn && fail('ended'))
      Object.assign(capture, { isOn: true, track })
      onChange()
    } catch (error) {
      if (mine === turn) fail((error as Error).message)
    }
  }

  function stop() {
    turn++
    const { isOn, track } = capture
    track?.stop()
    Object.assign(capture, { isWanted: false, isOn: false, track: null })
    if (isOn) onChange()
  }

  function fail(message: string) {
    stop()
    onFail(message)
  }

  return capture
}
