import type { Id } from '@/api/types'
import { appConfig } from '@/config/app'

type Pairs = Record<string, Id | null | undefined>

/** Only what would break the link. Other letters stay as they are, which keeps a code small enough to scan. */
const escape = (value: Id) => String(value).replace(/[%&=?#+\s]/g, encodeURIComponent)

/** "?partner_id=5&partner_name=小满", without what has no value. */
export function linkQuery(pairs: Pairs): string {
  const written = Object.entries(pairs).flatMap(([key, value]) =>
    value == null || value === '' ? [] : `${key}=${escape(value)}`,
  )
  return `?${written.join('&')}`
}

/** Without a partner, as when the session has ended, there is none: it would bind nobody. */
const partnerLink = (path: string, partner_id: Id | undefined, more: Pairs) =>
  partner_id ? `${appConfig.baseUrl}${path}${linkQuery({ partner_id, ...more })}` : ''

/** Binds whoever follows it to the partner. Home reads it: `handlePartnerLink`. */
export const partnerShareLink = (partner_id: Id | undefined, promoted: Pairs = {}) =>
  partnerLink('partnerShare', partner_id, promoted)

/** Invites to the partner's team of counsellors. */
export const invitationLink = (partner_id: Id | undefined, partner_name?: string) =>
  partnerLink('applyShare', partner_id, { partner_name })
