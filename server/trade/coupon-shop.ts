/*
 * Lists the coupons on sale and sells them to members. Each studio works on its own copies of the
 * offers, whose stock falls as coupons are sold. A purchase is checked for stock, amount and price
 * before anything is charged; the function handed to charge then lowers the stock, gives the
 * coupons and records the sale.
 */
import type { CouponOffer, CouponPurchaseRequest } from '../../src/api/HallCourseApi.ts'
import { refuse } from '../answers.ts'
import { hallOf, organizations } from '../booking/data/halls.ts'
import type { Studio } from '../core.ts'
import { yuan } from '../formats.ts'
import { coupons } from './coupons.ts'
import { couponsOnSale } from './data/coupons.ts'
import { payments } from './payments.ts'
import { sales } from './sales.ts'

/** Coupons that members buy for less than they are worth. */
export function couponShop(studio: Studio) {
  const { give } = studio.use(coupons)
  const { charge } = studio.use(payments)
  const { sold } = studio.use(sales)
  // Ids follow the order of the list, from 1. The copies keep the falling stock out of the shared
  // data.
  const offers = couponsOnSale.map((offer, index) => ({ ...offer, id: index + 1 }))
  const base = 'org-member/coupon/member/coupon'

  studio.post(`${base}/purchase-list`, () =>
    offers.map(({ id, terms, cents, stock, limit }): CouponOffer => ({
      id,
      name: terms.name,
      discount: yuan(terms.discount * 100),
      price: yuan(cents),
      organization_id: terms.org,
      organization_name: organizations[terms.org]!,
      available_hall_id: terms.halls ?? [],
      hall: (terms.halls ?? []).map((hall) => hallOf(hall)!.name),
      effective_days: terms.days,
      use_limit: JSON.stringify(terms.uses),
      purchase_limit: limit,
      amount: stock,
      is_end: stock > 0 ? 0 : 1,
    })),
  )

  studio.post<CouponPurchaseRequest>(`${base}/purchase`, ({ member, body }) => {
    const offer =
      offers.find(({ id, stock }) => id === Number(body.coupon_id) && stock > 0) ??
      refuse(400, 'COUPON_SOLD_OUT', '该优惠券已售罄')
    const count = Number(body.amount)
    // A cap for one order, not for a member: a stock of 200 with a limit of 5 allows 5, a stock of
    // 3 without a limit allows 3.
    const most = Math.min(offer.stock, offer.limit ?? Infinity)
    if (!Number.isInteger(count) || count < 1 || count > most)
      refuse(400, 'INVALID_AMOUNT', `每次最多购买${most}张`)
    const cents = offer.cents * count
    // Three coupons at 990 cents must arrive as 29.7 yuan.
    if (Number(body.actual_total) !== cents / 100) refuse(400, 'PRICE_CHANGED', '价格有变动，请重新进入页面')

    // Takes yuan, while the sale is recorded in cents.
    const trade = charge(cents / 100, () => {
      offer.stock -= count
      // One call for each coupon, since each has its own id and is used up separately.
      for (let given = 0; given < count; given++) give(member, offer.terms)
      sold({ member, kind: 'coupon', name: offer.terms.name, cents })
    })
    return { status: trade ? 0 : 10, app_order_data: trade?.app_order_data }
  })
}
