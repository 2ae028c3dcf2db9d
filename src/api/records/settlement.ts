/** The kinds of account that coaches and partners are paid out to. */
export const settlementTypes = {
  /** Held with an outside platform for flexible work, which keeps a fee. */
  flexible: 1,
  /** A company's, paid against an invoice. */
  corporate: 2,
} as const

export type SettlementAccountType = (typeof settlementTypes)[keyof typeof settlementTypes]

/** Only a partner's flexible-work account is ever rejected, or void because the platform changed its provider. */
export const accountStatus = { opened: 1, underReview: 0, rejected: -1, void: -2 }
