import { appConfig } from './app'

const addresses = [
  appConfig.baseUrl,
  appConfig.policyHost,
  appConfig.consumption_h5,
  appConfig.new_wale,
  appConfig.zq_h5,
  appConfig.promotion_h5,
  appConfig.partner_h5,
  appConfig.h5Site,
  ...appConfig.ownHosts,
].filter(Boolean)

/** The studio's own hosts, whose web pages may learn who the member is and ask things of the app. */
export const ownOrigins = [...new Set(addresses.map((address) => new URL(address).origin))]

export const isOwnPage = (url: URL) => ownOrigins.includes(url.origin)
