import type { CounselorApplication } from '@/api/PartnerApi'
import type { Query } from '@/shell'
import { parseScannedLink } from '@/utils/codes'

export const applicationStatus = { approved: 1, underReview: 0, rejected: -1 } as const

export const lastReview = ({ audit_records }: CounselorApplication) => audit_records?.at(-1)

/** Reviewers' texts end their lines in three ways. */
export const withLineBreaks = (reason: string | null | undefined) => (reason ?? '').replace(/[\r↵]/g, '\n')

/** Who invites: named by a scanned link, or by the page's own address, which counts first. */
export function inviterOf(query: Query): { partner_id?: string; partner_name?: string } {
  const link = parseScannedLink(query.q)
  return {
    partner_id: query.partner_id || link.partner_id,
    partner_name: query.partner_name || link.partner_name,
  }
}

/** Where an invitation leads a member, by how their application stands. */
export function invitationTarget(
  { id, status }: CounselorApplication,
  partner_id?: string,
): [route: string, query?: Partial<Query>] {
  if (!id) return ['/pages/partner/advisory/create', { partner_id }]
  if (status === applicationStatus.underReview) return ['/pages/partner/advisory/detail']
  return ['/pages/partner/advisory/result', { partner_id }]
}
