import type { TokenService } from './tokens'

/**
 * One run for all who ask while it lasts, and for `afterwards` ms more: otherwise a burst of calls would ask a server
 * in trouble one by one. Nothing is shared from one session to the next.
 */
export function sharedRun<T>(tokens: TokenService, afterwards: number, run: () => Promise<T>) {
  let running: { session: number; outcome: Promise<T> } | undefined
  const isRunning = () => running?.session === tokens.session

  function join(): Promise<T> {
    if (isRunning()) return running!.outcome
    const mine = { session: tokens.session, outcome: run() }
    running = mine
    const forget = () => {
      if (running === mine) running = undefined
    }
    const settled = () => setTimeout(forget, afterwards)
    mine.outcome.then(settled, settled)
    return mine.outcome
  }
  return { isRunning, join }
}
