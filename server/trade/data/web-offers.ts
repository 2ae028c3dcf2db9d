import type { SoldCard } from './cards.ts'

/** What the studio's web pages sell: packages by their own number, welfare cards by a token as well. */
export interface WebOffer {
  kind: 'package' | 'welfare'
  id: number
  name: string
  introduction: string
  /** In yuan. */
  price: number
  before: number
  /** All of one studio. */
  cards: [SoldCard, ...SoldCard[]]
  /** For members who never paid at that studio. */
  isForNew?: boolean
  /** Days until the offer ends. */
  endsIn?: number
}

const studio = { org: 1, hall: 1, type: 1, courseType: 1, persons: 1 } as const
const online = { ...studio, hall: 4, courseType: 4 } as const
const classes = (count: number, days: number): Pick<SoldCard, 'bought' | 'left' | 'days'> => ({
  bought: count,
  left: count,
  days: [0, days],
})

export const webOffers: WebOffer[] = [
  {
    kind: 'welfare',
    id: 31,
    name: '公益瑜伽月卡',
    introduction: '每卖出一张，门店向社区课堂捐出一节公益课。',
    price: 99,
    before: 290,
    cards: [{ ...studio, name: '公益瑜伽月卡', ...classes(4, 30) }],
  },
  {
    kind: 'package',
    id: 41,
    name: '新客体验套餐',
    introduction: '三节团课，陪你找到适合的练习。',
    price: 199,
    before: 480,
    cards: [{ ...studio, name: '新客体验套餐', ...classes(3, 60) }],
    isForNew: true,
  },
  {
    kind: 'package',
    id: 42,
    name: '团课私教组合套餐',
    introduction: '私教课里找到问题，团课里慢慢练好。',
    price: 1299,
    before: 1640,
    cards: [
      { ...studio, name: '团课十次卡', ...classes(10, 90) },
      { ...studio, name: '私教两次卡', courseType: 2, ...classes(2, 90) },
    ],
    endsIn: 14,
  },
  {
    kind: 'package',
    id: 43,
    name: '居家入门套餐',
    introduction: '八节线上小班课，从呼吸练到拜日式。',
    price: 239,
    before: 392,
    cards: [{ ...online, name: '线上小班八次卡', ...classes(8, 60) }],
    endsIn: 7,
  },
]
