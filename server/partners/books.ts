import type { CommissionSource } from '../../src/api/records/partner-sales.ts'
import type { Partner } from './partners.ts'

export interface Customer {
  id: number
  name: string
  mobile: string
  joinedAt: number
}

/** A payment of a partner's customer or, below 0, a refund. */
export interface PartnerSale {
  id: number
  partner: Partner
  customer: Customer
  source: CommissionSource
  businessType: number
  /** What reached the studio. */
  cents: number
  appleFee?: number
  at: number
  /** "YYYY-MM" */
  month: string
}

/** Whom a partner has brought, and what they bought. */
export interface Book {
  customers: Customer[]
  sales: PartnerSale[]
}
