import { reactive } from 'vue'
import { lacksLogin, noteFailure } from './failures'

export interface Latest<Answer, Args extends unknown[] = []> {
  /** The last answer; it stays while the next is on its way. */
  value: Answer | undefined
  busy: boolean
  /** The last question got no answer. */
  failed: boolean
  /** It failed because only members get an answer. */
  lacksLogin: boolean
  /** Some question has had its answer, be it an empty one. */
  answered: boolean
  /** The answer is still that to the question before a `replace`. */
  outdated: boolean
  /** Answers undefined when the question failed or a later one has overtaken it. */
  run(...args: Args): Promise<Answer | undefined>
  /** For another question, such as the next month's: the old answer stays until it is answered, or has failed. */
  replace(...args: Args): Promise<Answer | undefined>
  /** The last question once more. */
  retry(): Promise<Answer | undefined>
  /** For a tap that can't do without the answer: waits for it, asks again where none has come, and may reject. */
  needed(): Promise<Answer>
}

/** For a component that shows an answer and may retry, whatever the question takes. */
export type ShownAnswer<Answer> = Omit<Latest<Answer>, 'run' | 'replace' | 'needed'>

/**
 * What a page asks again and again: a price, a day's slots, a detail. Only the answer to the latest question
 * counts, however late the others come.
 *
 *     const report = useLatest(() => shareholderApi.getStatistical({ hall_id: studio.value.id, ...period }))
 *     watch(studio, () => report.replace())
 */
export function useLatest<Answer, Args extends unknown[] = []>(ask: (...args: Args) => Promise<Answer>) {
  let latest = 0
  let lastArgs = [] as unknown[] as Args
  let asking: Promise<unknown>
  let failure: unknown

  async function put(...args: Args) {
    const mine = ++latest
    lastArgs = args
    Object.assign(state, { busy: true, failed: false, lacksLogin: false })
    try {
      const answer = await ask(...args)
      if (mine !== latest) return
      Object.assign(state, { value: answer, answered: true, outdated: false })
      return answer
    } catch (error) {
      if (mine === latest) {
        failure = error
        Object.assign(state, { failed: true, lacksLogin: lacksLogin(error) })
        if (state.outdated) Object.assign(state, { value: undefined, answered: false, outdated: false })
      }
      noteFailure(error)
    } finally {
      if (mine === latest) state.busy = false
    }
  }

  const state = reactive({
    value: undefined,
    busy: false,
    failed: false,
    lacksLogin: false,
    answered: false,
    outdated: false,
    replace(...args) {
      state.outdated = state.answered
      return state.run(...args)
    },
    retry: (): Promise<Answer | undefined> => state.run(...lastArgs),
    run(...args) {
      const answer = put(...args)
      asking = answer
      return answer
    },
    async needed() {
      if (!state.answered && !state.busy) void state.retry()
      while (state.busy) await asking
      if (!state.answered) throw failure
      return state.value as Answer
    },
  } satisfies Latest<Answer, Args>) as Latest<Answer, Args>
  return state
}
