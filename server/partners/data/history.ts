/*
 * Makes up the customers and sales of a demo partner, month by month, up to a given moment. Each
 * month adds a few customers first, then sales to those who have joined by then, then one refund.
 * The random source is created from the partner's id and the month, and its draws are used in the
 * order of the code, so an added or moved draw changes what follows in that month.
 */
import dayjs from 'dayjs'
import { chanceOf, pick } from '../../chance.ts'
import type { Book, Customer, PartnerSale } from '../books.ts'
import type { Partner } from '../partners.ts'
import { madeUpPerson } from './people.ts'

/** The demo looks back more than a year, so that every quarter and a whole year can be seen. */
export const monthsOfHistory = 13
const newCustomersAMonth = 3
/**
 * The refund below stands at 0.8 of the month and takes back the fourth sale from the end. With 13
 * sales that one falls before 10/13, about 0.77. Above 15 sales a refund could precede its
 * payment.
 */
const salesAMonth = 13

/** Prices in cents, by business type. */
const prices = [
  [198000, 368000, 598000],
  [39900, 69900],
  [19900, 29900],
  [3000, 9800],
] as const

/** Whom a demo partner has brought until the given moment, and what they bought. */
export function historyOf(partner: Partner, until: number): Book {
  const customers: Customer[] = []
  const sales: PartnerSale[] = []

  // Runs from 13 down to 0, which makes 14 months with the current one.
  for (let back = monthsOfHistory; back >= 0; back--) {
    const first = dayjs(until).subtract(back, 'month').startOf('month')
    const month = first.format('YYYY-MM')
    const chance = chanceOf(`${partner.id} ${month}`)
    // The current month stops at the given moment, so nothing lies in the future.
    const length = Math.min(first.endOf('month').valueOf(), until) - first.valueOf()
    const moment = (part: number) => first.valueOf() + Math.floor(length * part)

    for (let number = 0; number < newCustomersAMonth; number++) {
      const id = partner.id * 1000 + customers.length
      // The first customer joins at the very start of the month, so there is somebody to pick for
      // each sale, even in the first month.
      customers.push({ id, ...madeUpPerson(chance), joinedAt: moment(number / newCustomersAMonth) })
    }

    for (let number = 0; number < salesAMonth; number++) {
      const at = moment((number + chance()) / salesAMonth)
      const businessType = pick(chance, [0, 1, 1, 2, 2, 3])
      const price = pick(chance, prices[businessType])
      sales.push({
        id: partner.id * 1000 + sales.length,
        partner,
        customer: pick(
          chance,
          customers.filter(({ joinedAt }) => joinedAt <= at),
        ),
        source: partner.role !== 'city' && chance() < 0.3 ? 'drainage' : 'transaction',
        businessType,
        ...(businessType > 1 && chance() < 0.4
          ? { cents: (price * 7) / 10, appleFee: (price * 3) / 10 }
          : { cents: price }),
        at,
        month,
      })
    }

    // Every month somebody changes their mind.
    const regretted = sales.at(-4)!
    // Overrides what differs from the payment; customer, source, business type and month are kept.
    // The refund is entered after later sales, so the book is not in order of time.
    const refund = {
      id: partner.id * 1000 + sales.length,
      cents: -regretted.cents,
      appleFee: 0,
      at: moment(0.8),
    }
    sales.push({ ...regretted, ...refund })
  }

  // Joins after the last sale was made up and so has bought nothing. The 999 keeps clear of the
  // running numbers, which end at 41.
  customers.push({ id: partner.id * 1000 + 999, ...madeUpPerson(chanceOf(partner.name)), joinedAt: until })
  return { customers, sales }
}
