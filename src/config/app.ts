import { release } from './release'

const env = import.meta.env
const baseUrl = env.VITE_BASE_URL || `${location.origin}/api/`

/** The local studio is served beside the app, wherever that is. */
const whole = (address: string) => (address.startsWith('/') ? location.origin + address : address)
const listed = (text: string) => text.split(',').filter(Boolean)

/**
 * The settings of this build. Keys, secrets and account ids come from its environment: see `.env`. What the studio
 * doesn't use is empty.
 */
export const appConfig = {
  /** The server is the studio that comes with the app: only then are there a demo and stand-ins. */
  isLocalStudio: !env.VITE_BASE_URL,
  /** Ends in a slash: paths of the server and words of shared links follow directly. */
  baseUrl,
  ossPath: whole(env.VITE_OSS_PATH),
  cdnPath: whole(env.VITE_CDN_PATH),
  publishBaseUrl: whole(env.VITE_PUBLISH_BASE_URL),
  appName: 'Lumora',
  env: env.VITE_ENV,
  projectName: 'yoga',
  ...release,

  clientId: env.VITE_CLIENT_ID,
  clientSecret: env.VITE_CLIENT_SECRET,
  miniClientId: env.VITE_MINI_CLIENT_ID,
  miniClientSecret: env.VITE_MINI_CLIENT_SECRET,

  wxAppId: env.VITE_WX_APP_ID,
  appId: env.VITE_APP_ID,
  miniProgramOriginalId: env.VITE_MINI_PROGRAM_ORIGINAL_ID,
  mallAppId: env.VITE_MALL_APP_ID,
  mallOriginalId: env.VITE_MALL_ORIGINAL_ID,
  corpId: env.VITE_CORP_ID,
  customerServiceChatUrl: env.VITE_CUSTOMER_SERVICE_CHAT_URL,
  androidPackageName: env.VITE_ANDROID_PACKAGE_NAME,
  iosPackageName: env.VITE_IOS_PACKAGE_NAME,

  imSdkAppId: env.VITE_IM_SDK_APP_ID,
  trtcAppId: env.VITE_IM_SDK_APP_ID,
  /** Answers the chat signature of the member who is logged in. Empty: the app stays signed out of chat. */
  imUserSigPath: env.VITE_IM_USER_SIG_PATH,
  imGroups: listed(env.VITE_IM_GROUPS),
  imGroupAvatar: whole(env.VITE_IM_GROUP_AVATAR),
  customerUserId: env.VITE_CUSTOMER_USER_ID,

  /** Where the map's web interface answers. */
  mapUrl: whole(env.VITE_MAP_URL),
  api_key: env.VITE_MAP_KEY,
  mapKey: env.VITE_MAP_KEY,

  policyHost: whole(env.VITE_POLICY_HOST),
  icpNumber: env.VITE_ICP_NUMBER,
  icpLookupUrl: env.VITE_ICP_LOOKUP_URL,
  invoiceCompany: env.VITE_INVOICE_COMPANY,
  invoiceTaxNumber: env.VITE_INVOICE_TAX_NUMBER,

  slogan: env.VITE_SLOGAN,
  officialAccountQr: env.VITE_OFFICIAL_ACCOUNT_QR,
  officialAccountBackground: env.VITE_OFFICIAL_ACCOUNT_BACKGROUND,

  /** Web pages of the studio that the app shows inside. */
  consumption_h5: whole(env.VITE_CONSUMPTION_H5),
  new_wale: whole(env.VITE_WELFARE_H5),
  zq_h5: whole(env.VITE_VIDEO_AUTH_H5),
  promotion_h5: whole(env.VITE_PROMOTION_H5),
  partner_h5: whole(env.VITE_PARTNER_H5),
  /** Further hosts of the studio's own pages, which banners and links may lead to. */
  ownHosts: listed(env.VITE_OWN_HOSTS),
  /** Where a shared card leads in a WeChat too old for mini programs, unless it names a page. */
  h5Site: whole(env.VITE_H5_SITE) || baseUrl,
}
