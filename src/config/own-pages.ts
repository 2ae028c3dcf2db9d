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
]
const origins = new Set(addresses.map((address) => new URL(address).origin))

/** Web pages on the studio's own hosts, which may learn who the member is and ask things of the app. */
export const isOwnPage = (address: string | URL) => origins.has(new URL(address).origin)
