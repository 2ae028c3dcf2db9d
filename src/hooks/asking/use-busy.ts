import { ref, type Ref } from 'vue'

type Once = <T>(run: () => Promise<T>) => Promise<T | undefined>

/**
 * For everything that is sent once. A second tap is ignored while the first still runs, and the button is free
 * again in every outcome:
 *
 *     const [busy, once] = useBusy()
 *     const submit = () => once(async () => { … })
 */
export function useBusy(): [busy: Readonly<Ref<boolean>>, once: Once] {
  const busy = ref(false)
  async function once<T>(run: () => Promise<T>) {
    if (busy.value) return
    busy.value = true
    try {
      return await run()
    } finally {
      busy.value = false
    }
  }
  return [busy, once]
}
