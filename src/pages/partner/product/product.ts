/*
 * Works out what a product costs, how a recharge is worded and how a product's poster looks.
 * Prices go through `asListed` first where whole amounts should lose their cents; `productPoster`
 * prints the price as it is handed over.
 */
import type { PartnerProduct, Recharge } from '@/api/PartnerApi'
import type { Amount } from '@/api/types'
import { artwork, textLine, whiteGround, type Poster } from '../sharing/poster'

export const productKinds = { live: 1, system: 2, recorded: 3 }

/**
 * Only the system kind sells at its discount price: 199.00 promoted at 99.00 sells at 99.00 there,
 * but at 199.00 for the other kinds.
 */
export const sellingPrice = ({ business_type, price, discount_price }: PartnerProduct) =>
  (business_type === productKinds.system ? discount_price : price) ?? ''

/**
 * A system product counts as having no gifts, even if its record lists some.
 */
export const hasGifts = ({ business_type, gifts }: PartnerProduct) =>
  [productKinds.live, productKinds.recorded].includes(business_type) && !!gifts?.length

const withoutZeroCents = (price: Amount) => (String(price).includes('.00') ? parseInt(String(price)) : price)

/** The list writes 199.00 as 199, and so does a poster made from it. */
export const asListed = (product: PartnerProduct): PartnerProduct => ({
  ...product,
  price: withoutZeroCents(product.price),
  discount_price: product.discount_price && withoutZeroCents(product.discount_price),
})

/**
 * Type 1 counts days and every other type points. A missing amount leaves the bare unit, not
 * "null" or "undefined".
 */
export function rechargeWords({ broadcast_type, broadcast_amount }: Recharge) {
  const [kind, unit] = broadcast_type === 1 ? ['周期', '天'] : ['点数', '点']
  const amount = `${broadcast_amount ?? ''}${unit}`
  return { kind: `${kind}充值`, amount, title: `${amount}充值${kind}` }
}

export interface ProductShare {
  name: string
  price: Amount
  business_type: number
  partner_name: string
  /** Both come with the partner's link to the product. */
  expired_at: string
  qr_url: string
}

/**
 * The recorded kind has no entry, so it gets the fallback in `headerPicture`, as does an unknown
 * kind.
 */
const headers = { [productKinds.live]: 'img-zb', [productKinds.system]: 'img-xitong' }

export const headerPicture = (kind: number) => artwork(`alliance/${headers[kind] ?? 'img-lubo'}`)

export function productPoster({
  name,
  price,
  business_type,
  partner_name,
  expired_at,
  qr_url,
}: ProductShare): Poster {
  // This poster has its own scale and doesn't use `posterWidth`. The places below are fixed
  // numbers for this size: the centred lines start from 163, half of 327.
  const size = { width: 327, height: 458 }
  const smallPrint = { fontSize: 13, color: '#9C9C9C', textAlign: 'center' } as const
  return {
    ...size,
    views: [
      whiteGround(size),
      { type: 'image', url: headerPicture(business_type), width: 327, height: 137 },
      textLine(name, 32, 161, { fontSize: 18, color: '#1B1E25' }),
      textLine(`¥${price}`, 32, 194, { fontSize: 20, color: '#FF5E5E' }),
      { type: 'code', text: qr_url, left: 119, top: 224, size: 90, logo: 25 / 90 },
      textLine('扫码购买', 136, 342, { fontSize: 14, color: '#1B1E25' }),
      textLine(`来自${partner_name}的分享`, 163, 381, smallPrint),
      textLine(`有效期至${expired_at}`, 163, 405, smallPrint),
    ],
  }
}
