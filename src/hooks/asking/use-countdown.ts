import { onScopeDispose, reactive } from 'vue'

/** A browser's timer may fire a moment early. */
const slack = 50

/**
 * Counts seconds down by the clock, so that a phone that slept is right again at once. It ends with the page or
 * component that it was made in. `left` is 0 while it doesn't run.
 *
 *     const resend = useCountdown(60)
 *     {{ resend.left ? `重新发送(${resend.left})` : '获取验证码' }}
 */
export function useCountdown(seconds = 60, onEnd?: () => void) {
  let timer: ReturnType<typeof setInterval> | undefined
  const countdown = reactive({
    left: 0,
    start(from = seconds) {
      countdown.stop()
      const end = Date.now() + from * 1000
      const tick = () => {
        countdown.left = Math.max(0, Math.ceil((end - slack - Date.now()) / 1000))
        if (countdown.left) return
        clearInterval(timer)
        onEnd?.()
      }
      timer = setInterval(tick, 1000)
      tick()
    },
    stop() {
      clearInterval(timer)
      countdown.left = 0
    },
  })
  onScopeDispose(countdown.stop)
  return countdown
}
