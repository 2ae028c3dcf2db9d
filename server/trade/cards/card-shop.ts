/*
 * Tells what is on sale, without selling it: single cards from cardOffers, packages from
 * webOffers, and the agreement that goes with them. The lookups and the split into periods are
 * shared with the purchase code, so an order is priced by the same offers and the same parts that
 * the routes show. Card offers are priced in cents and web offers in yuan, which is why only the
 * latter are multiplied by 100 before yuan writes them.
 */
import type { CardOnSale, CardPackage, CardSpec } from '../../../src/api/CourseCardApi.ts'
import type { InstallmentPlan } from '../../../src/api/records/course-cards.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { yuan } from '../../formats.ts'
import { describeRules } from './card-rules.ts'
import { cardOffers, cardProtocol, temporaryDiscounts, type CardOffer } from '../data/card-offers.ts'
import { webOffers, type WebOffer } from '../data/web-offers.ts'
import { payments } from '../payments.ts'

const notOnSale = () => refuse(400, 'CARD_NOT_ON_SALE', '该课程卡已下架')

/**
 * Ids may arrive as text, so "12" has to match 12. A missing id becomes NaN, which equals nothing,
 * and is refused.
 */
export const cardOffer = (id: unknown) => cardOffers.find((offer) => offer.id === Number(id)) ?? notOnSale()

export const webOffer = (kind: WebOffer['kind'], id: unknown) =>
  webOffers.find((offer) => offer.kind === kind && offer.id === Number(id)) ?? notOnSale()

/** One of so many equal parts of a sum; the parts add up to it. */
export const partOf = (sum: number, parts: number, index: number) =>
  Math.ceil((sum * (index + 1)) / parts) - Math.ceil((sum * index) / parts)

/** What each period of an instalment plan adds to the card, and costs in cents. */
export const periodsOf = ({ classes, days, price }: CardOffer, count: number) =>
  Array.from({ length: count }, (_, index) => ({
    period: index + 1,
    number: classes && partOf(classes, count, index),
    days: partOf(days, count, index),
    cents: partOf(price, count, index),
  }))

/**
 * A price of 10000 cents over three periods gives 3334, 3333 and 3333, so periods can differ by a
 * cent. A card that doesn't count classes gets no number.
 */
export const installmentItems = (offer: CardOffer, count: number) =>
  periodsOf(offer, count).map(({ cents, ...period }) => ({ ...period, amount: yuan(cents) }))

/**
 * The id joins card and periods: card 12 in 3 periods is 1203, which stays unique while a plan has
 * fewer than 100 periods. The deposit is told apart and isn't in the items.
 */
const plansOf = (offer: CardOffer): InstallmentPlan[] =>
  (offer.plans ?? []).map(({ periods, deposit }) => ({
    id: offer.id * 100 + periods,
    term_count: periods,
    items: installmentItems(offer, periods),
    performance_price: yuan(deposit),
    course_card_spec_id: offer.id,
  }))

/** The cards and packages on sale, as everybody may read of them. */
export function cardShop({ get, post, use, day }: Studio) {
  const { appleProduct } = use(payments)
  const agreement = { protocol_id: cardProtocol.id, agreement_name: cardProtocol.name }

  // Without a promotion the original price equals the price, and a promotion without a last day
  // gets no end time.
  const brief = ({ id, terms, price, applePrice, promotion }: CardOffer): CardOnSale => ({
    id,
    specs_id: id,
    specs_name: terms.name,
    introduction: terms.introduction,
    price: yuan(price),
    apple_price: applePrice && yuan(applePrice),
    original_price: yuan(promotion?.before ?? price),
    promotion_title: promotion?.title,
    promotion_start_time: promotion && day(promotion.from, '10:00'),
    promotion_end_time: promotion?.until ? day(promotion.until, '22:00') : undefined,
  })

  // A request without course_type gets every type, but one without hall_id matches no card.
  post('hallcore/course-card/index/online-purchase-list', ({ body }) =>
    cardOffers
      .filter(({ terms }) => terms.hall === Number(body.hall_id))
      .filter(({ terms }) => !body.course_type || terms.courseType === Number(body.course_type))
      .map(brief),
  )

  // An unknown temporary discount only adds a text to the answer here, while a purchase with it is
  // refused. The amount is in classes or, for a card that doesn't count them, in days.
  get('hall/course/index/course-card/spec-detail', ({ query }): CardSpec => {
    const offer = cardOffer(query.id)
    const { id, terms, classes, days, price, applePrice = price, promotion, plans } = offer
    const discount = query.temporary_discount_id
    return {
      ...brief(offer),
      ...describeRules(terms),
      ...agreement,
      course_card_id: id,
      organization_id: terms.org,
      type: terms.type,
      amount: classes ?? days,
      valid_days: days,
      apple_product_id: appleProduct(`lumora.card.${id}`, applePrice),
      promotion_id: promotion && id,
      promotion_item_id: promotion && id,
      is_installment: Boolean(plans),
      plan: plansOf(offer),
      temporary_discount_error:
        discount && !temporaryDiscounts[discount] ? '该优惠已过期，请联系门店顾问' : undefined,
    }
  })

  // A package is listed under the hall of its first card; the halls of its other cards aren't
  // looked at.
  get('hallcore/course-card/index/promotion-list', ({ query }) =>
    webOffers
      .filter(({ kind, cards }) => kind === 'package' && cards[0].hall === Number(query.hall_id))
      .map(({ id, name, price, before, isForNew, endsIn }): CardPackage => ({
        id,
        name,
        receive_condition: isForNew ? 1 : 0,
        start_time: day(-7, '10:00'),
        end_time: endsIn ? day(endsIn, '22:00') : undefined,
        price: yuan(price * 100),
        original_price: yuan(before * 100),
      })),
  )

  // The ids of the courses are just their places in the package, counted from 1.
  get('hallcore/course-card/index/promotion-detail', ({ query }): CardSpec => {
    const { id, name, introduction, price, before, cards } = webOffer('package', query.id)
    return {
      id,
      organization_id: cards[0].org,
      hall_id: cards[0].hall,
      specs_name: name,
      introduction,
      price: yuan(price * 100),
      original_price: yuan(before * 100),
      apple_product_id: appleProduct(`lumora.package.${id}`, price * 100),
      protocols: [agreement],
      courses: cards.map((card, index) => ({ id: index + 1, specs_name: card.name })),
    }
  })

  // An unknown protocol id yields undefined, where an unknown card or package is refused.
  get('hall/course/index/course-card/protocol-detail', ({ query }) =>
    Number(query.protocol_id) === cardProtocol.id ? cardProtocol : undefined,
  )
}
