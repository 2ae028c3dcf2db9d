import { halls, isOnline } from '../../booking/data/halls.ts'
import type { CardTerms } from './cards.ts'

/** A card on sale at a studio. Prices are in cents. */
export interface CardOffer {
  id: number
  terms: CardTerms
  /** Classes, of a card that counts them. */
  classes?: number
  days: number
  price: number
  applePrice?: number
  /** From and until so many days from today; `before` is the price without it. */
  promotion?: { title: string; before: number; from: number; until?: number }
  /** Into how many periods it can be split, and the deposit for each way. */
  plans?: { periods: number; deposit: number }[]
}

type Row = Pick<CardTerms, 'name' | 'introduction'> & Partial<CardTerms> & Omit<CardOffer, 'id' | 'terms'>

const inStudios: Row[] = [
  {
    name: '单次体验卡',
    introduction: '先来上一节，感受教室和老师。',
    classes: 1,
    days: 30,
    price: 4900,
    promotion: { title: '新会员专享', before: 8800, from: -30 },
  },
  {
    name: '团课十次卡',
    introduction: '每周一两节，慢慢养成练习的习惯。',
    classes: 10,
    days: 90,
    price: 68000,
    persons: 2,
    ahead: 4,
    promotion: { title: '当季特惠', before: 88000, from: -5, until: 10 },
  },
  {
    name: '团课四十八次卡',
    introduction: '可与亲友同练，也可以分期付款。',
    classes: 48,
    days: 360,
    price: 288000,
    persons: 3,
    ahead: 8,
    classLimit: { cycle_type: 'day', count: 2 },
    plans: [
      { periods: 3, deposit: 20000 },
      { periods: 6, deposit: 30000 },
    ],
  },
  {
    name: '畅练半年卡',
    introduction: '半年内不限次数，想来就来。',
    type: 2,
    days: 180,
    price: 360000,
    classLimit: { cycle_type: 'week', count: 10 },
    plans: [{ periods: 6, deposit: 0 }],
  },
  {
    name: '周末畅练月卡',
    introduction: '把周末留给自己。',
    type: 2,
    days: 30,
    price: 39900,
    timeLimit: [6, 7].map((week_day) => ({
      cycle_type: 'week',
      week_day,
      start_time: '07:00',
      end_time: '21:00',
    })),
  },
  {
    name: '私教五次卡',
    introduction: '一对一，按你的身体安排每一节课。',
    courseType: 2,
    classes: 5,
    days: 120,
    price: 190000,
  },
]

const online: Row[] = [
  {
    name: '线上小班四次卡',
    introduction: '在家上课，老师看得见你的每个动作。',
    classes: 4,
    days: 30,
    price: 12800,
    applePrice: 14800,
    promotion: { title: '新会员专享', before: 19600, from: -30 },
  },
  {
    name: '线上小班十二次卡',
    introduction: '每周一节，练满一个季度。',
    classes: 12,
    days: 120,
    price: 42800,
    applePrice: 48800,
    ahead: 4,
    promotion: { title: '当季特惠', before: 58800, from: -3, until: 12 },
  },
  {
    name: '线上小班月卡',
    introduction: '三十天，每天都可以来一节。',
    type: 2,
    days: 30,
    price: 59800,
    applePrice: 68800,
    classLimit: { cycle_type: 'day', count: 1 },
  },
  {
    name: '线上私教五次卡',
    introduction: '在家上一对一，教练隔着屏幕为你调整。',
    courseType: 2,
    classes: 5,
    days: 120,
    price: 128000,
    applePrice: 148000,
  },
]

/** Every studio sells its own; a card's id begins with that of its studio. */
export const cardOffers: CardOffer[] = halls.flatMap((hall) =>
  (isOnline(hall.id) ? online : inStudios).map((row, index) => {
    const { classes, days, price, applePrice, promotion, plans, ...terms } = row
    const place = { org: hall.organization_id as 1 | 2, hall: hall.id }
    return {
      id: hall.id * 100 + index + 1,
      terms: { ...place, type: 1, courseType: isOnline(hall.id) ? 4 : 1, persons: 1, ...terms },
      ...{ classes, days, price, applePrice, promotion, plans },
    }
  }),
)

/** Discounts that a counsellor sends as a link, by their id: the share that is left to pay. */
export const temporaryDiscounts: Record<string, number> = { 1: 0.8 }

export const cardProtocol = {
  id: 1,
  name: '课程卡购买协议',
  content: `
    <h3>一、生效与期限</h3><p>课程卡自付款成功起生效，有效期与可约课程以购买页的购卡须知为准。</p>
    <h3>二、预约与取消</h3><p>开课前1小时以上取消预约的，所扣次数退回卡内；逾时未到的，次数不予退回。</p>
    <h3>三、请假与转让</h3><p>因伤病、出差需要暂停练习，或希望转让课程卡的，请联系门店顾问办理。</p>
    <h3>四、分期</h3><p>分期购买的权益按期充入卡内。全部付清后，履约金原路退回。</p>`,
}
