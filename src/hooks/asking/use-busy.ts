import { ref, type Ref } from 'vue'
import { isRefusal } from '@/client/errors'

type Once = <T>(run: () => Promise<T>, isStillDue?: () => Promise<unknown>) => Promise<T | undefined>

/**
 * For everything that is sent once. A second tap is ignored while the first still runs, and the button is free
 * again in every outcome:
 *
 *     const [busy, once] = useBusy()
 *     const submit = () => once(async () => { … })
 *
 * A lost answer doesn't say that nothing has arrived. Where a second try would undo the first, or be refused for
 * ever, the next tap looks at the record before it sends anything:
 *
 *     const accept = () => once(send, async () => isWaiting(await order.run()))
 */
export function useBusy(): [busy: Readonly<Ref<boolean>>, once: Once] {
  const busy = ref(false)
  let isInDoubt = false
  const once: Once = async (run, isStillDue) => {
    if (busy.value) return
    busy.value = true
    try {
      if (isInDoubt && isStillDue) {
        if (!(await isStillDue())) return
        isInDoubt = false
      }
      return await run().catch((error) => {
        isInDoubt ||= !isRefusal(error)
        throw error
      })
    } finally {
      busy.value = false
    }
  }
  return [busy, once]
}
