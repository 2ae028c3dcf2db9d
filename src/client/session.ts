import { events, storage } from '@/shell'
import { createLogger } from '@/utils/log'
import { wait } from '@/utils/wait'
import type { UmsConfig } from './config'
import { AuthError, mayPass } from './errors'
import { expire } from './refresh'
import type { Requests } from './requests'
import { umsStorage } from './storage'
import { isTokenAnswer, type TokenAnswer, type TokenService } from './tokens'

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
  onLoginError(error: AuthError, params: Omit<LoginParams, 'silent_login'>): boolean
  /** What the user carries besides the account. */
  onUserDetailLoaded(): Promise<User>
  onSaveVisitorCode(code: string): void
}

type ForeignToken = Pick<TokenAnswer, 'access_token'> & Partial<TokenAnswer>

/** The session as the app sees it: who is logged in, and every way in and out. */
export function createAuthService<User extends object>(
  { credentials, endpoints }: UmsConfig,
  hooks: SessionHooks<User>,
  tokens: TokenService,
  { open, request }: Requests,
) {
  const listeners = new Set<(user: User | null) => void>()
  let user = storedUser<User>(tokens.exists())
  let isFirstLogin = false
  /** Rises with every login and logout: a login that began before has been overtaken. */
  let turn = 0

  function change(next: User | null) {
    user = next
    if (tokens.isStored()) {
      umsStorage.raw.set('user', next ?? undefined)
      log.debug(next ? '用户信息已保存到存储' : '已清除存储的用户信息')
    }
    listeners.forEach((tell) => tell(next))
  }

  events.on('session:clear:needed', () => {
    log.warn('收到会话清除通知，清除用户信息')
    leave()
  })

  function leave() {
    isFirstLogin = false
    change(null)
    log.info('已清除用户会话数据')
  }

  /** Without asking the server. Removes everything on this phone that belongs to the member. */
  function endSession() {
    turn++
    tokens.clear()
    if (tokens.isStored()) storage.clearMember()
    leave()
  }

  async function logout() {
    log.info('开始执行退出登录流程')
    turn++
    const { session } = tokens
    if (tokens.exists()) {
      log.debug('正在向服务器发送退出登录请求')
      const told = request({ url: endpoints.logout, method: 'POST', disableAutoError: true }).then(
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
  async function fetchUserInfo(survives: (error: unknown) => boolean = () => false): Promise<boolean> {
    const { session } = tokens
    try {
      log.info('开始获取用户详情')
      const account = (await request({ url: endpoints.info })) as User
      log.info('用户详情获取成功')
      const more = await hooks.onUserDetailLoaded().catch((error: Error) => {
        log.warn('获取平台详情失败，使用基础用户信息', error.message)
      })
      if (tokens.session !== session) return false
      // Without an answer the member keeps the roles and rights that are known.
      change(more ? { ...account, ...more } : { ...user, ...account })
      return true
    } catch (error) {
      log.error('获取用户详情失败', (error as Error).message)
      if (tokens.session === session && !survives(error)) expire(tokens)
      return false
    }
  }

  /** At a start with a stored token. A bad connection is no reason to log anybody out. */
  const restoreSession = () => fetchUserInfo(mayPass)

  function enter(answer: TokenAnswer) {
    turn++
    tokens.setToken(answer)
    // Whoever was logged in before leaves at once: their data isn't the new member's.
    change(null)
    return fetchUserInfo()
  }

  /** Undefined when somebody has logged in another way meanwhile, or logged out. */
  async function askForToken(url: string, data: object): Promise<TokenAnswer | undefined> {
    const mine = turn
    const answer = await open({ url, method: 'POST', data }).catch((error) => {
      throw AuthError.fromApiError(error)
    })
    if (!isTokenAnswer(answer)) {
      throw new AuthError('无效的令牌格式', { code: 'INVALID_TOKEN_FORMAT', statusCode: 400 })
    }
    return turn === mine ? answer : undefined
  }

  /** False when no user came of it, or when the failure has been answered already. */
  async function login({ silent_login, ...params }: LoginParams): Promise<boolean> {
    try {
      const answer = await askForToken(endpoints.token, {
        ...credentials,
        ...params,
        ...hooks.loginParams(),
        scope: '*',
      })
      if (!answer) return false
      if (params.grant_type === 'visitor' && answer.visitor_code) hooks.onSaveVisitorCode(answer.visitor_code)
      isFirstLogin = answer.first_login ?? false
      return await enter(answer)
    } catch (error) {
      if (!silent_login && hooks.onLoginError(error as AuthError, params)) return false
      throw error
    }
  }

  return {
    get user() {
      return user
    },
    /** The last login was the member's first: picture and name are still to be given. */
    get isFirstLogin() {
      return isFirstLogin
    },
    /** Calls the listener at once, then at every change. Returns a function that removes it. */
    onUserChange(listener: (user: User | null) => void) {
      listeners.add(listener)
      listener(user)
      return () => void listeners.delete(listener)
    },
    /** Merges the given fields into the user. Does nothing while nobody is logged in. */
    setUser(fields: Partial<User>) {
      if (tokens.exists()) change({ ...user, ...fields } as User)
    },
    login,
    async register(data: object): Promise<boolean> {
      const answer = await askForToken(endpoints.register, data)
      return answer ? enter(answer) : false
    },
    /** Adopts a token that came another way, such as with a new phone number. */
    setTokenAndSync({ access_token, refresh_token = '', expires_in }: ForeignToken) {
      log.info('设置外部 Token 并同步用户信息')
      return enter({ access_token, refresh_token, expires_in: expires_in || 7200, token_type: 'Bearer' })
    },
    restoreSession,
    logout,
    endSession,
  }
}

/** The user of an earlier start, who counts only with a token. */
function storedUser<User>(hasToken: boolean): User | null {
  const user = umsStorage.raw.get<User>('user')
  if (!user) return null
  if (hasToken) {
    log.info('已从存储恢复用户信息')
    return user
  }
  log.warn('缓存的用户信息存在但 Token 不存在，清除缓存')
  umsStorage.raw.remove('user')
  return null
}
