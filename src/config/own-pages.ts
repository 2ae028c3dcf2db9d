import { appConfig } from './app'

const { baseUrl, policyHost, consumption_h5, new_wale, zq_h5, promotion_h5, partner_h5, ownHosts } = appConfig
const addresses = [
  baseUrl,
  policyHost,
  consumption_h5,
  new_wale,
  zq_h5,
  promotion_h5,
  partner_h5,
  ...ownHosts,
].filter(Boolean)

/** The studio's own hosts, whose web pages may learn who the member is and ask things of the app. */
export const ownOrigins = [...new Set(addresses.map((address) => new URL(address).origin))]

export const isOwnPage = (url: URL) => ownOrigins.includes(url.origin)
