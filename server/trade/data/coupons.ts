import type { CouponUseCode } from '../../../src/api/records/coupons.ts'
import type { DemoName } from '../../account/data/members.ts'

/** What a coupon is worth, and where. */
export interface CouponTerms {
  name: string
  /** 1 yuan off, 4 a free trial class, 5 the share of the price that is left to pay. */
  type: 1 | 4 | 5
  discount: number
  uses: CouponUseCode[]
  /** The organisation that issued it and takes it; none: a coupon of the platform. */
  org?: 1 | 2
  /** The only studios that take it; none: all of its organisation. */
  halls?: number[]
  /** Days that it lasts. */
  days: number
  /** Not together with WeChat Pay. */
  balanceOnly?: boolean
  remark: string
}

const rules = '每次预约限用一张，不与其他优惠同享。\n取消预约后优惠券自动退回。'

const terms = {
  twenty: { name: '团课立减券', type: 1, discount: 20, uses: [1, 6], org: 1, days: 30, remark: rules },
  ten: { name: '小班课立减券', type: 1, discount: 9.5, uses: [6], org: 1, days: 15, remark: rules },
  trial: {
    name: '体验课券',
    type: 4,
    discount: 1,
    uses: [1, 6],
    org: 1,
    days: 60,
    remark: '可免费体验一节课程，仅限本人使用。',
  },
  welfare: {
    name: '公益练习券',
    type: 1,
    discount: 30,
    uses: [1],
    org: 1,
    days: 90,
    balanceOnly: true,
    remark: '公益练习券仅限余额支付时使用。',
  },
  lake: { name: '西湖店立减券', type: 1, discount: 15, uses: [1], org: 2, days: 30, remark: rules },
  platform: {
    name: '会员通用券',
    type: 1,
    discount: 50,
    uses: [3, 7, 8, 9, 10],
    days: 45,
    remark: '以下范围任选其一使用，使用后失效。',
  },
  class: { name: '团课八五折', type: 5, discount: 0.85, uses: [1, 6], org: 1, days: 30, remark: rules },
  course: { name: '系统课程八五折', type: 5, discount: 0.85, uses: [9], days: 45, remark: '仅限系统课程。' },
} satisfies Record<string, CouponTerms>

/** Days ago that the member got the coupon, and that it was used. */
export const demoCoupons: { of: DemoName; terms: CouponTerms; got: number; used?: number }[] = [
  { of: 'plain', terms: terms.twenty, got: 3 },
  { of: 'plain', terms: terms.ten, got: 1 },
  { of: 'plain', terms: terms.trial, got: 10 },
  { of: 'plain', terms: terms.welfare, got: 20 },
  { of: 'plain', terms: terms.platform, got: 2 },
  { of: 'plain', terms: terms.course, got: 2 },
  { of: 'plain', terms: terms.twenty, got: 25, used: 6 },
  { of: 'plain', terms: terms.ten, got: 21 },
  { of: 'vip', terms: terms.twenty, got: 1 },
  { of: 'vip', terms: terms.lake, got: 4 },
  { of: 'vip', terms: terms.platform, got: 5 },
  { of: 'vip', terms: terms.course, got: 5 },
  { of: 'coach', terms: terms.platform, got: 8 },
  { of: 'fresh', terms: terms.trial, got: 0 },
  { of: 'vip', terms: terms.class, got: 1 },
]

/** Every member can redeem each of these codes once. */
export const redeemCodes: Record<string, CouponTerms> = {
  LUMORA20: terms.twenty,
  TIYAN: terms.trial,
  XIHU15: terms.lake,
}

interface CouponOnSale {
  terms: CouponTerms & { org: 1 | 2 }
  cents: number
  stock: number
  /** Most that one order may buy. */
  limit?: number
}

const sold = { type: 1, org: 1, days: 60, remark: `${rules}\n售出不退不换。` } as const

export const couponsOnSale: CouponOnSale[] = [
  { terms: { ...sold, name: '团课20元券', discount: 20, uses: [1, 6] }, cents: 990, stock: 200, limit: 5 },
  { terms: { ...sold, name: '静安店团课券', discount: 40, uses: [1], halls: [1] }, cents: 2500, stock: 3 },
  {
    terms: { ...sold, name: '购卡200元券', discount: 200, uses: [3], remark: '每次购卡限用一张。' },
    cents: 9900,
    stock: 50,
    limit: 1,
  },
  { terms: { ...sold, name: '西湖店开业券', discount: 50, uses: [1], org: 2 }, cents: 1990, stock: 0 },
]
