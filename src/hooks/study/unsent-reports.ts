import { watch } from 'vue'
import { mayPass, type ApiError } from '@/client/errors'
import { networkType } from '@/shell/http'
import { quietly, ums } from '@/ums'
import { viewerId } from '@/utils/member'
import { noteFailure } from '../asking/failures'

const tryEvery = 30_000

interface Report {
  send: () => Promise<unknown>
  /** Nobody else may report on their study. */
  memberId?: number
}

export const currentMember = () => viewerId(ums.authService.user ?? {})

/** What lacked a login may be sent after the next. */
export const mayStillArrive = (error: unknown) => mayPass(error) || (error as ApiError).isUnauthorized

/** By the key of their study. */
const waiting = new Map<string, Report>()
let sending: Promise<unknown> | undefined
let stopTrying: (() => void) | undefined

function keepTrying() {
  const timer = setInterval(resend, tryEvery)
  const stopWatching = watch(networkType, resend)
  return () => {
    clearInterval(timer)
    stopWatching()
  }
}

function drop(key: string) {
  waiting.delete(key)
  if (waiting.size) return
  stopTrying?.()
  stopTrying = undefined
}

async function tryOnce([key, { send, memberId }]: [string, Report]) {
  const current = currentMember()
  // While nobody is logged in, its member may still come back.
  if (memberId !== current) return void (current && drop(key))
  try {
    await quietly(send)
  } catch (error) {
    if (mayStillArrive(error)) return
    noteFailure(error)
  }
  drop(key)
}

function resend() {
  return (sending ??= Promise.all([...waiting].map(tryOnce)).finally(() => (sending = undefined)))
}

/**
 * The last report of a study has no later one to make up for it. When it is lost on the way it waits here, for as
 * long as the app runs, and goes out again until the server has answered. It holds totals, so a repeat adds nothing.
 */
export const unsentReports = {
  /** Keeps a report that has failed, unless the server has refused it. */
  add(key: string, send: Report['send'], failure: unknown, memberId: number | undefined) {
    if (!mayStillArrive(failure)) return
    waiting.set(key, { send, memberId })
    stopTrying ??= keepTrying()
  },
  /** Asks where the member stopped once what waits has been tried: else the answer lacks it. */
  thenAsk: <Answer>(ask: () => Promise<Answer>) => (waiting.size ? resend().then(ask) : ask()),
  drop,
}
