import { computed, reactive, watch } from 'vue'
import { useCountdown } from '@/hooks/asking/use-countdown'
import { hms, wholeSeconds } from '@/utils/time'
import type { Visit } from './use-visit'

/** So many seconds before its start the coach is asked to begin the class. */
const tipBefore = 5

/** The time until a class begins, and once it runs the time until its end. */
export function useRoomCountDown(visit: Visit, offersTip: () => boolean) {
  let type: 'start' | 'end' = 'start'
  let isTipSpent = false

  const clock = useCountdown(0, () => {
    if (type === 'start') countDown.isStart = true
  })

  const countDown = reactive({
    timeText: computed(() => hms(clock.left)),
    /** The time to begin has come. */
    isStart: false,
    startTipPopup: false,
    startCountDown(status: number) {
      if (visit.isOver) return
      type = status === 0 ? 'start' : 'end'
      if (type === 'end') countDown.startTipPopup = false
      const { start_at, end_at } = visit.courseInfo
      const seconds = wholeSeconds(Date.now(), (type === 'start' ? start_at : end_at) ?? null) || 0
      if (seconds > 0) countDown.isStart = false
      clock.start(seconds)
    },
    /** The tip is offered once in a visit. */
    spendTip() {
      isTipSpent = true
    },
  })

  watch(
    () => clock.left,
    (left) => {
      if (type !== 'start' || !left || left > tipBefore || isTipSpent || !offersTip()) return
      countDown.spendTip()
      countDown.startTipPopup = true
    },
  )
  visit.onEnd(clock.stop)
  return countDown
}
