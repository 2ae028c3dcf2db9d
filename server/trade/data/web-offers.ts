import type { SoldCard } from './cards.ts'

/** What the studio's web pages sell: packages by their own number, welfare cards by a token as well. */
export interface WebOffer {
  kind: 'package' | 'welfare'
  id: number
  /** In yuan. */
  price: number
  before: number
  card: SoldCard
}

const studio = { org: 1, hall: 1, type: 1, courseType: 1, persons: 1 } as const

export const webOffers: WebOffer[] = [
  {
    kind: 'welfare',
    id: 31,
    price: 99,
    before: 290,
    card: {
      ...studio,
      name: '公益瑜伽月卡',
      introduction: '每卖出一张，门店向社区课堂捐出一节公益课。',
      bought: 4,
      left: 4,
      days: [0, 30],
    },
  },
  {
    kind: 'package',
    id: 41,
    price: 199,
    before: 480,
    card: {
      ...studio,
      name: '新客体验套餐',
      introduction: '三节团课，陪你找到适合的练习。',
      bought: 3,
      left: 3,
      days: [0, 60],
    },
  },
]
