import { listOf } from '@/api/answers'
import { partnerApi } from '@/api/PartnerApi'
import type { AccountBinding, WithdrawAccountOption } from '@/api/records/partner-income'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { backOrHome, toast, usePage } from '@/shell'

/** Binds an account of one kind, under the platform's terms for that kind. */
export function useBinding(type: number) {
  const page = usePage()
  const [, once] = useBusy()
  const option = useLatest(async () =>
    listOf(await partnerApi.getPartnerWithdrawList()).find(({ account_type }) => account_type === type),
  )
  void option.run()

  /** Stays busy until the page has gone back, so that a tap in that second sends nothing. */
  const bind = (
    fieldsFor: (option: WithdrawAccountOption) => Omit<AccountBinding, 'account_config_id'>,
    success: string,
  ) =>
    once(async () => {
      const terms = option.value ?? (await option.run())
      if (!terms) return option.failed || toast('暂未开放')
      try {
        await partnerApi.partnerBind({ ...fieldsFor(terms), account_config_id: terms.account_config_id })
      } catch (error) {
        return tellRefusal(error)
      }
      toast(success)
      await page.wait(1000)
      await backOrHome()
    })

  return { option, bind }
}
