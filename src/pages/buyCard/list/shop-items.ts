/*
 * Turns cards and packages into one shape, so that the shop can list them together and open either
 * by its address. Cards get their price by the way the shop sells, and lead to their own page;
 * packages lead to a web page shown inside the app. The functions keep no state, and only the
 * promotion check depends on the clock.
 */
import type { CardOnSale, CardPackage } from '@/api/CourseCardApi'
import type { Amount, Id } from '@/api/types'
import { appConfig } from '@/config/app'
import { atApplePrice } from '@/hooks/trade/apple-price'
import { formatAddress, parseAddress } from '@/shell'
import { toCents } from '@/utils/money'
import { formatTime, parseServerTime } from '@/utils/time'

/** A card or a package, as the shop shows it. */
export interface ShopItem {
  isPackage: boolean
  name: string
  introduction?: string
  isForNew: boolean
  isLimited: boolean
  /**
   * Empty for a card that lacks either date, even if it is limited; a package needs only its end.
   */
  period: string
  price?: Amount
  /** Struck out. */
  before?: Amount
  address: string
}

const day = (time?: string) => formatTime(time, 'YYYY年MM月DD日')

/** A promotion without an end counts whenever it begins. */
export function isPromotion(
  { promotion_start_time: start, promotion_end_time: end }: CardOnSale,
  now = new Date(),
) {
  if (!start || !end) return Boolean(start)
  // Both bounds are strict: a promotion from 1 May 10:00 to 9 May 10:00 runs on 5 May, but not at
  // the very moment of either bound.
  return parseServerTime(start) < now && now < parseServerTime(end)
}

export function cardItem(
  card: CardOnSale,
  shop: { hallId: Id; bizId?: string; sellsByApple: boolean },
): ShopItem {
  const { id, specs_id, promotion_title: title, promotion_start_time: start, promotion_end_time: end } = card
  // The price is settled first because the struck-out one is measured against it: 199.00 is shown
  // beside 148.00, but not beside 199.00.
  const { price } = shop.sellsByApple ? atApplePrice(card) : card
  const query = { id, specs_id: specs_id ?? '', hall_id: shop.hallId, biz_id: shop.bizId ?? '' }
  return {
    isPackage: false,
    name: card.specs_name,
    introduction: card.introduction,
    isForNew: title === '新会员专享',
    isLimited: Boolean(title && end),
    period: start && end ? `${day(start)}-${day(end)}` : '',
    price,
    before:
      isPromotion(card) && toCents(card.original_price) > toCents(price) ? card.original_price : undefined,
    address: formatAddress(parseAddress('pages/buyCard/detail/index', query)),
  }
}

export function packageItem(pack: CardPackage): ShopItem {
  const url = `${appConfig.promotion_h5}?id=${pack.id}`
  return {
    isPackage: true,
    name: pack.specs_name || pack.name,
    isForNew: pack.receive_condition === 1,
    isLimited: Boolean(pack.end_time),
    period: pack.end_time ? `${day(pack.start_time)}-${day(pack.end_time)}` : '',
    price: pack.price,
    before: pack.original_price,
    address: formatAddress({ route: 'pages/webview/index', query: { url } }),
  }
}
