/*
 * Holds every member's coupons in one list, which the routes read and through which bookings and
 * orders pay. Coupons enter it through give, whether from the demo data, a redeemed code or
 * another module. A coupon counts as used while it has a usedOn day; paying sets that day and
 * giving back clears it. Days are compared as "YYYY-MM-DD" text, which sorts in the order of the
 * calendar.
 */
import { channels } from '../../src/api/records/orders.ts'
import type { CouponUseMonth, ListedCoupon, RedeemCoupon } from '../../src/api/HallCourseApi.ts'
import type { CouponUseCode, MemberCoupon } from '../../src/api/records/coupons.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { demoCoupons, redeemCodes, type CouponTerms } from './data/coupons.ts'
import { hallOf, organizations } from '../booking/data/halls.ts'
import type { Member } from '../account/data/members.ts'
import type { Means } from '../booking/means.ts'
import { yuan } from '../formats.ts'
import { members } from '../account/members.ts'

interface HeldCoupon {
  id: number
  owner: Member
  terms: CouponTerms
  /** First and last day, "2030-01-31". */
  from: string
  until: string
  /** The day on which it was used. */
  usedOn?: string
  /** Cents that it took off then. */
  saved?: number
}

/** What a coupon is to pay for. */
interface Purchase {
  /**
   * With several codes, one that the coupon allows is enough.
   */
  use: CouponUseCode | CouponUseCode[]
  orgId?: number
  hallId?: number
  /** Cents in all, and for one place of a class. */
  price: number
  single: number
  channel: unknown
}

