import { createLogger } from '@/utils/log'
import { umsStorage } from './storage'

const log = createLogger('AuthService')
const key = 'ums_visitor'

/** With this code a visitor gets the same account again. `onSave` may keep it where it outlives the app. */
export function createVisitorCode(onSave: (code: string) => void) {
  return {
    saveVisitorCode(code: string) {
      onSave(code)
      if (umsStorage.raw.setSync(key, code)) log.info('游客 code 已保存')
      else log.warn('保存游客 code 失败')
    },
    getVisitorCode() {
      log.debug('获取游客 code')
      return umsStorage.raw.getSync<string>(key)
    },
    clearVisitorCode() {
      umsStorage.raw.removeSync(key)
      log.info('游客 code 已清除')
    },
  }
}
