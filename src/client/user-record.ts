import { createLogger } from '@/utils/log'
import { isRecord } from './errors'
import { umsStorage } from './storage'
import type { TokenService } from './tokens'

const log = createLogger('AuthService')
const key = 'user'

/** Holds who is logged in, in memory and across starts, and tells of every change. */
export function createUserRecord<User>(tokens: TokenService) {
  const listeners = new Set<(user: User | null) => void>()
  let user = loadUserFromStorage<User>(tokens.exists())

  return {
    get: () => user,
    set(next: User | null) {
      user = next
      if (tokens.isStored()) saveUserToStorage(next)
      listeners.forEach((tell) => tell(next))
    },
    /** Calls the listener at once, then at every change. Returns a function that removes it. */
    onUserChange(listener: (user: User | null) => void) {
      listeners.add(listener)
      listener(user)
      return () => void listeners.delete(listener)
    },
  }
}

function saveUserToStorage(user: unknown) {
  if (!user) {
    umsStorage.raw.removeSync(key)
    log.debug('已清除存储的用户信息')
  } else if (umsStorage.raw.setSync(key, user)) {
    log.debug('用户信息已保存到存储')
  } else {
    log.error('保存用户信息失败')
  }
}

/** The user of an earlier start, who counts only with a token. */
function loadUserFromStorage<User>(hasToken: boolean): User | null {
  if (!umsStorage.raw.keysSync().includes(key)) return null
  const user = umsStorage.raw.getSync<unknown>(key)
  if (!hasToken) {
    log.warn('缓存的用户信息存在但 Token 不存在，清除缓存')
    umsStorage.raw.removeSync(key)
  } else if (isRecord(user)) {
    log.info('已从存储恢复用户信息', user.uid ?? user.id)
    return user as User
  } else {
    log.warn('恢复用户信息失败，忽略')
  }
  return null
}
