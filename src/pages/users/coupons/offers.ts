/*
 * Turns a coupon offer, carried as JSON in a page's address, into what a buyer reads and pays.
 * Text from the address goes through readOffer first, which yields an offer only if it has an id
 * and a usable price. The other functions share no state and derive scope, validity, notes, the
 * highest count and the total from that one object.
 */
import type { CouponOffer } from '@/api/HallCourseApi'
import { parseUses } from '@/api/records/coupons'
import { fromCents, toCents } from '@/utils/money'
import { parseJson } from '@/utils/text'

/** The offer that an address carries; none when it can't be read or has no price. */
export function readOffer(item: string | undefined): CouponOffer | undefined {
  const offer = parseJson<CouponOffer | undefined>(item, undefined)
  // A price that comes out as NaN fails the comparison just as a negative one does, while an offer
  // priced at zero passes.
  return offer?.id && toCents(offer.price) >= 0 ? offer : undefined
}

/**
 * An empty list of studios counts like a missing one: the offer then holds for the whole
 * organization.
 */
const isForSome = ({ available_hall_id }: CouponOffer) => Boolean(available_hall_id?.length)

export const scopeText = (offer: CouponOffer) =>
  `使用范围：${offer.organization_name}${isForSome(offer) ? '部分门店可用' : '通用'}`

export const validityText = ({ effective_days, effective_time, expiration_time }: CouponOffer) =>
  effective_days
    ? `有效天数：${effective_days}天`
    : `有效日期：${effective_time ?? ''}至${expiration_time ?? ''}`

/**
 * Codes that have no name here drop out of the notes, so uses 1, 9 and 3 read 约团课/购卡.
 */
const useNames: Record<number, string> = {
  1: '约团课',
  2: '约私教课',
  3: '购卡',
  4: '教培学费',
  5: '购买商品',
}

/** What a buyer should know, each under its name. */
export function purchaseNotes(offer: CouponOffer): Record<string, string> {
  const { organization_name, hall, effective_days, use_limit } = offer
  const uses = parseUses(use_limit).flatMap((use) => useNames[use] ?? [])
  return {
    使用范围: `仅限${organization_name}${isForSome(offer) ? '下的部分门店可用' : '下的门店通用'}`,
    ...(hall?.length && { 可用门店: hall.join(',') }),
    ...(effective_days
      ? { 有效天数: `从购买起的${effective_days}天内使用有效` }
      : { 有效期限: '仅在有效期内购买使用有效' }),
    使用限制: uses.join('/'),
    备注: '售出不退不换，如有疑问请咨询客服',
  }
}

/**
 * With a limit, the smaller of limit and amount counts: 5 and 3 give 3, and a missing amount
 * leaves 5. With neither there is no upper bound.
 */
export const mostToBuy = ({ purchase_limit, amount }: CouponOffer) =>
  purchase_limit ? Math.max(1, Math.min(purchase_limit, amount ?? Infinity)) : amount || Infinity

/** Yuan. */
export const totalOf = ({ price }: CouponOffer, count: number) => fromCents(toCents(price) * count)
