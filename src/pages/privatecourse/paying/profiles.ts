import type { CreatedOrder } from '@/api/records/orders'
import { isSettledWithoutPayment } from '@/hooks/trade/use-app-payment'
import { toCents } from '@/utils/money'
import { hasPrice, isDigitalOnIos, type Checkout, type PayRules, type PayType, type Terms } from './checkout'

/** In what the two pages that sell a private class differ. */
export interface PayProfile extends PayRules {
  /** The ways that are offered, in their order. */
  payTypes(terms: Terms): PayType[]
  knowsApple: boolean
  /** What is chosen can't be paid on this page. */
  isRefused(checkout: Checkout): boolean
  /** Nothing is left to pay. */
  isSettled(order: CreatedOrder): boolean
  /** Says that WeChat wasn't paid, before the result opens. */
  tellsFailedPayment: boolean
  /** While no course card can pay, the first is still shown, greyed. */
  showsBarredCard: boolean
  words: {
    wechat: string
    /** Between a course card's name and its number. */
    cardJoint: string
    otherCards: string
    /** In its place, while the length bars them all. */
    barredCards: string
    /** Before the amount that a welfare card may pay. */
    colon: string
    deduction: string
    otherWelfareCards: string
  }
}

/** The reservation page, which the list of coaches leads to. */
export const reservationProfile: PayProfile = {
  payTypes(terms) {
    if (!terms.isOnline) return ['wechat']
    if (!terms.isIos) return ['card', 'wechat']
    return hasPrice(terms) ? ['card', 'apple'] : ['card']
  },
  defaultPayType: (terms) => (isDigitalOnIos(terms) && hasPrice(terms) ? 'apple' : 'wechat'),
  knowsApple: true,
  takesWelfare: hasPrice,
  isRefused: () => false,
  isSettled: ({ trade_info }) => !trade_info?.out_trade_no,
  tellsFailedPayment: true,
  showsBarredCard: false,
  words: {
    wechat: '微信',
    cardJoint: ' 卡号',
    otherCards: '选择其他',
    barredCards: '查看课程卡',
    colon: '',
    deduction: '剩余价值',
    otherWelfareCards: '选择其他',
  },
}

/** The pay page that a studio's own list leads to. */
export const coursePayProfile: PayProfile = {
  payTypes: (terms) => (hasPrice(terms) && !isDigitalOnIos(terms) ? ['card', 'wechat'] : ['card']),
  defaultPayType: () => 'wechat',
  knowsApple: false,
  takesWelfare: ({ course }) => toCents(course.price) >= 0,
  isRefused: (checkout) => checkout.payType === 'wechat' && isDigitalOnIos(checkout),
  isSettled: isSettledWithoutPayment,
  tellsFailedPayment: false,
  showsBarredCard: true,
  words: {
    wechat: '微信支付',
    cardJoint: '--',
    otherCards: '选择其他课程卡',
    barredCards: '选择其他课程卡',
    colon: ':',
    deduction: '扣除剩余价值',
    otherWelfareCards: '选择其他可耗卡',
  },
}
