import type { Questions } from '../../src/platform/chat/browser/wire.ts'

/** How the server answers each question of a phone. `from` is vouched for by the socket; `given` by nobody. */
export type Answers = {
  [What in keyof Questions]: (given: Questions[What]['given'], from: string) => Questions[What]['answer']
}
