/*
 * Keeps a book for each partner of the customers they brought and the sales made to them. A
 * referral or a paid order binds a member to a partner, and later sales of that member then go
 * into that partner's book. The bonds and books live in memory for as long as the studio does.
 * Other areas read the books through the returned functions, which open a book on first use.
 */
import type { BoundMembers } from '../../src/api/PartnerApi.ts'
import type { Member } from '../account/data/members.ts'
import { referrals } from '../account/referrals.ts'
import { paged } from '../answers.ts'
import { isOnline } from '../booking/data/halls.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { sales, type Sale } from '../trade/sales.ts'
import type { Book, Customer } from './books.ts'
import { historyOf } from './data/history.ts'
import { partners, type Partner } from './partners.ts'

/**
 * Cuts "YYYY-MM" off the server's time text, so months can be compared and sorted as plain
 * strings.
 */
export const monthOf = (at: number) => serverTime(at).slice(0, 7)

/** What partners earn on: 0 memberships, 1 online small classes, 2 system courses, 3 recorded courses. */
function businessTypeOf({ kind, hallId = 0 }: Sale) {
  // Classes and cards depend on their hall, and one without a hall counts as hall 0. A kind
  // missing from the table below gives undefined, and such a sale earns no commission.
  if (kind === 'class' || kind === 'card') return isOnline(hallId) ? 1 : 0
  return { vip: 0, course: 2, points: 3 }[kind as string]
}

/** The members whom partners have brought, and what those have bought. */
export function customers(studio: Studio) {
  const { get, now, day } = studio
  const people = studio.use(partners)
  // The made-up past ends here, however late a book is first opened, so it cannot overlap the
  // sales made since.
  const began = now()
  const books = new Map<Partner, Book>()
  const bonds = new Map<Member, { partner: Partner; customer: Customer }>()

  /** A demo partner's past is made up when somebody first looks at it. */
  function bookOf(partner: Partner) {
    if (!books.has(partner)) {
      books.set(partner, partner.hasHistory ? historyOf(partner, began) : { customers: [], sales: [] })
    }
    // Books must be fetched through this function, as the map has no entry before the first look.
    return books.get(partner)!
  }

  /** A member stays with the first partner who brought them. */
  function bind(member: Member, partnerId: unknown) {
    const partner = people.byId(partnerId)
    // Skips partners whose status is not 1, partners who would bring themselves, and members
    // already bound.
    if (partner?.status !== 1 || partner.member === member || bonds.has(member)) return
    const customer: Customer = {
      id: member.id,
      // Getters, so that a new nickname or number shows up in the partner's list at once.
      // Spreading this object would freeze both values.
      get name() {
        return member.nickname
      },
      get mobile() {
        return member.mobile
      },
      joinedAt: now(),
    }
    bonds.set(member, { partner, customer })
    bookOf(partner).customers.push(customer)
  }

  studio.use(referrals).onReferred((member, { partner_id }) => bind(member, partner_id))

  studio.use(sales).onSale((purchase) => {
    const { member, cents, at, partnerId } = purchase
    // Who was logged in already names the partner only with the order.
    if (cents > 0) bind(member, partnerId)
    // Looked up after bind, so the very order that names the partner counts for them too. A refund
    // creates no bond but is booked on an existing one.
    const bond = bonds.get(member)
    const businessType = businessTypeOf(purchase)
    if (!bond || businessType === undefined) return
    const book = bookOf(bond.partner)
    // Numbers go on from the made-up sales: partner 7 with 196 sales gets 7196 next. They stay in
    // the partner's own range below 1000 sales.
    const id = bond.partner.id * 1000 + book.sales.length
    book.sales.push({ ...bond, id, source: 'transaction', businessType, cents, at, month: monthOf(at) })
  })

  function counts(partner: Partner) {
    const all = bookOf(partner).customers
    const today = all.filter(({ joinedAt }) => serverTime(joinedAt).startsWith(day(0)))
    return { total: all.length, today: today.length }
  }

  // Sorts a copy and leaves the book as it was. Of two sales at the same moment the one entered
  // later comes first.
  const salesOf = (partner: Partner) => [...bookOf(partner).sales].sort((a, b) => b.at - a.at || b.id - a.id)

  get('crm/partner/member/list', ({ member, query }): BoundMembers => {
    const partner = people.of(member)
    const payments = salesOf(partner).filter(({ cents }) => cents > 0)
    const rows = bookOf(partner)
      .customers.filter(({ mobile }) => mobile.includes(query.mobile ?? ''))
      .reverse()
      .map((customer) => {
        const { id, name, mobile, joinedAt } = customer
        // The payments run from the latest back and hold no refunds, so the first match is the
        // last purchase. It relies on sales and book sharing the same customer object.
        const latest = payments.find((sale) => sale.customer === customer)
        return {
          id,
          name,
          mobile,
          join_at: serverTime(joinedAt),
          consumer_time: latest && serverTime(latest.at),
        }
      })
    // The counts cover all the partner's customers, even when the list is narrowed by a mobile
    // number.
    return { list: paged(rows, query), ...counts(partner) }
  })

  return {
    counts,
    customersOf: (partner: Partner) => bookOf(partner).customers,
    /** The latest first. */
    salesOf,
  }
}
