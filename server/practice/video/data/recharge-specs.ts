import type { RechargeSpec } from '../../../../src/api/VideoMemberApi.ts'

/** What can be recharged. The offer of the season is not sold in the App Store. */
export const rechargeSpecs: (RechargeSpec & { price: string })[] = [
  { id: 1, type: 1, name: '月度畅看', amount: 30, price: '68.00', apple_product_id: 'video.days.30' },
  {
    id: 2,
    type: 1,
    name: '季度畅看',
    amount: 90,
    gift_amount: 7,
    price: '168.00',
    apple_product_id: 'video.days.90',
  },
  { id: 4, type: 1, name: '618半年畅看', amount: 180, gift_amount: 18, price: '298.00' },
  {
    id: 3,
    type: 1,
    name: '年度畅看',
    amount: 365,
    gift_amount: 30,
    price: '588.00',
    apple_product_id: 'video.days.365',
  },
  {
    id: 11,
    type: 2,
    name: '30点',
    amount: 30,
    price: '30.00',
    expire_days: 90,
    apple_product_id: 'video.points.30',
  },
  {
    id: 12,
    type: 2,
    name: '100点',
    amount: 100,
    gift_amount: 10,
    price: '98.00',
    expire_days: 180,
    apple_product_id: 'video.points.100',
  },
  {
    id: 13,
    type: 2,
    name: '300点',
    amount: 300,
    gift_amount: 50,
    price: '288.00',
    expire_days: 365,
    apple_product_id: 'video.points.300',
  },
]

/** The share of a price that VIP members pay. */
export const vipRechargeRatio = 0.8
