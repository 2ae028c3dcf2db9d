import { onBeforeUnmount, ref, type Ref } from 'vue'
import { answerBackFirst } from '../navigation/navigation'
import { topPage } from '../navigation/stack'
import { usePage, type Turn } from '../page/page'
import { stage } from './stage'

/** A part of a page that the member can lay over the whole stage. The phone's back puts it down again. */
export function useFullScreen(el: Ref<HTMLElement | null>, tell: (isFull: boolean) => void = () => {}) {
  const page = usePage()
  const isFull = ref(false)
  let leave = () => {}

  function enter(direction?: Turn) {
    if (isFull.value || !el.value) return
    const leaveStage = stage.fullScreen(el.value, { direction })
    const forgetBack = answerBackFirst(() => {
      if (page !== topPage.value) return false
      exit()
      return true
    })
    leave = () => {
      forgetBack()
      leaveStage()
    }
    isFull.value = true
    tell(true)
  }

  function exit() {
    if (!isFull.value) return
    leave()
    isFull.value = false
    tell(false)
  }
  onBeforeUnmount(exit)

  return { isFull, enter, exit }
}
