/** Runs steps one after the other, in the order in which they are handed in. One that fails holds up no other. */
export function createQueue() {
  let last: Promise<unknown> = Promise.resolve()
  return function inTurn<T>(step: () => T | Promise<T>): Promise<T> {
    const mine = last.then(step)
    last = mine.catch(() => undefined)
    return mine
  }
}
