/*
 * Sells the VIP bundle: it quotes a price, takes an order, and moves the member's last day once
 * the money is in. Calculation and purchase share one quote, so the price shown and the price
 * charged follow the same rules. Amounts are in cents until they are formatted for an answer or
 * handed to the charge, which takes yuan.
 */
import dayjs from 'dayjs'
import type { VipBundle, VipOrderRequest, VipPriceRequest } from '../../src/api/MemberApi.ts'
import { channels, type CreatedOrder, type PriceCalculation } from '../../src/api/records/orders.ts'
import type { Member } from '../account/data/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { yuan } from '../formats.ts'
import { coupons } from './coupons.ts'
import { vipBundle as bundle } from './data/vip.ts'
import { payments } from './payments.ts'
import { sales } from './sales.ts'

/** Buying a year of VIP. What it opens, the other areas read from the member's last day. */
export function vip(studio: Studio) {
  const { get, post, day } = studio
  const { charge, appleProduct } = studio.use(payments)
  const { sold } = studio.use(sales)
  const wallet = studio.use(coupons)
  // Ids are counted from the length, 9001 for the first, so no order may be removed.
  const orders: { id: number; member: Member; isPaid: boolean }[] = []

  get('activity/index/bundle/purchase-list', (): VipBundle[] => [
    {
      id: bundle.id,
      price: yuan(bundle.price),
      ios_price: yuan(bundle.applePrice),
      ios_product_id: appleProduct(bundle.appleProduct, bundle.applePrice),
      description: bundle.description,
    },
  ])

  // With a price of 19900 and a coupon worth 2000 off, 17900 is owed. Quoting doesn't use the
  // coupon up.
  function quote(member: Member, { id, from, privileges }: Partial<VipOrderRequest>) {
    if (Number(id) !== bundle.id) refuse(400, 'BUNDLE_NOT_FOUND', '该套餐已下架')
    const price = from === 3 ? bundle.applePrice : bundle.price
    const coupon =
      privileges &&
      wallet.payWith(member, privileges.coupon?.id, {
        use: 7,
        price,
        single: price,
        channel: channels.wechat,
      })
    return { price, coupon, owed: price - (coupon?.off ?? 0) }
  }

  /** The year begins today, or when the running one ends. */
  function extend(member: Member) {
    const { vip_effective_date: lastDay = '' } = member
    // The last day itself still counts as VIP, hence yesterday as the start for a new year: 365
    // days bought on 2025-03-10 end on 2026-03-09. A missing date is an empty string, which sorts
    // before any day.
    const from = lastDay >= day(0) ? lastDay : day(-1)
    member.vip_effective_date = dayjs(from).add(bundle.days, 'day').format('YYYY-MM-DD')
  }

  post<VipPriceRequest>('activity/member/bundle/price-calculate', ({ member, body }): PriceCalculation => {
    const { price, owed } = quote(member, body)
    return { price: yuan(price), privilege_total: yuan(price - owed), actual_total: yuan(owed) }
  })

  post<VipOrderRequest>('activity/member/bundle/purchase', ({ member, body }): CreatedOrder => {
    const { coupon, owed } = quote(member, body)
    const order = { id: 9001 + orders.length, member, isPaid: false }
    orders.push(order)
    // When nothing is owed this runs before `charge` returns, so the order must already be
    // complete. The coupon is taken here so that an unpaid order doesn't use it up.
    const trade_info = charge(owed / 100, () => {
      order.isPaid = true
      coupon?.means.take('booked')
      extend(member)
      sold({ member, kind: 'vip', name: bundle.name, cents: owed })
    })
    return { id: order.id, success: !trade_info, trade_info }
  })

  post('activity/member/bundle-order/order-status', ({ member, body }) => {
    const order =
      orders.find((one) => one.member === member && one.id === Number(body.id)) ??
      refuse(400, 'ORDER_NOT_FOUND', '订单不存在')
    return { status: order.isPaid ? 1 : 0 }
  })
}
