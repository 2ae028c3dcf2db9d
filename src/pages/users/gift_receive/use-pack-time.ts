import { computed, reactive, ref } from 'vue'
import { homeRoute } from '@/config/tab-bar'
import { useCountdown } from '@/hooks/asking/use-countdown'
import { useLatest } from '@/hooks/asking/use-latest'
import { onHide, onShow, switchTab } from '@/shell'
import { hms, parseServerTime } from '@/utils/time'
import { heldPack } from './packs'

const day = 86_400

/** How long the pack still lasts. It counts only while the page is shown, and leads home when the time is up. */
export function usePackTime() {
  const isOver = ref(false)
  let isShown = false

  const leaving = useCountdown(3, goHome)
  const lasting = useCountdown(0, () => {
    isOver.value = true
    leaving.start()
  })

  function stop() {
    isShown = isOver.value = false
    lasting.stop()
    leaving.stop()
  }

  function goHome() {
    stop()
    return switchTab(homeRoute)
  }

  const status = useLatest(heldPack)
  async function start() {
    await status.run()
    if (!isShown || status.busy || status.failed) return
    // A pack without an end has run out.
    const left = (parseServerTime(status.value?.expire_time).getTime() - Date.now()) / 1000 || 0
    lasting.start(Math.max(0, Math.floor(left)))
  }
  onShow(() => {
    isShown = true
    void start()
  })
  onHide(stop)

  /** Each figure with its unit; dashes until the server has told the end. */
  const figures = computed(() => {
    const isKnown = lasting.left > 0 || isOver.value
    const values = [Math.floor(lasting.left / day), ...hms(lasting.left % day).split(':')]
    return [...'天时分秒'].map((unit, index) => ({ unit, value: isKnown ? values[index] : '--' }))
  })

  return reactive({ figures, isOver, leaving, goHome })
}
