/*
 * Lists the recharge specs, charges for one and credits the member with points or viewing days. A
 * purchase runs from the route through the optional coupon to `charge`, whose callback calls
 * `deliver`; `recharged` goes straight to `deliver`, with no payment and no sale. `deliver` has
 * `credit` change the account and writes the end date it answers into a record. Records are kept
 * in memory, the newest first, and are filtered by member when read.
 */
import type { RechargeOrder, RechargeRecord, RechargeRequest } from '../../../src/api/VideoMemberApi.ts'
import type { Member } from '../../account/data/members.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime, yuan } from '../../formats.ts'
import { coupons } from '../../trade/coupons.ts'
import { payments } from '../../trade/payments.ts'
import { sales } from '../../trade/sales.ts'
import { videoAccounts } from './accounts.ts'
import { rechargeSpecs, vipRechargeRatio } from './data/recharge-specs.ts'

type Spec = (typeof rechargeSpecs)[number]

const appStoreChannel = 5

/** Sells points and viewing days. */
export function recharges({ get, post, use, now, day }: Studio) {
  const accounts = use(videoAccounts)
  const { charge, appleProduct } = use(payments)
  const { payWith } = use(coupons)
  const records: (RechargeRecord & { memberId: number })[] = []
  let lastId = 7000

  for (const { apple_product_id, price } of rechargeSpecs) {
    if (apple_product_id) appleProduct(apple_product_id, Number(price) * 100)
  }

  const specOf = (id: unknown) =>
    rechargeSpecs.find((spec) => spec.id === Number(id)) ?? refuse(422, 'SPEC_NOT_FOUND', '该充值档位已下架')

  /** Answers until when it lasts. */
  function credit(member: Member, spec: Spec, at: number) {
    const { name, amount, gift_amount: gift = 0 } = spec
    // Days take the gift in the same step; points book it apart, so that the log can name it as a
    // gift.
    if (spec.type === 1) return accounts.addDays(member, amount + gift, at)
    const days = spec.expire_days ?? 365
    const until = accounts.addPoints(member, amount, days, { reason: 'recharge', remark: `充值${name}`, at })
    if (gift) accounts.addPoints(member, gift, days, { reason: 'gift', remark: `充值${name}赠送`, at })
    return until
  }

  // A paid order brings its own id and cents. `recharged` brings only `at`, so it draws the next
  // id and takes the list price.
  function deliver(
    member: Member,
    spec: Spec,
    { id = ++lastId, cents = Number(spec.price) * 100, at = now() },
  ) {
    accounts.register(member)
    // `credit` runs while the entry is being built, so a credit that throws leaves no record
    // behind.
    records.unshift({
      id,
      memberId: member.id,
      recharge_spec: { name: spec.name },
      total: yuan(cents),
      created_at: serverTime(at),
      expire_date: serverTime(credit(member, spec, at)).slice(0, 10),
    })
  }

  post<{ sales_channel: number; type: number }>('mix/video/member/recharge-specs', ({ body }) =>
    rechargeSpecs
      .filter(({ type }) => type === Number(body.type))
      .filter((spec) => spec.apple_product_id || Number(body.sales_channel) !== appStoreChannel),
  )

  post<RechargeRequest>('mix/video/member/recharge', ({ member, body }): RechargeOrder => {
    const spec = specOf(body.recharge_spec_id)
    // Dates compare as text: a missing one becomes '' and sorts before any day, and one that ends
    // today still counts.
    const isVip = (member.vip_effective_date ?? '') >= day(0)
    // Rounding keeps whole cents: in floating point 19.9 * 100 is 1989.9999999999998, which
    // becomes 1990.
    const price = Math.round(Number(spec.price) * 100 * (isVip ? vipRechargeRatio : 1))
    const coupon = body.member_coupon_id
      ? payWith(member, body.member_coupon_id, { use: 10, price, single: price, channel: body.channel })
      : undefined
    // The id is drawn before the payment, so the answer and the later record share it; an order
    // that is never paid leaves a gap.
    const order = { id: ++lastId, cents: price - (coupon?.off ?? 0) }
    // `charge` takes yuan, not cents. An order of nothing settles at once and yields no trade,
    // hence the `?.` in the answer.
    const trade = charge(order.cents / 100, () => {
      coupon?.means.take('booked')
      deliver(member, spec, order)
      use(sales).sold({
        member,
        kind: 'points',
        name: spec.name,
        cents: order.cents,
        partnerId: body.partner_id,
      })
    })
    return { order_id: order.id, out_trade_no: trade?.out_trade_no, app_order_data: trade?.app_order_data }
  })

  get('mix/video/member/recharge/records', ({ member, query }) =>
    paged<RechargeRecord>(
      records.filter(({ memberId }) => memberId === member.id),
      { size: 20, ...query },
    ),
  )

  /** A recharge of the past, at the list price. */
  return {
    recharged: (member: Member, specId: number, at: number) => deliver(member, specOf(specId), { at }),
  }
}
