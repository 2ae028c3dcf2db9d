import { reactive } from 'vue'
import { noteFailure } from './failures'

export interface Latest<Answer, Args extends unknown[] = []> {
  /** The last answer; it stays while the next is on its way. */
  value: Answer | undefined
  busy: boolean
  /** The last question got no answer. */
  failed: boolean
  /** Answers undefined when the question failed or a later one has overtaken it. */
  run(...args: Args): Promise<Answer | undefined>
}

/**
 * What a page asks again and again: a price, a day's slots, a detail. Only the answer to the latest question
 * counts, however late the others come.
 *
 *     const price = useLatest(() => hallCourseApi.calculate(order.value, hallId))
 *     watch(order, () => price.run())
 */
export function useLatest<Answer, Args extends unknown[] = []>(ask: (...args: Args) => Promise<Answer>) {
  let latest = 0
  const state = reactive({
    value: undefined,
    busy: false,
    failed: false,
    async run(...args) {
      const mine = ++latest
      state.busy = true
      state.failed = false
      try {
        const answer = await ask(...args)
        if (mine !== latest) return
        state.value = answer
        return answer
      } catch (error) {
        if (mine === latest) state.failed = true
        noteFailure(error)
      } finally {
        if (mine === latest) state.busy = false
      }
    },
  } satisfies Latest<Answer, Args>) as Latest<Answer, Args>
  return state
}
