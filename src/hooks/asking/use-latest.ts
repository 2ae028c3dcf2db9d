import { reactive } from 'vue'
import { noteFailure } from './failures'

export interface Latest<Answer, Args extends unknown[] = []> {
  /** The last answer; it stays while the next is on its way. */
  value: Answer | undefined
  busy: boolean
  /** The last question got no answer. */
  failed: boolean
  /** Some question has had its answer, be it an empty one. */
  answered: boolean
  /** Answers undefined when the question failed or a later one has overtaken it. */
  run(...args: Args): Promise<Answer | undefined>
  /** The last question once more. */
  retry(): Promise<Answer | undefined>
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
  let lastArgs: Args
  const state = reactive({
    value: undefined,
    busy: false,
    failed: false,
    answered: false,
    retry: (): Promise<Answer | undefined> => state.run(...lastArgs),
    async run(...args) {
      const mine = ++latest
      lastArgs = args
      state.busy = true
      state.failed = false
      try {
        const answer = await ask(...args)
        if (mine !== latest) return
        state.value = answer
        state.answered = true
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
