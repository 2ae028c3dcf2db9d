import { events } from '@/shell'
import { createLogger } from '@/utils/log'
import { wait } from '@/utils/wait'
import type { UmsConfig } from './config'
import { HttpError, loginNeeded, mayPass, sessionEnded } from './errors'
import { send } from './http'
import { isTokenAnswer, type TokenAnswer, type TokenService } from './tokens'

const log = createLogger('TokenRefreshHandler')
const retryDelays = [1000, 3000, 5000]

/** The server has ended this session. */
export function expire(tokens: TokenService) {
  tokens.clear()
  events.emit('session:clear:needed')
}

/** Missing on older phones, and on pages without https. */
const locks = navigator.locks as LockManager | undefined

/** One browser window at a time, since a refresh token may be good for one use only. */
const inTurn = (run: () => Promise<void>): Promise<void> => locks?.request('ums:refresh', run) ?? run()

/** Exchanges the refresh token for a new record: once for all who ask at the same time. */
export function createRefresh({ baseUrl, endpoints, credentials }: UmsConfig, tokens: TokenService) {
  const url = baseUrl + endpoints.token
  let running: { session: number; outcome: Promise<void> } | undefined
  let failedSession: number | undefined

  async function ask(refresh_token: string, failures = 0): Promise<unknown> {
    try {
      const data = { ...credentials, grant_type: 'refresh_token', refresh_token }
      return await send({ url, method: 'POST', data })
    } catch (error) {
      const { message, failure } = error as HttpError
      const delay = retryDelays[failures]
      if (!delay || !mayPass(error) || failure?.networkType === 'none') throw error
      log.warn(`刷新令牌失败，将进行第${failures + 1}次重试`, message)
      await wait(delay)
      if (tokens.getRefreshToken() !== refresh_token) throw error
      return ask(refresh_token, failures + 1)
    }
  }

  async function askForToken(refresh_token: string): Promise<TokenAnswer> {
    const answer = await ask(refresh_token)
    if (isTokenAnswer(answer)) return answer
    // Nonsense counts as no answer: the next try may bring a better one.
    throw new HttpError(502, url, answer)
  }

  async function renew() {
    const { session } = tokens
    if (tokens.catchUp() && !tokens.isExpired()) return
    const token = tokens.getRefreshToken()
    if (!token) throw loginNeeded()
    log.info('开始刷新 Token')
    const answer = await askForToken(token).catch((error: HttpError) => error)
    if (tokens.session !== session) throw sessionEnded()
    if (!(answer instanceof HttpError)) {
      tokens.renew(answer)
      failedSession = undefined
      log.info('Token 刷新成功')
      return events.emit('token:refresh:success')
    }
    // What another window stored takes a moment to arrive here.
    if (answer.statusCode === 401 && tokens.catchUp()) return
    failedSession = session
    log.error('Token 刷新失败', answer.message)
    events.emit('token:refresh:failed', answer)
    if (mayPass(answer)) throw answer
    if (answer.statusCode === 401) expire(tokens)
    throw loginNeeded()
  }

  /**
   * Rejects with an HttpError when the server didn't answer or is in trouble, else with an AuthError. A 401 ends
   * the session.
   */
  function refresh(): Promise<void> {
    if (running?.session === tokens.session) return running.outcome
    const mine = { session: tokens.session, outcome: inTurn(renew) }
    running = mine
    const forget = () => {
      if (running === mine) running = undefined
    }
    // Calls that come just after share the outcome; otherwise a burst would ask a server in trouble one by one.
    const settled = () => setTimeout(forget, 100)
    mine.outcome.then(settled, settled)
    return mine.outcome
  }

  return {
    refresh,
    /** In good time, while calls go on with the old token. After a failure they wait until it has run out. */
    refreshAhead() {
      if (tokens.needsRefresh() && failedSession !== tokens.session) refresh().catch(() => {})
    },
  }
}

export type Refresh = ReturnType<typeof createRefresh>
