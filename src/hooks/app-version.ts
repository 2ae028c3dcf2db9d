import { appConfig } from '@/config/app'
import { phone } from '@/shell'

/** The installed app and the pages within it, such as "1.3.0.125-476". */
export function appVersion() {
  const build = phone.os === 'ios' ? appConfig.iosVersionCode : phone.versionCode
  return `${phone.appVersionName}.${build}-${appConfig.wgtVersionCode}`
}
