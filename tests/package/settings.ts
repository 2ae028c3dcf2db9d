/** The real server of the packages; the local studio stands in for it. */
export const server = 'https://studio.lumora.example'

const api = `${server}/api/`
const digits = '1a2b3c4d5e6f7081'

/** Beside the packages that an engineer may be working on. */
export const folder = 'packages/test'
/** The WeChat id before the last run. */
export const formerWechat = 'wx0f0f0f0f0f0f0f0f'

/** Settings as a studio gives them that uses all there is. */
export const serverSettings = {
  VITE_BASE_URL: api,
  VITE_OSS_PATH: `${api}oss/`,
  VITE_CDN_PATH: `${api}cdn/`,
  VITE_PUBLISH_BASE_URL: `${api}publish`,
  VITE_CLIENT_ID: '7001',
  VITE_CLIENT_SECRET: 'aB3'.repeat(14).slice(2),
  VITE_WX_APP_ID: `wx${digits}`,
  VITE_APP_ID: `wx${digits}`,
  VITE_MINI_PROGRAM_ORIGINAL_ID: 'gh_1a2b3c4d5e6f',
  VITE_MALL_APP_ID: `wx${digits}`,
  VITE_MALL_ORIGINAL_ID: 'gh_1a2b3c4d5e6f',
  VITE_CORP_ID: `ww${digits}`,
  VITE_CUSTOMER_SERVICE_CHAT_URL: `${server}/service`,
  VITE_ANDROID_PACKAGE_NAME: 'com.lumora.android',
  VITE_IOS_PACKAGE_NAME: 'com.lumora.ios-app',
  VITE_IM_SDK_APP_ID: '1400123456',
  VITE_IM_GROUPS: '@TGS#1,@TGS#2,@TGS#3,@TGS#4,@TGS#5',
  VITE_CUSTOMER_USER_ID: 'C2C42',
  VITE_IM_GROUP_AVATAR: `${api}oss/logo/groups.png`,
  VITE_MAP_URL: api,
  VITE_MAP_KEY: digits.repeat(2),
  VITE_POLICY_HOST: api,
  VITE_ICP_NUMBER: '沪ICP备12345678号-1A',
  VITE_INVOICE_COMPANY: '上海某某瑜伽有限公司',
  VITE_INVOICE_TAX_NUMBER: '91310000MA1A2B3C4D',
  VITE_OFFICIAL_ACCOUNT_QR: 'qrcode/account.png',
  VITE_OFFICIAL_ACCOUNT_BACKGROUND: 'picture/account.jpg',
  VITE_CONSUMPTION_H5: `${api}h5/receive-coupon?from=app`,
  VITE_WELFARE_H5: `${api}h5/new-welfare-h5/index?from=app`,
  VITE_VIDEO_AUTH_H5: `${api}h5/video-auth?from=app`,
  VITE_PROMOTION_H5: `${api}h5/card-promotion`,
  VITE_PARTNER_H5: `${api}h5/app-partner/service/index`,
  VITE_H5_SITE: `${api}h5/`,
  PACKAGE_LINK_HOST: 'app.studio.example',
}
