import { events } from '@/shell'
import { createLogger } from '@/utils/log'
import { wait } from '@/utils/wait'
import type { UmsConfig } from './config'
import { loginNeeded, mayPass, sessionEnded, type HttpError } from './errors'
import { send } from './http'
import { checkTokenAnswer, type TokenService } from './tokens'

const log = createLogger('TokenRefreshHandler')
const retryDelays = [1000, 3000, 5000]

/** The server wants no more of this session. */
export function expire(tokens: TokenService) {
  tokens.clear()
  events.emit('session:clear:needed')
}

/** Exchanges the refresh token for a new record: once for all who ask at the same time. */
export function createRefresh({ baseUrl, endpoints, credentials }: UmsConfig, tokens: TokenService) {
  let running: { session: number; outcome: Promise<void> } | undefined
  let failedSession: number | undefined

  async function ask(refresh_token: string, failures = 0): Promise<unknown> {
    try {
      const data = { ...credentials, grant_type: 'refresh_token', refresh_token }
      return await send({ url: baseUrl + endpoints.token, method: 'POST', data })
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

  async function renew() {
    const { session } = tokens
    const token = tokens.getRefreshToken()
    if (!token) throw loginNeeded()
    log.info('开始刷新 Token')
    const answer = await ask(token)
      .then(checkTokenAnswer)
      .catch((error: Error) => error)
    if (tokens.session !== session) throw sessionEnded()
    if (!(answer instanceof Error)) {
      tokens.renew(answer)
      failedSession = undefined
      log.info('Token 刷新成功')
      return events.emit('token:refresh:success')
    }
    failedSession = session
    log.error('Token 刷新失败', answer.message)
    events.emit('token:refresh:failed', answer)
    if ((answer as HttpError).statusCode !== 401) throw answer
    expire(tokens)
    throw loginNeeded()
  }

  /** Rejects with what went wrong. When the server refuses the refresh token, the session is over. */
  function refresh(): Promise<void> {
    if (running?.session === tokens.session) return running.outcome
    const mine = { session: tokens.session, outcome: renew() }
    running = mine
    const forget = () => {
      if (running === mine) running = undefined
    }
    // Who comes just behind shares the outcome, or a burst of calls would ask a server in trouble one by one.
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
