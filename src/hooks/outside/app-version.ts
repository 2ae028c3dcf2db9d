import { appConfig } from '@/config/app'
import { phone } from '@/shell'

/** The installed app and the pages within it, such as "1.3.0.125-476". */
export const appVersion = () => `${phone.appVersionName}.${phone.versionCode}-${appConfig.wgtVersionCode}`
