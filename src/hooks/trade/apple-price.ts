import type { Amount } from '@/api/types'
import { toCents } from '@/utils/money'

type Price = Amount | null | undefined

/**
 * Goods as Apple sells them, at their product's one price. Whatever else lowers a price (a coupon, a discount, an
 * instalment) would be spent on it for nothing, and the page would name less than is taken. So where Apple pays, a shop
 * names this price, and neither offers nor sends the rest; `useCoupons` sees to the coupons.
 */
export const atApplePrice = <Goods extends { price?: Price; apple_price?: Price }>(goods: Goods): Goods => ({
  ...goods,
  price: toCents(goods.apple_price) > 0 ? goods.apple_price : goods.price,
})

/** For a member whose link promised less. */
export const linkPriceIgnored = 'App Store 按统一价格收费，不适用链接中的优惠或分期'

/** For a member whom a coupon has led to the shop. */
export const couponIgnored = 'App Store 按统一价格收费，不适用优惠券'
