import { appConfig } from '@/config/app'
import { keychain } from '@/platform/keychain'
import { phone } from '@/shell'
import { createLogger } from '@/utils/log'

const log = createLogger('AuthService')

/** With this code a visitor gets the same account again. Only iOS keeps it when the app is reinstalled. */
const item = () => keychain.open(appConfig.env === 'prod' ? 'yoga' : `yoga_${appConfig.env}`, 'visitor')

export function saveInKeychain(code: string) {
  if (phone.os !== 'ios') return
  item()
    .save(code)
    .then(
      () => log.info('保存游客visitor_code====>', 'ok'),
      (error: Error) => log.warn('保存游客 code 失败', error.message),
    )
}

/** Empty when the phone knows none. */
export const readVisitorCode = async () => (phone.os === 'ios' ? item().read() : '')
