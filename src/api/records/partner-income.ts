import type { Amount, Id } from '../types'
import type { SettlementAccountType } from './settlement'

export interface PartnerBalance {
  id?: number
  balance?: Amount | null
  /** In withdrawals that aren't paid yet. */
  withdraw_amount?: Amount | null
  unsettled_amount?: Amount | null
  /** All income so far. */
  settlement_total?: Amount | null
}

export interface BalanceChange {
  id: number
  title: string
  /** Above 0 for income. */
  amount: Amount
  /** After the change. */
  balance: Amount
  created_at: string
}

/** A kind of account that the platform pays out to, and the partner's own of that kind. */
export interface WithdrawAccountOption {
  account_type: SettlementAccountType
  /** 1 offered to partners. */
  status: number
  /** 1: the flexible-work platform can be used. */
  platform_status?: number | null
  account_remark?: string | null
  /** Working days that the review of a withdrawal takes. */
  review_duration?: number | null
  /** 0: the partner signs with the flexible-work platform first, by the code at `qrcode_url`. */
  sign_type?: number | null
  qrcode_url?: string | null
  account_config_id: Id
  platform_id?: Id | null
  account?: PartnerAccount | null
}

export interface PartnerAccount {
  /** 1 opened, 0 under review, -1 rejected, -2 void since the platform changed its provider. */
  status?: number
  /** Why it was rejected, as HTML. */
  remark?: string | null
  account_name?: string | null
  account_number?: string | null
  account_bank?: string | null
  phone?: string | null
}

export interface AccountBinding {
  account_config_id: Id
  account_name?: string
  account_number?: string
  account_bank?: string
  id_card?: string
  phone?: string
  bank_account_type?: string
  platform_id?: Id | null
  relation_type?: 1
}

export interface WithdrawRequest {
  amount: Amount
  /** Of the balance. */
  account_id: Id
  type: SettlementAccountType
  /** Paths of the invoices, for a corporate account. */
  files?: string[]
}

export interface PartnerWithdrawOrder {
  amount: Amount
  /** 1 awaiting payment, 2 paid, -1 cancelled, -2 refused. */
  status: number
  account_number?: string | null
  remark?: string | null
  refuse_remark?: string | null
  created_at: string
}
