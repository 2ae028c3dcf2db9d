import dayjs from 'dayjs'
import type { CommissionType } from '../../src/api/records/partner-sales.ts'
import type { Studio } from '../core.ts'
import type { PartnerSale } from './books.ts'
import { customers, monthOf } from './customers.ts'
import { partners, type Partner } from './partners.ts'

/** What one sale adds to a partner's commission or, for a refund, takes back. */
export interface Share {
  type: CommissionType
  sale: PartnerSale
  cents: number
}

/** Per cent of a sale. */
const rates = { transaction: 10, drainage: 5, teacher: 3, city: 2, quarter: 1, year: 0.5 }

/** The bonuses, and how many months each looks back over. It is paid with the last of them. */
const bonusMonths = { quarter: 3, year: 12 }

const share = (type: keyof typeof rates, sale: PartnerSale): Share => ({
  type: sale.cents < 0 ? 'deduct' : type,
  sale,
  cents: Math.round((sale.cents * rates[type]) / 100),
})

/** A month is settled as soon as it is over. */
export const settlementTimeOf = (month: string) => dayjs(month).add(1, 'month').valueOf()

/** The studio's rules of commission. Every figure and every list of a partner is made of these shares. */
export function commission(studio: Studio) {
  const { teamOf } = studio.use(partners)
  const { salesOf } = studio.use(customers)

  /** The partner's own sales and those of the team. */
  const salesBelow = (partner: Partner) => [partner, ...teamOf(partner)].flatMap(salesOf)

  function monthlyShares(partner: Partner, month: string): Share[] {
    const ofTeam = partner.role === 'city' ? 'city' : 'teacher'
    return salesBelow(partner)
      .filter((sale) => sale.month === month)
      .map((sale) => share(sale.partner === partner ? sale.source : ofTeam, sale))
  }

  /** On what was sold in the bonus's period, up to the end of the month. */
  function bonusShares(partner: Partner, month: string, type: keyof typeof bonusMonths): Share[] {
    const last = dayjs(month)
    const first = monthOf(last.subtract(last.month() % bonusMonths[type], 'month').valueOf())
    return salesBelow(partner)
      .filter((sale) => sale.cents > 0 && sale.month >= first && sale.month <= month)
      .map((sale) => share(type, sale))
  }

  return {
    bonusShares,
    isSettled: (month: string) => studio.now() >= settlementTimeOf(month),
    sharesOf(partner: Partner, month: string): Share[] {
      const bonuses = (['quarter', 'year'] as const).filter(
        (type) => partner.role !== 'city' && Number(month.slice(5)) % bonusMonths[type] === 0,
      )
      return [
        ...monthlyShares(partner, month),
        ...bonuses.flatMap((type) => bonusShares(partner, month, type)),
      ]
    },
  }
}
