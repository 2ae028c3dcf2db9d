/*
 * Answers the app's requests for what a partner's commission of one month is made of. The
 * commission routes find the partner of the member who asks, take that partner's shares from
 * commission.ts and narrow them by type, seller or brokerage number. The helpers then turn the
 * shares into rows by sale, by counsellor or by brokerage number, or into one summary. Nothing is
 * stored here: shares are worked out anew on each request, and amounts stay in cents until yuan
 * formats them.
 */
import type { CounselorOption } from '../../src/api/PartnerApi.ts'
import type {
  CommissionRecord,
  CommissionType,
  ConsumptionRecord,
  QuarterCommissionSummary,
} from '../../src/api/records/partner-sales.ts'
import type { Studio } from '../core.ts'
import { serverTime, sumOf, yuan } from '../formats.ts'
import { commission, settlementTimeOf, type Share } from './commission.ts'
import { partners, type Partner } from './partners.ts'
import { consumptionRecord } from './performance.ts'

/** By the `commission_type` that the app asks with. */
const types: Record<string, CommissionType> = {
  '0': 'transaction',
  '1': 'teacher',
  '2': 'city',
  '3': 'quarter',
  '4': 'year',
  '5': 'drainage',
  '-1': 'deduct',
}

/** In which of their roles the partner had earned what a refund takes back. */
function brokerageOf(partner: Partner, { sale }: Share): number {
  // Adds 1 for a sale of the team to a base of 0 for a city partner, 2 for a sale whose source is
  // transaction and 4 for another source. A mentor whose team member's drainage sale was refunded
  // gets 4 + 1 = 5. The share's own type cannot tell this, because a refund's type is deduct
  // whatever the sale was.
  const ofTeam = sale.partner === partner ? 0 : 1
  if (partner.role === 'city') return ofTeam
  return (sale.source === 'transaction' ? 2 : 4) + ofTeam
}

/**
 * The groups come in the order in which their keys first turn up, and the shares keep their order
 * within each group. Partners as keys are compared by identity, not by id.
 */
function groupBy<Key>(shares: Share[], keyOf: (share: Share) => Key): [Key, Share[]][] {
  const groups = new Map<Key, Share[]>()
  for (const share of shares) groups.set(keyOf(share), [...(groups.get(keyOf(share)) ?? []), share])
  return [...groups]
}

/**
 * Adds up the sales themselves, not the commission on them: two sales of 198000 and 39900 cents
 * give 237900, though a share of 10% is only 23790.
 */
const turnoverOf = (shares: Share[]) => yuan(sumOf(shares.map(({ sale }) => sale)))
/**
 * A missing or empty id lets every share through. The id comes from the query as text, hence the
 * Number.
 */
const soldBy = (id: string | undefined, shares: Share[]) =>
  shares.filter(({ sale }) => !id || sale.partner.id === Number(id))

