/*
 * Answers what a partner has sold and earned, as monthly figures and as single records. Sales and
 * customers come from `customers`, commission shares from `commission`; nothing is stored here, so
 * the figures are worked out anew for each request. The list first finds the months in which
 * something happened and then builds the figures of each, while the detail route filters and pages
 * the partner's own sales.
 */
import type { ConsumptionRecord, MonthlyPerformance } from '../../src/api/records/partner-sales.ts'
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime, sumOf, yuan } from '../formats.ts'
import { commission, type Share } from './commission.ts'
import type { PartnerSale } from './books.ts'
import { customers, monthOf } from './customers.ts'
import { partners, type Partner } from './partners.ts'

/**
 * `drainage` and `transaction` serve both as types of commission and as sources of a sale. The
 * compounds are the types that are split by source, so a new type belongs in one of the two lists
 * to get its figures.
 */
const sources = ['drainage', 'transaction'] as const
const compounds = ['teacher', 'city', 'quarter', 'year', 'deduct'] as const

/**
 * `cents` is the amount after the fee, which is added back for the order: 7000 with a fee of 3000
 * gives a total of 70 yuan and an order of 100. Without a fee both are equal and `service_fee` is
 * null.
 */
export const consumptionRecord = ({
  id,
  businessType,
  cents,
  appleFee,
  customer,
  at,
}: PartnerSale): ConsumptionRecord => ({
  id,
  business_type: businessType,
  total_fee: yuan(cents),
  order_fee: yuan(cents + (appleFee ?? 0)),
  service_fee: appleFee ? yuan(appleFee) : null,
  name: customer.name,
  complete_at: serverTime(at),
})

/** The sum of each type, and of those that have two sources the sum of either. */
function commissionFigures(shares: Share[]) {
  const figures: Record<string, string> = {}
  for (const type of [...sources, ...compounds]) {
    figures[`${type}_commission`] = yuan(sumOf(shares.filter((share) => share.type === type)))
  }
  // Yields keys such as `teacher_drainage_commission`. The two parts split the figure
  // `teacher_commission` from above and aren't added to it.
  for (const type of compounds) {
    for (const source of sources) {
      const part = shares.filter((share) => share.type === type && share.sale.source === source)
      figures[`${type}_${source}_commission`] = yuan(sumOf(part))
    }
  }
  return figures
}

/** What a partner has sold, month by month. */
export function performance(studio: Studio) {
  const { get, now } = studio
  const people = studio.use(partners)
  const { salesOf, customersOf } = studio.use(customers)
  const { sharesOf, isSettled } = studio.use(commission)

  // Sales count for the partner's own customers, while the shares can also stem from the team.
  // Refunds lower the sales, but a customer counts as paying with any sale above zero, and once
  // however often they bought.
  function performanceOf(partner: Partner, month: string): MonthlyPerformance {
    const sales = salesOf(partner).filter((sale) => sale.month === month)
    const shares = sharesOf(partner, month)
    return {
      date: `${month}-01`,
      status: isSettled(month) ? 1 : 0,
      order_sales: yuan(sumOf(sales)),
      order_drainage_sales: yuan(sumOf(sales.filter(({ source }) => source === 'drainage'))),
      order_transaction_sales: yuan(sumOf(sales.filter(({ source }) => source === 'transaction'))),
      member_count: customersOf(partner).filter(({ joinedAt }) => monthOf(joinedAt) === month).length,
      pay_member_count: new Set(sales.filter(({ cents }) => cents > 0).map(({ customer }) => customer)).size,
      estimated_commission: yuan(sumOf(shares)),
      ...commissionFigures(shares),
    }
  }

  /** The month that is asked for and those before it, as far as anything happened in them. */
  get(
    'crm/partner/performance/list',
    ({ member, query: { month = monthOf(now()) } }): MonthlyPerformance[] => {
      const partner = people.of(member)
      // The team's sales are included because a month without own sales can still bring
      // commission.
      const months = new Set([
        ...[partner, ...people.teamOf(partner)].flatMap(salesOf).map((sale) => sale.month),
        ...customersOf(partner).map(({ joinedAt }) => monthOf(joinedAt)),
      ])
      // Months are text like 2030-09, so comparing and sorting them as text follows time.
      const latestFirst = [...months]
        .filter((one) => one <= month)
        .sort()
        .reverse()
      return latestFirst.map((one) => performanceOf(partner, one))
    },
  )

  get('crm/partner/performance/detail', ({ member, query }) => {
    // `type` is compared with the sign of the amount: 1 keeps purchases, -1 refunds, and without
    // it both stay.
    const { month, phone = '', type, flag } = query
    const sales = salesOf(people.of(member)).filter(
      (sale) =>
        sale.month === month &&
        sale.customer.mobile.includes(phone) &&
        (!type || Math.sign(sale.cents) === Number(type)),
    )
    const page = paged(sales.map(consumptionRecord), query)
    if (flag !== '2') return page

    // Grouping comes after paging, so a day can be spread over two pages. The first ten characters
    // of the time are the date.
    const byDay: Record<string, ConsumptionRecord[]> = {}
    for (const record of page.data) (byDay[record.complete_at!.slice(0, 10)] ??= []).push(record)
    return { ...page, data: byDay }
  })
}
