import type { CommissionType, CompoundCommission } from '@/api/records/partner-sales'
import type { PartnerRole } from '../roles'

/** Months are "YYYY-MM". */
export const endsQuarter = (month: string) => /-(03|06|09|12)$/.test(month)
export const endsYear = (month: string) => month.endsWith('-12')

type Role = Pick<PartnerRole, 'isCityPartner' | 'isCounsellor' | 'isMentor'>

export interface CommissionKind {
  type: CommissionType
  text: string
  /** Sent as `commission_type`. */
  value: number
  isShow(role: Role, month: string): boolean
}

const saleList: CommissionKind[] = [
  { type: 'transaction', text: '成交佣金', value: 0, isShow: () => true },
  { type: 'drainage', text: '引流佣金', value: 5, isShow: (role) => role.isCounsellor },
  { type: 'teacher', text: '导师佣金', value: 1, isShow: (role) => role.isMentor },
  { type: 'city', text: '城市所属合伙人佣金', value: 2, isShow: (role) => role.isCityPartner },
  {
    type: 'quarter',
    text: '季度佣金',
    value: 3,
    isShow: (role, month) => role.isCounsellor && endsQuarter(month),
  },
  { type: 'year', text: '年度佣金', value: 4, isShow: (role, month) => role.isCounsellor && endsYear(month) },
  { type: 'deduct', text: '佣金扣除', value: -1, isShow: () => true },
]

/** The kinds that a role can earn in a month, as the commission detail lists them. */
export const offeredKinds = (role: Role, month: string) => saleList.filter((kind) => kind.isShow(role, month))

/** The performance page puts what comes first in a sale first. */
export function commissionBoxes(role: Role, month: string) {
  const kinds = offeredKinds(role, month)
  return [
    ...kinds.filter(({ type }) => type === 'drainage'),
    ...kinds.filter(({ type }) => type !== 'drainage'),
  ]
}

export const isCompound = (type: CommissionType): type is CompoundCommission =>
  type !== 'drainage' && type !== 'transaction'

/** A mentor sees a quarter or a year as one summary, where others see its sales. */
export const isSummary = (role: Role, { type }: CommissionKind) =>
  role.isMentor && (type === 'quarter' || type === 'year')
