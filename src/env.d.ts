/** The settings that come with the build. `.env` tells what each is. */
interface ImportMetaEnv {
  readonly VITE_BASE_URL: string
  readonly VITE_OSS_PATH: string
  readonly VITE_CDN_PATH: string
  readonly VITE_PUBLISH_BASE_URL: string
  readonly VITE_ENV: string
  readonly VITE_CLIENT_ID: string
  readonly VITE_CLIENT_SECRET: string
  readonly VITE_MINI_CLIENT_ID: string
  readonly VITE_MINI_CLIENT_SECRET: string
  readonly VITE_WX_APP_ID: string
  readonly VITE_APP_ID: string
  readonly VITE_MINI_PROGRAM_ORIGINAL_ID: string
  readonly VITE_MALL_APP_ID: string
  readonly VITE_MALL_ORIGINAL_ID: string
  readonly VITE_CORP_ID: string
  readonly VITE_CUSTOMER_SERVICE_CHAT_URL: string
  readonly VITE_ANDROID_PACKAGE_NAME: string
  readonly VITE_IOS_PACKAGE_NAME: string
  readonly VITE_IM_SDK_APP_ID: string
  readonly VITE_IM_USER_SIG_PATH: string
  readonly VITE_IM_GROUPS: string
  readonly VITE_CUSTOMER_USER_ID: string
  readonly VITE_IM_GROUP_AVATAR: string
  readonly VITE_MAP_URL: string
  readonly VITE_MAP_KEY: string
  readonly VITE_POLICY_HOST: string
  readonly VITE_ICP_NUMBER: string
  readonly VITE_ICP_LOOKUP_URL: string
  readonly VITE_INVOICE_COMPANY: string
  readonly VITE_INVOICE_TAX_NUMBER: string
  readonly VITE_SLOGAN: string
  readonly VITE_OFFICIAL_ACCOUNT_QR: string
  readonly VITE_OFFICIAL_ACCOUNT_BACKGROUND: string
  readonly VITE_CONSUMPTION_H5: string
  readonly VITE_OWN_HOSTS: string
  readonly VITE_WELFARE_H5: string
  readonly VITE_VIDEO_AUTH_H5: string
  readonly VITE_PROMOTION_H5: string
  readonly VITE_PARTNER_H5: string
  readonly VITE_H5_SITE: string
}

/** For each area of the pages, the table of its files: see scripts/page-tables.ts. */
declare module 'virtual:pages' {
  const areas: Record<string, () => Promise<{ default: import('@/shell/navigation/page-loading').PageFiles }>>
  export default areas
}
