import type { Partner } from '@/api/PartnerApi'
import { storage } from '@/shell'

/** The status of a partner who keeps the area but may no longer promote. */
export const restricted = -2

export function roleLabel({ type, allow_child }: Partner): string {
  if (type === 1 && allow_child === 1) return '导师'
  return type === 1 && allow_child === 0 ? '顾问' : '城市合伙人'
}

/** Also the folder of the role's team pages. */
export const roleGroup = ({ type }: Partner) => (type === 0 ? 'sales' : 'advisory')

/** The partner home notes the role for all pages behind it. */
export function rememberRole(partner: Partner) {
  storage.set('partner_allow_child', partner.allow_child === 1 ? 'teacher' : 'child')
  storage.set('partner_type', roleGroup(partner))
  storage.set('partner_status', partner.status)
}

/** Before the home was ever shown, a partner has no role. */
export function readRole() {
  const group = storage.get('partner_type')
  const leadsTeam = storage.get('partner_allow_child') === 'teacher'
  const mayPromote = storage.get('partner_status') !== restricted
  return {
    isCityPartner: group === 'sales',
    isCounsellor: group === 'advisory',
    isMentor: group === 'advisory' && leadsTeam,
    mayPromote,
    mayRecruit: leadsTeam && mayPromote,
  }
}

export type PartnerRole = ReturnType<typeof readRole>
