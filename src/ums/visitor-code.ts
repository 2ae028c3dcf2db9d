import { umsStorage } from '@/client'
import { appConfig } from '@/config/app'
import { keychain } from '@/platform/keychain'
import { phone } from '@/shell'

/** With this code a visitor gets the same account again. Only iOS keeps it when the app is reinstalled. */
const item = () => keychain.open(appConfig.env === 'prod' ? 'yoga' : `yoga_${appConfig.env}`, 'visitor')

export function saveVisitorCode(code: string) {
  umsStorage.set('ums_visitor', code)
  if (phone.os === 'ios') void item().save(code)
}

/** Empty when the phone knows none. */
export const readVisitorCode = async () => (phone.os === 'ios' ? item().read() : '')
