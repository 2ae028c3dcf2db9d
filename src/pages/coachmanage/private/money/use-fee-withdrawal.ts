/*
 * Runs the form with which a coach withdraws course fees. The chosen `index` decides the method,
 * and the method decides the account, the days and whether invoices go along. Each show loads the
 * figures and the accounts again, while the typed amount stays. `submit` checks the input and
 * hands the request to `useWithdrawal`.
 */
import { computed, reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import { settlementTypes } from '@/api/records/settlement'
import type { CoachWithdrawal } from '@/api/records/workbench'
import { useLatest } from '@/hooks/asking/use-latest'
import type { UploadedFile } from '@/hooks/outside/use-upload'
import { useWithdrawal } from '@/hooks/trade/use-withdrawal'
import { onShow, toast } from '@/shell'
import { isMisleading, readAmount } from '@/utils/money'
import { accountOf, isUnderReview } from '../../bank-accounts'
import { currentOrg } from '../../current-org'

/** `days`: working days until the money arrives. */
export const methods = [
  { name: '对公付款', type: settlementTypes.corporate, days: 5, takesInvoices: true },
  { name: '灵工付款', type: settlementTypes.flexible, days: 30, takesInvoices: false },
] as const

/** How much a coach takes out, and to which account. Whether that much is there, the server decides. */
export function useFeeWithdrawal() {
  const orgId = currentOrg()
  const figures = useLatest(coachApi.coursefee)
  const withdrawable = computed(() => figures.value?.withdrawable_price)

  const index = ref(0)
  const method = computed(() => methods[index.value]!)
  const accounts = useLatest(async () => listOf(await coachApi.getbank(orgId)))
  const account = computed(() => accountOf(accounts.value, method.value.type))
  onShow(() => {
    index.value = 0
    void figures.run(orgId)
    void accounts.run()
  })

  const amount = ref('')
  const sum = computed(() => readAmount(amount.value))
  const invoices = ref<UploadedFile[]>([])

  const withdraw = useWithdrawal({
    // The same text for both methods and for every sum, so a withdrawal whose answer was lost also
    // holds up a different one.
    balance: () => `coach in ${orgId}`,
    log: () => '/pages/coachmanage/private/withdraw-log',
    resultPage: '/pages/coachmanage/private/result',
    // A function, so that it gives the days of the method chosen by then, not of the one at setup.
    days: () => method.value.days,
  })

  async function submit() {
    if (!account.value) return toast('请绑定银行卡账号')
    if (isUnderReview(account.value)) return toast('账户审核中')
    if (!amount.value) return toast('请输入提现金额')
    if (isMisleading(amount.value)) return toast('请输入正确的提现金额')
    // Built before it is handed on, so later changes to the form don't alter what is sent.
    // Invoices stay out for the flexible method, even if some were uploaded before the switch.
    const body: CoachWithdrawal = {
      account_id: account.value.id,
      price: amount.value,
      attachment: method.value.takesInvoices ? invoices.value.map(({ path }) => path) : undefined,
    }
    await withdraw(() => coachApi.withdraw(body, orgId))
  }

  // Until the figures arrive `Number(undefined)` is NaN, so `tooMuch` and `isCovered` are both
  // false.
  return reactive({
    index,
    method,
    account,
    amount,
    invoices,
    withdrawable,
    balance: computed(() => figures.value?.balance),
    tooMuch: computed(() => sum.value > Number(withdrawable.value)),
    isCovered: computed(() => sum.value > 0 && sum.value <= Number(withdrawable.value)),
    // A missing figure or the number 0 empties the field.
    takeAll: () => (amount.value = String(withdrawable.value || '')),
    submit,
  })
}
