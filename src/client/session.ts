import { events, storage } from '@/shell'
import { createLogger } from '@/utils/log'
import { wait } from '@/utils/wait'
import type { UmsConfig } from './config'
import { asAuthError, invalidToken, mayPass, type AuthError } from './errors'
import { UmsEvent } from './events'
import { expire, type Refresh } from './refresh'
import type { Requests } from './requests'
import { sharedRun } from './shared-run'
import { isTokenAnswer, type TokenAnswer, type TokenService } from './tokens'
import { userDetail } from './user-detail'
import { createUserRecord } from './user-record'
import { createVisitorCode } from './visitor-code'

const log = createLogger('AuthService')

export interface LoginParams {
  grant_type: 'visitor' | 'social' | 'password' | 'sms_code'
  /** A failure reaches the caller alone. */
  silent_login?: boolean
  [field: string]: unknown
}

/** What the app does around a session. */
export interface SessionHooks<User> {
  /** What goes along with every login. */
  loginParams(): object
  /** True when it has answered the failure: the login then ends with false. */
  onLoginError(error: AuthError): boolean
  /** What the user carries besides the account. */
  onUserDetailLoaded(): Promise<User>
  onSaveVisitorCode(code: string): void
}

type ForeignToken = Pick<TokenAnswer, 'access_token'> & Partial<TokenAnswer>

const failWith = (otherwise: string) => (error: unknown) => Promise.reject(asAuthError(error, otherwise))

/** The session as the app sees it: who is logged in, and every way in and out. */
export function createAuthService<User extends object>(
  { credentials, endpoints }: UmsConfig,
  hooks: SessionHooks<User>,
  tokens: TokenService,
  requests: Requests,
  refresh: Refresh,
) {
  const user = createUserRecord<User>(tokens)
  const visitor = createVisitorCode(hooks.onSaveVisitorCode)
  const askAccount = userDetail<User>(endpoints.info, tokens, requests, refresh)
  let isFirstLogin = false
  /** Rises with every login and logout: a login that began before has been overtaken. */
  let turn = 0

  events.on(UmsEvent.SESSION_CLEAR_NEEDED, () => {
    log.warn('收到会话清除通知，清除用户信息')
    leave()
  })

  function leave() {
    isFirstLogin = false
    user.set(null)
    log.info('已清除用户会话数据')
  }

  /** Without asking the server. Removes everything on this phone that belongs to the member. */
  function endSession() {
    turn++
    tokens.clear()
    if (tokens.isStored()) storage.clearMember()
    refresh.resetRefreshMetrics()
    leave()
  }

  async function logout() {
    log.info('开始执行退出登录流程')
    turn++
    const { session } = tokens
    if (tokens.exists()) {
      log.debug('正在向服务器发送退出登录请求')
      const told = requests.request({ url: endpoints.logout, method: 'POST' }).then(
        () => log.info('服务器端登出成功'),
        (error: Error) => log.warn('服务器退出登录失败，将仅执行本地登出', error.message),
      )
      // On a bad connection nobody should have to wait to get out.
      await Promise.race([told, wait(5000)])
    }
    // Unless somebody has logged in since.
    if (tokens.session === session || !tokens.exists()) endSession()
  }

  /** Turns the token into a user. An answer that comes when the session is over changes nothing. */
  async function loadUser(survives: (error: unknown) => boolean): Promise<boolean> {
    const { session } = tokens
    const account = await askAccount().catch((error: Error) => {
      log.error('获取用户详情失败', error.message)
      if (tokens.session === session && !survives(error)) expire(tokens)
    })
    if (tokens.session !== session || account === undefined) return false
    const more = await hooks.onUserDetailLoaded().catch((error: Error) => {
      log.warn('获取平台详情失败，使用基础用户信息', error.message)
    })
    if (tokens.session !== session) return false
    // Without an answer the member keeps the roles and rights that are known.
    user.set(more ? { ...account, ...more } : { ...user.get(), ...account })
    return true
  }

  const reloading = sharedRun(tokens, 1000, () =>
    loadUser(mayPass).catch((error: Error) => {
      // Only a listener can have failed: the member is in all the same.
      log.warn('onUserRestored 回调执行失败', error.message)
      return true
    }),
  )

  /** For a session that stands, as at a start with a stored token. A bad connection logs nobody out. */
  const fetchUserInfo = async () => tokens.exists() && reloading.join()

  /** True when there is a session that calls can be made in. */
  async function check() {
    if (!tokens.exists()) return false
    if (!tokens.isExpired()) return user.get() !== null || fetchUserInfo()
    return refresh.refresh().then(
      () => true,
      () => false,
    )
  }

  async function enter(answer: TokenAnswer) {
    turn++
    tokens.setToken(answer)
    // Whoever was logged in before leaves at once: their data isn't the new member's.
    user.set(null)
    return loadUser(() => false)
  }

  const post = (url: string, data: object) => requests.open({ url, method: 'POST', data })

  /** Undefined when somebody has logged in another way meanwhile, or logged out. */
  async function askForToken(url: string, data: object): Promise<TokenAnswer | undefined> {
    const mine = turn
    const answer = await post(url, data)
    if (!isTokenAnswer(answer)) throw invalidToken()
    return turn === mine ? answer : undefined
  }

  /** False when no user came of it, or when the failure has been answered already. */
  async function login({ silent_login, ...params }: LoginParams): Promise<boolean> {
    try {
      const body = { ...credentials, ...params, ...hooks.loginParams(), scope: '*' }
      const answer = await askForToken(endpoints.token, body)
      if (!answer) return false
      if (params.grant_type === 'visitor' && answer.visitor_code) visitor.saveVisitorCode(answer.visitor_code)
      isFirstLogin = answer.first_login ?? false
      return await enter(answer)
    } catch (error) {
      const failure = asAuthError(error, '登录失败')
      if (!silent_login && hooks.onLoginError(failure)) return false
      throw failure
    }
  }

  async function register(data: object): Promise<boolean> {
    const answer = await askForToken(endpoints.register, data)
    return answer ? enter(answer) : false
  }

  /** Adopts a token that came another way, such as with a new phone number. */
  function setTokenAndSync({ access_token, refresh_token = '', expires_in }: ForeignToken) {
    log.info('设置外部 Token 并同步用户信息')
    return enter({ access_token, refresh_token, expires_in: expires_in || 7200, token_type: 'Bearer' })
  }

  return {
    get user() {
      return user.get()
    },
    /** The last login was the member's first: picture and name are still to be given. */
    get isFirstLogin() {
      return isFirstLogin
    },
    onUserChange: user.onUserChange,
    /** Merges the given fields into the user. Does nothing while nobody is logged in. */
    setUser(fields: Partial<User>) {
      if (tokens.exists()) user.set({ ...user.get(), ...fields } as User)
    },
    login,
    sendSmsCode: (data: object) => post(endpoints.smsCode, data).catch(failWith('发送验证码失败')),
    register: (data: object) => register(data).catch(failWith('账号激活失败')),
    setTokenAndSync: (token: ForeignToken) => setTokenAndSync(token).catch(failWith('设置 Token 失败')),
    check,
    fetchUserInfo,
    restoreSession: fetchUserInfo,
    logout,
    endSession,
    /** The server takes the token no more. What the member has stored waits for their next login. */
    expire: () => expire(tokens),
    getRefreshMetrics: refresh.getRefreshMetrics,
    ...visitor,
  }
}
