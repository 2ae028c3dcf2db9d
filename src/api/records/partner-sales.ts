import type { Amount } from '../types'

/** A partner earns by bringing a customer (drainage) and by closing a sale (transaction). */
export type CommissionSource = 'drainage' | 'transaction'

/** These have a part of each source. */
export type CompoundCommission = 'teacher' | 'city' | 'quarter' | 'year' | 'deduct'

export type CommissionType = CommissionSource | CompoundCommission

type CommissionFigure = `${CommissionType | `${CompoundCommission}_${CommissionSource}`}_commission`

export interface MonthlyPerformance extends Partial<Record<CommissionFigure, Amount | null>> {
  /** Any day of the month. */
  date: string
  /** 1 settled; else the commission is an estimate. */
  status?: number
  order_sales?: Amount | null
  order_drainage_sales?: Amount | null
  order_transaction_sales?: Amount | null
  member_count?: number | null
  pay_member_count?: number | null
  estimated_commission?: Amount | null
}

/** A member's payment, or a refund. */
export interface ConsumptionRecord {
  id: number
  business_type: number
  /** With a minus for a refund. */
  total_fee: Amount
  name?: string | null
  complete_at?: string | null
  order_fee?: Amount | null
  /** What Apple kept. */
  service_fee?: Amount | null
}

/** Which fields a row carries depends on the kind of commission. */
export interface CommissionRecord {
  /** 0 being calculated, 1 settled. */
  status?: number | null
  business_type?: number
  member_id?: number
  /** Of the member. */
  name?: string | null
  /** Of a counsellor in the mentor's team. */
  partner_name?: string | null
  order_count?: number | null
  total_fee?: Amount | null
  settlement_fee?: Amount | null
  /** Of a deduction: whose commission it takes back and how much, for how many refunds of what sum. */
  brokerage_type?: number
  settlement_total?: Amount | null
  count?: number | null
  actual_total?: Amount | null
  order_at?: string | null
  settlement_at?: string | null
  complete_at?: string | null
}

/** A mentor's quarter or year: what they sold as a counsellor, and what their team did. */
export interface QuarterCommissionSummary {
  status?: number | null
  counselor_total_fee?: Amount | null
  teacher_total_fee?: Amount | null
  counselor_settlement_fee?: Amount | null
  teacher_settlement_fee?: Amount | null
  settlement_at?: string | null
}
