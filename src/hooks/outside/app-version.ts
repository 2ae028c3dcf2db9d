import { appConfig } from '@/config/app'
import { phone } from '@/shell'

/** The installed app, such as "1.3.0.125". */
export const versionText = () => `${phone.appVersionName}.${phone.versionCode}`

/** With the pages within it: "1.3.0.125-476". */
export const appVersion = () => `${versionText()}-${appConfig.wgtVersionCode}`
