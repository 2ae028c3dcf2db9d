import type { AppOrderData } from '@/platform/payment'
import type { Amount, Id } from '../types'

export type { AppOrderData }

/** How money is paid, as orders and their records name it. */
export const channels = {
  courseCard: 10,
  balance: 20,
  wechat: 30,
  alipay: 40,
  unionCard: 50,
  apple: 60,
  platform: 70,
  /** A card of an outside provider. */
  welfareCard: 'card',
} as const
type Channels = typeof channels
export type PaymentChannel = Channels[keyof Channels]

export type OrderPayment =
  | { channel: Channels['courseCard']; member_course_card_id: Id }
  | { channel: Channels['welfareCard']; biz_id: string; card_id: Id }
  | { channel: Channels['balance' | 'wechat' | 'apple'] }

export interface TradeInfo {
  /** There when the order is to be paid with WeChat Pay. */
  app_order_data?: AppOrderData
  prepay_data?: unknown
  /** Goes along with an Apple purchase as its user name. */
  out_trade_no?: string
  /** Never sent by the server: the selling page adds the Apple product. */
  product_id?: string
}

export interface CreatedOrder {
  id: number
  /** The server settled the order itself. */
  success?: boolean
  trade_info?: TradeInfo
  price?: Amount
  actual_price?: Amount
  actual_total?: Amount
}

/** Where an order comes from: 3 the iOS app, 4 the app on other phones. */
export type AppSource = 3 | 4

/** What every order carries besides its goods. */
export type OrderExtra = { app_id: string }

/** The member's right to pay with welfare cards at an organisation. */
export interface CardProvider {
  /** Empty: no such right. */
  biz_id: string
  /** The member may join the provider's activity. */
  authorizable?: boolean
}

export interface ConsumeCard {
  id: number
  provider_id: number
  set_name: string
  /** Its number at the provider; 0 or empty when it has none. */
  original_id?: Id
  balance: Amount
  /** What one place takes from the card. */
  consume_amount: Amount
  /** Of a private class: what the card really pays, and what is then left to pay in money. */
  actual_consume_amount?: Amount
  need_pay_amount?: Amount
  /** Paying this much or more needs a code by SMS. */
  exemption_amount?: Amount
}

export interface ConsumeCardList {
  cards?: ConsumeCard[]
  error?: 'consume_limited' | 'frequency_limited' | (string & {})
  error_info?: { duration: string }
  /** Percent of the price that cards may pay. */
  consume_ratio?: Amount
  /** 1 the card pays a part, 2 a welfare place at a fixed amount. */
  order_type?: 1 | 2
}

/** A deduction that a price was worked out with. */
export interface Privilege {
  id?: number
  amount: Amount
  detail?: { set_name: string; original_id?: Id; card_id?: number; amount?: Amount }
}

export interface PriceCalculation {
  price?: Amount
  actual_price?: Amount
  actual_total?: Amount
  privilege_total?: Amount
  all_privilege_total?: Amount
  privileges?: Privilege[]
  /** Deductions that the server proposes. */
  pre_privileges?: Privilege[]
  installment_items?: { amount: Amount }[]
  /** Deposit of an instalment contract. */
  performance_price?: Amount
}

/** What an Apple purchase left behind, for the server to confirm. */
export interface ApplePurchase {
  out_trade_no: string
  receipt_data: string
  transaction_id: string
}