/** What a month's commission is made of. */
export function commissionLogs(studio: Studio) {
  const { get } = studio
  const people = studio.use(partners)
  const { sharesOf, bonusShares, isSettled } = studio.use(commission)

  // Asks the clock on each call, so the same month turns from status 0 to 1 once the next month
  // begins.
  const standing = (month: string) =>
    isSettled(month)
      ? { status: 1, settlement_at: serverTime(settlementTimeOf(month)) }
      : { status: 0, settlement_at: null }

  // Sorts a copy, since sort works in place and would reorder the caller's shares. The total is
  // the customer's payment, the settlement fee the partner's part of it.
  const bySale = (shares: Share[], month: string) =>
    [...shares]
      .sort((a, b) => b.sale.at - a.sale.at)
      .map(({ sale, cents }): CommissionRecord => ({
        ...standing(month),
        member_id: sale.customer.id,
        name: sale.customer.name,
        business_type: sale.businessType,
        total_fee: yuan(sale.cents),
        settlement_fee: yuan(cents),
        order_at: serverTime(sale.at),
      }))

  const byCounsellor = (shares: Share[], month: string) =>
    groupBy(shares, ({ sale }) => sale.partner).map(([{ name }, theirs]): CommissionRecord => ({
      ...standing(month),
      complete_at: standing(month).settlement_at,
      partner_name: name,
      order_count: theirs.length,
      total_fee: turnoverOf(theirs),
      settlement_fee: yuan(sumOf(theirs)),
    }))

  // Refunds are below 0 in both the sale and the share, so both totals come out negative.
  const byBrokerage = (shares: Share[], month: string, partner: Partner) =>
    groupBy(shares, (share) => brokerageOf(partner, share)).map(
      ([brokerage_type, refunds]): CommissionRecord => ({
        ...standing(month),
        brokerage_type,
        count: refunds.length,
        actual_total: turnoverOf(refunds),
        settlement_total: yuan(sumOf(refunds)),
      }),
    )

  // Splits the shares by who made the sale: the partner asking or somebody in the team.
  function summary(shares: Share[], month: string, partner: Partner): QuarterCommissionSummary {
    const own = shares.filter(({ sale }) => sale.partner === partner)
    const team = shares.filter(({ sale }) => sale.partner !== partner)
    return {
      ...standing(month),
      counselor_total_fee: turnoverOf(own),
      counselor_settlement_fee: yuan(sumOf(own)),
      teacher_total_fee: turnoverOf(team),
      teacher_settlement_fee: yuan(sumOf(team)),
    }
  }

  get('crm/partner/partner/counselor-options', ({ member }): { data: CounselorOption[] } => ({
    data: people.teamOf(people.of(member)).map(({ id, name }) => ({ id, name })),
  }))

  get(
    'crm/partner/performance/commission-detail',
    ({ member, query }): CommissionRecord[] | QuarterCommissionSummary => {
      const { month = '', commission_type = '0', counselor_id, counselor_type } = query
      const partner = people.of(member)
      // The app asks alike for a quarter and for the year, so only the month tells which is meant.
      if (counselor_type === '0') {
        // A month ending in -12 gives the year's bonus from January on, one ending in -09 the
        // quarter's from July to September.
        const bonus = bonusShares(partner, month, month.endsWith('-12') ? 'year' : 'quarter')
        // Without a counsellor's id this lists the partner's own sales, not those of the whole
        // team.
        return bySale(soldBy(counselor_id ?? String(partner.id), bonus), month)
      }

      // An unknown commission_type gives undefined, which no share has as its type, so the answer
      // is then empty.
      const type = types[commission_type]
      const shares = soldBy(counselor_id, sharesOf(partner, month)).filter((share) => share.type === type)
      // Has to come before the choice by type: this request expects one summary object, not a
      // list.
      if (counselor_type === '1') return summary(shares, month, partner)
      if (type === 'deduct') return byBrokerage(shares, month, partner)
      return type === 'teacher' ? byCounsellor(shares, month) : bySale(shares, month)
    },
  )

  get('crm/partner/performance/commission-sale-detail', ({ member, query }): CommissionRecord[] => {
    const { month = '', settlement_quarter, counselor_id } = query
    const partner = people.of(member)
    const shares = bonusShares(partner, month, settlement_quarter === '2' ? 'year' : 'quarter')
    // The partner's own sales are left out before grouping, so no row bears the partner's own
    // name.
    const ofTeam = shares.filter(({ sale }) => sale.partner !== partner)
    return byCounsellor(soldBy(counselor_id, ofTeam), month)
  })

  get('crm/partner/performance/commission-deduct-detail', ({ member, query }): ConsumptionRecord[] => {
    const partner = people.of(member)
    // Uses the same brokerageOf as the grouped rows, so a row's number leads back to exactly its
    // refunds. Without a number the comparison is with NaN and nothing matches.
    return sharesOf(partner, query.month ?? '')
      .filter(
        (share) => share.type === 'deduct' && brokerageOf(partner, share) === Number(query.brokerage_type),
      )
      .map(({ sale }) => consumptionRecord(sale))
  })
}
