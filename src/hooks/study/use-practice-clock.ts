import { onScopeDispose, reactive, ref } from 'vue'

const reportEvery = 10_000

/**
 * The seconds that a member really practises, with a call for a report every ten of them. It counts from time
 * stamps, since a page in the background gets its timers late.
 *
 *     const clock = usePracticeClock(upload)
 *     <VideoView @play="clock.start" @pause="clock.stop" />
 */
export function usePracticeClock(report: () => void, now = () => performance.now()) {
  /** Milliseconds before the stretch that runs now, and when that began. */
  const counted = ref(0)
  const since = ref<number>()
  let timer: ReturnType<typeof setInterval> | undefined

  const elapsed = () => counted.value + (since.value === undefined ? 0 : now() - since.value)

  function stop() {
    clearInterval(timer)
    counted.value = elapsed()
    since.value = undefined
  }
  onScopeDispose(stop)

  return reactive({
    get seconds() {
      return Math.floor(elapsed() / 1000)
    },
    start() {
      stop()
      since.value = now()
      timer = setInterval(report, reportEvery)
    },
    stop,
    /** Counts on from there, running or not. */
    set(seconds: number) {
      counted.value = seconds * 1000
      if (since.value !== undefined) since.value = now()
    },
  })
}
