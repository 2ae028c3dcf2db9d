import type { WithdrawAccountOption } from '@/api/records/partner-income'
import { accountStatus, settlementTypes } from '@/api/records/settlement'

export const isCorporate = (option: WithdrawAccountOption) =>
  option.account_type === settlementTypes.corporate
export const isFlexible = (option: WithdrawAccountOption) => option.account_type === settlementTypes.flexible

/** Money can go there. */
export function canReceive(option: WithdrawAccountOption): boolean {
  if (isCorporate(option)) return Boolean(option.account)
  return isFlexible(option) && option.account?.status === accountStatus.opened
}

/** The withdrawal page lists it, if only to say why money can't go there yet. */
export const isUsable = (option: WithdrawAccountOption) =>
  Boolean(option.account) && (isCorporate(option) || (isFlexible(option) && option.platform_status === 1))

/** The platform has left the provider that the account is with. */
export const isVoid = (option: WithdrawAccountOption) =>
  isFlexible(option) && (option.platform_status === 0 || option.account?.status === accountStatus.void)
