/*
 * Prices a purchase of a card, a package or a welfare card and turns it into an order. Both routes
 * go through quote, so the price shown and the price charged follow the same rules: goodsOf finds
 * the cards and their price, then a coupon or welfare share and an instalment plan change what is
 * owed. Only create goes on to place the order, and deliver hands over the cards or signs the
 * contract once it is paid.
 */
import type { CardPurchaseRequest } from '../../../src/api/CourseCardApi.ts'
import { channels, type CreatedOrder, type PriceCalculation } from '../../../src/api/records/orders.ts'
import { refuse } from '../../answers.ts'
import { isOnline } from '../../booking/data/halls.ts'
import { visits } from '../../booking/visits.ts'
import type { Call, Studio } from '../../core.ts'
import { yuan } from '../../formats.ts'
import { cardOrders, purchasePath } from './card-orders.ts'
import { cardOffer, installmentItems, partOf, webOffer } from './card-shop.ts'
import { coupons } from '../coupons.ts'
import { courseCards } from './course-cards.ts'
import { temporaryDiscounts, type CardOffer } from '../data/card-offers.ts'
import type { SoldCard } from '../data/cards.ts'
import { instalments } from './instalments.ts'
import { welfareShares } from '../welfare-shares.ts'

type Asked = Call<CardPurchaseRequest>

interface Goods {
  name: string
  cents: number
  cards: [SoldCard, ...SoldCard[]]
  /** Of a card from the shop. */
  offer?: CardOffer
}

/** Buying a card, a package or a welfare card: what it costs, and the order. */
export function cardPurchases(studio: Studio) {
  const { place } = studio.use(cardOrders)
  const { hold } = studio.use(courseCards)
  const { sign } = studio.use(instalments)
  const { isNew } = studio.use(visits)
  const wallet = studio.use(coupons)
  const shareOf = studio.use(welfareShares)

  function goodsOf({ member, body }: Asked): Goods {
    if (body.welfare_card && !body.card_token)
      refuse(400, 'NO_CARD_TOKEN', '福利卡凭证已失效，请重新进入页面')
    if (body.pack_promotion_id || body.welfare_card) {
      // A package id decides when a welfare card is asked for too. Web offers are priced in yuan,
      // hence the factor of 100 below.
      const { name, price, cards, isForNew } = body.pack_promotion_id
        ? webOffer('package', body.pack_promotion_id)
        : webOffer('welfare', body.course_card_id)
      if (isForNew && !isNew(member, cards[0].hall)) refuse(400, 'NOT_NEW', '该套餐仅限新会员购买')
      return { name, cents: price * 100, cards }
    }
    const offer = cardOffer(body.course_card_spec_id)
    const { terms, classes, days, applePrice } = offer
    // Apple's price counts only when the request names that channel and the offer has such a
    // price.
    const price = (body.payment?.channel === channels.apple && applePrice) || offer.price
    const share = body.temporary_discounts_id
      ? (temporaryDiscounts[body.temporary_discounts_id] ?? refuse(400, 'NO_DISCOUNT', '该优惠已过期'))
      : 1
    // Days count from today and include it: 30 days run from 0 to 29.
    const card: SoldCard = { ...terms, bought: classes, left: classes ?? 0, days: [0, days - 1] }
    return { name: terms.name, cents: Math.round(price * share), cards: [card], offer }
  }

  function planOf(
    { offer }: Goods,
    { installment_term_count: count, temporary_discounts_id }: Asked['body'],
  ) {
    if (!count) return undefined
    const plan = offer?.plans?.find(({ periods }) => periods === Number(count))
    // A temporary discount and instalments exclude each other. Packages and welfare cards carry no
    // offer, so a plan is refused for them too.
    if (!offer || !plan || temporary_discounts_id) refuse(400, 'NO_INSTALMENTS', '该课程卡不支持此分期方案')
    return { ...plan, offer }
  }

  function quote(asked: Asked) {
    const { member, body } = asked
    const goods = goodsOf(asked)
    const { cents } = goods
    const { org, hall } = goods.cards[0]
    const welfare = shareOf(member, { org, hall }, cents, body)
    const coupon =
      body.privileges &&
      wallet.payWith(member, body.privileges.coupon?.id, {
        use: isOnline(hall) ? [3, 8] : 3,
        orgId: org,
        hallId: hall,
        price: cents,
        single: cents,
        channel: welfare.cents ? channels.welfareCard : channels.wechat,
      })
    const plan = planOf(goods, body)
    // A coupon's reduction replaces the welfare one, even when it is 0; the two are not added up.
    const off = coupon?.off ?? welfare.cents
    // What is taken off is spread over the periods, like the price.
    const firstPart = (sum: number) => partOf(sum, plan?.periods ?? 1, 0)
    const offNow = firstPart(off)
    // For 10000 cents over 3 periods, with 1000 off and a deposit of 5000, this is 3334 - 334 +
    // 5000 = 8000. Without a plan it is the whole price less what is off.
    const owed = firstPart(cents) - offNow + (plan?.deposit ?? 0)
    return { goods, hall, welfare, coupon, plan, off, offNow, owed }
  }

  studio.post<CardPurchaseRequest>(`${purchasePath}/price-calculate`, (asked): PriceCalculation => {
    const { goods, welfare, plan, off, offNow, owed } = quote(asked)
    return {
      price: yuan(goods.cents),
      actual_price: yuan(owed),
      privilege_total: yuan(offNow),
      all_privilege_total: yuan(off),
      privileges: welfare.privileges,
      installment_items: plan && installmentItems(plan.offer, plan.periods),
      performance_price: plan && yuan(plan.deposit),
    }
  })

  studio.post<CardPurchaseRequest>(`${purchasePath}/create`, (asked): CreatedOrder => {
    const { member, body } = asked
    const { goods, hall, welfare, coupon, plan, off, owed } = quote(asked)
    // Stands before place, so that a code refused here leaves no order behind.
    welfare.checkCode(body.verify_code)
    // The deposit is part of cents and is also named apart, as cardOrders leaves it out of the
    // sales: 8000 owed with a deposit of 5000 counts as 3000.
    const order = place({
      member,
      buys: plan ? 'contract' : 'card',
      name: goods.name,
      hallId: hall,
      cents: owed,
      deposit: plan?.deposit,
      // Privileges are taken here and not at ordering, so an order that stays unpaid takes none.
      deliver() {
        welfare.take()
        coupon?.means.take('booked')
        if (plan) sign(member, { ...plan, off, isOffByWelfare: welfare.cents > 0 })
        else goods.cards.forEach((card) => hold(member, card))
      },
    })
    // What is paid with Apple needs nothing of WeChat's.
    const out_trade_no = body.payment?.channel === 60 && order.trade_info?.out_trade_no
    const trade_info = out_trade_no ? { out_trade_no } : order.trade_info
    return { ...order, trade_info, price: yuan(goods.cents), actual_price: yuan(owed) }
  })
}
