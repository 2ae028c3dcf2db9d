import { shallowRef } from 'vue'
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import { accountStatus } from '@/api/records/settlement'
import type { CoachBankAccount } from '@/api/records/workbench'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow } from '@/shell'
import { currentOrg } from './current-org'

export const invoiceTip = '需提供「服务费类」电子发票，由平台全额打款'

/** Of several accounts of one kind the first counts. */
export const accountOf = (accounts: CoachBankAccount[] | undefined, kind: number) =>
  accounts?.find(({ type }) => Number(type) === kind)

export const isOpened = (account?: CoachBankAccount) => account?.status === accountStatus.opened
export const isUnderReview = (account?: CoachBankAccount) => account?.status === accountStatus.underReview

/** The coach's accounts, asked for at every show. An empty answer takes none away. */
export function useBankAccounts() {
  const orgId = currentOrg()
  const accounts = shallowRef<CoachBankAccount[]>([])
  const latest = useLatest(coachApi.getbank)
  onShow(async () => {
    const found = listOf(await latest.run(orgId))
    if (found.length) accounts.value = found
  })
  return accounts
}