/** The members' coupons, what they take off, and codes that give new ones. */
export function coupons(studio: Studio) {
  const { get, post, day } = studio
  const { demo } = studio.use(members)
  // Nothing is ever taken out: ids come from the length of the list, so a removal would let an id
  // be given twice.
  const held: HeldCoupon[] = []

  // Both ago and used count days back from today. A 30-day coupon got 25 days ago and used 6 days
  // ago has 5 days left on its dates, but is spent.
  function give(owner: Member, terms: CouponTerms, ago = 0, used?: number) {
    // Compared with undefined because 0 is a real value, used today.
    const usedOn = used === undefined ? undefined : day(-used)
    const coupon = {
      id: 5001 + held.length,
      owner,
      terms,
      from: day(-ago),
      until: day(terms.days - ago),
      usedOn,
    }
    held.push(coupon)
    return coupon
  }
  for (const { of, terms, got, used } of demoCoupons) give(demo[of], terms, got, used)

  // The last day itself still counts.
  const isValid = (coupon: HeldCoupon) => !coupon.usedOn && coupon.until >= day(0)

  function describe({ id, terms, from, until, usedOn }: HeldCoupon): MemberCoupon {
    // Shows only on coupons that were not used; a used one says so even after its last day.
    const unused = until < day(0) ? '已过期' : '去使用'
    return {
      member_coupon_id: id,
      coupon_name: terms.name,
      name: terms.name,
      code: `YH${id}`,
      type: terms.type,
      discount: terms.type === 5 ? terms.discount : terms.discount.toFixed(2),
      effective_time: from,
      expiration_time: until,
      business_type: terms.org ? 2 : 1,
      organization_id: terms.org ?? 0,
      organization_name: organizations[terms.org ?? 0] ?? '',
      used: usedOn ? 3 : 2,
      coupon_group: terms.uses.includes(1) ? 1 : 2,
      use_limit: terms.uses,
      member_use_limit: terms.uses,
      member_coupon_status: usedOn ? '已使用' : unused,
      remark: terms.remark,
    }
  }

  // Organisation and studio are compared only when both the coupon and the caller name one. A
  // caller who leaves them out therefore also gets coupons bound to a certain place.
  const fits = ({ terms }: HeldCoupon, uses: readonly number[], orgId?: number, hallId?: number) =>
    terms.uses.some((use) => uses.includes(use)) &&
    (!terms.org || !orgId || terms.org === orgId) &&
    (!terms.halls || !hallId || terms.halls.includes(hallId))

  post<{ use_limit: string | number; hall_id: number }>(
    'org-member/coupon/member/member-coupon/course-coupon-list',
    ({ member, body, query }) => {
      // Several codes come as one text: "1,6" becomes 1 and 6.
      const uses = String(body.use_limit ?? '')
        .split(',')
        .map(Number)
      const hall = hallOf(body.hall_id ?? query.hall_id)
      return held
        .filter(
          (coupon) =>
            coupon.owner === member && isValid(coupon) && fits(coupon, uses, hall?.organization_id, hall?.id),
        )
        .map(describe)
    },
  )

  /** Used and expired coupons are shown for another month. */
  post<{ used: number; unexpired: boolean; time_available: boolean; expired: boolean }>(
    'org-member/coupon/member/member-coupon/list',
    ({ member, body }) =>
      held
        .filter(({ owner }) => owner === member)
        .filter(({ usedOn }) => !body.used || (Number(body.used) === 3) === !!usedOn)
        .filter(({ until }) => !(body.unexpired || body.time_available) || until >= day(0))
        .filter(({ until }) => !body.expired || until < day(0))
        .filter(({ usedOn, until }) => (usedOn ?? until) >= day(-30))
        .map((coupon): ListedCoupon => ({
          ...describe(coupon),
          use_limit: JSON.stringify(coupon.terms.uses),
        })),
  )

  // Keyed by member and coupon name, not by code, so two codes for coupons of the same name count
  // as one.
  const redeemed = new Set<string>()
  // Spaces around the code and its case do not matter: " xihu15 " finds XIHU15.
  const termsOf = (code = '') =>
    redeemCodes[code.trim().toUpperCase()] ?? refuse(422, 'REDEEM_CODE_NOT_FOUND', '兑换码不存在')

  // A preview only: it gives nothing and does not tell whether the member has redeemed the code
  // before.
  get('org-member/coupon/index/coupon/get-redeem-coupon', ({ query }): RedeemCoupon => {
    const terms = termsOf(query.redeem_code)
    return {
      code: (query.redeem_code ?? '').trim().toUpperCase(),
      name: terms.name,
      discount: terms.discount.toFixed(2),
      effective_days: terms.days,
      remark: terms.remark,
      organization_id: terms.org ?? 0,
    }
  })

  post<{ redeem_code: string }>('org-member/coupon/member/coupon/redeem', ({ member, body }) => {
    const terms = termsOf(body.redeem_code)
    const key = `${member.id} ${terms.name}`
    if (redeemed.has(key)) refuse(422, 'REDEEM_CODE_USED', '该兑换码已使用')
    redeemed.add(key)
    return { member_coupon_id: give(member, terms).id }
  })

  post(
    'hall/member/member/member-welfare-coupon/consumption-record',
    ({ member, body }): CouponUseMonth[] => {
      const coupon = held.find(({ owner, id }) => owner === member && id === Number(body.member_coupon_id))
      if (!coupon?.usedOn) return []
      // Demo coupons that begin as used have no saved amount, so their face value stands in: 20
      // yuan gives 2000 cents.
      const { id, terms, usedOn, saved = terms.discount * 100 } = coupon
      const use = {
        relation_id: id,
        coupon_name: terms.name,
        created_at: usedOn,
        consumed_price: yuan(saved),
      }
      return [{ month: usedOn.slice(0, 7), use_log: [use] }]
    },
  )

  return {
    give,
    /** What the coupon takes off, and the coupon itself as a way to pay. */
    payWith(member: Member, id: unknown, { use, orgId, hallId, price, single, channel }: Purchase) {
      // Searching by owner as well means that another member's coupon is refused just like an
      // unknown id.
      const coupon = held.find((one) => one.owner === member && one.id === Number(id))
      if (!coupon || !isValid(coupon) || !fits(coupon, [use].flat(), orgId, hallId)) {
        refuse(422, 'COUPON_NOT_AVAILABLE', '该优惠券不可用')
      }
      const { type, discount, balanceOnly } = coupon.terms
      // Welfare cards go with no coupon at all, and a balanceOnly coupon goes with the balance
      // alone.
      if (channel === channels.welfareCard || (balanceOnly && channel !== channels.balance)) {
        refuse(400, 'WELFARE_COUPON_LIMIT', '该优惠券不能与当前支付方式同时使用')
      }
      // Type 4 pays for one place. Type 5 holds the share left to pay: 0.85 of 9800 is 8330, so
      // 1470 comes off.
      const offs: Record<number, number> = { 4: single, 5: price - Math.round(price * discount) }
      // Other types are in yuan: 9.5 becomes 950 cents.
      const off = offs[type] ?? discount * 100
      // The coupon is not spent until take runs, so a price can be worked out with it any number
      // of times. The amount kept then is capped at the price, like the one returned. Giving back
      // leaves the last day as it was, so a coupon may return already expired.
      const means: Means = {
        channel: 'coupon',
        amount: 1,
        name: coupon.terms.name,
        take: () => void Object.assign(coupon, { usedOn: day(0), saved: Math.min(off, price) }),
        giveBack: () => void (coupon.usedOn = undefined),
      }
      return { off: Math.min(off, price), means }
    },
  }
}
