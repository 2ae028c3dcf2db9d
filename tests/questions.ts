import { setImmediate as settled } from 'node:timers/promises'
import { ApiError } from '@/client/errors'

/** A server call whose answers a test gives by hand, in any order: `await asked[0]!.answer(…)`. */
export function questions<Answer, Args extends unknown[] = []>() {
  const asked: { args: Args; answer(answer: Answer): Promise<void>; fail(): Promise<void> }[] = []
  const ask = (...args: Args) =>
    new Promise<Answer>((resolve, reject) => {
      asked.push({
        args,
        answer(answer) {
          resolve(answer)
          return settled()
        },
        fail() {
          reject(new ApiError(500))
          return settled()
        },
      })
    })
  return { ask, asked }
}
