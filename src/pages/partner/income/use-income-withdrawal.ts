/*
 * Holds the state of a partner's withdrawal: the account with its balance, the options for
 * receiving money, the entered amount and the invoices. Account and options load separately
 * whenever the page is shown, and isReady brings them together with the amount. submit runs only
 * when that holds, builds the request and hands it to useWithdrawal, which gets the account's key,
 * log address and review days as functions, because they aren't known until the answers are in.
 */
import { computed, reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { partnerApi } from '@/api/PartnerApi'
import type { WithdrawAccountOption, WithdrawRequest } from '@/api/records/partner-income'
import type { Amount } from '@/api/types'
import { useLatest } from '@/hooks/asking/use-latest'
import type { UploadedFile } from '@/hooks/outside/use-upload'
import { useWithdrawal } from '@/hooks/trade/use-withdrawal'
import { onShow, toast } from '@/shell'
import { readAmount } from '@/utils/money'
import { isCorporate, canReceive, isUsable } from '../settlement-options'

/** How much a partner takes out of the balance, and where it goes. */
export function useIncomeWithdrawal() {
  const account = useLatest(() => partnerApi.getAccountDetail())
  const balance = computed(() => account.value?.balance)

  const options = ref<WithdrawAccountOption[]>([])
  const index = ref(0)
  // A reload can shorten the list, so an index beyond its end falls back to the first option. With
  // no options this is undefined.
  const chosen = computed(() => options.value[index.value] ?? options.value[0])
  const offered = useLatest(partnerApi.getPartnerWithdrawList)
  async function loadOptions() {
    const answer = listOf(await offered.run())
    // An empty answer keeps the options already on the screen, whereas one whose options are all
    // unusable clears them.
    if (answer.length) options.value = answer.filter(isUsable)
  }
  onShow(() => {
    void account.run()
    void loadOptions()
  })

  /** The whole balance goes back as the server wrote it. */
  const entered = ref<{ text: string; amount: Amount }>({ text: '', amount: NaN })
  // Typing goes through the setter, so that the text stays as typed and its amount is read anew at
  // each change.
  const text = computed({
    get: () => entered.value.text,
    set: (typed) => (entered.value = { text: typed, amount: readAmount(typed) }),
  })
  // Sets text and amount together, past the setter, so the balance isn't parsed again. A missing
  // or zero balance leaves the entry alone.
  function takeAll() {
    if (balance.value && Number(balance.value))
      entered.value = { text: String(balance.value), amount: balance.value }
  }

  const invoices = ref<UploadedFile[]>([])
  // NaN, the amount before anything is entered, is not greater than the balance, so an empty field
  // isn't marked as too much.
  const tooMuch = computed(() => Number(entered.value.amount) > Number(balance.value))
  const isReady = computed(() => {
    const { amount } = entered.value
    // Both limits are compared as numbers, since amounts may be texts. With a balance of 100, 100
    // is covered, but 0 and 100.01 are not; NaN fails both comparisons.
    const isCovered = Number(amount) > 0 && Number(amount) <= Number(balance.value)
    // The check for an id is what lets accountId do without one of its own: submit reaches it only
    // past isReady.
    return isCovered && account.value?.id != null && !!chosen.value && canReceive(chosen.value)
  })

  // The account is the one whose balance is on the screen, whatever the page's address names.
  const accountId = () => account.value!.id!
  const withdraw = useWithdrawal({
    // The key carries the account's id, which keeps withdrawals from different accounts apart.
    balance: () => `partner ${accountId()}`,
    log: () => `/pages/partner/income/withdraw-log?account_id=${accountId()}`,
    resultPage: '/pages/partner/income/result',
    days: () => chosen.value?.review_duration,
  })

  async function submit() {
    if (!isReady.value) return
    const option = chosen.value!
    // This comes after the silent check, so the complaint about invoices appears when all else is
    // in order.
    if (isCorporate(option) && !invoices.value.length) return toast('请上传发票')
    const body: WithdrawRequest = {
      amount: entered.value.amount,
      account_id: accountId(),
      type: option.account_type,
      files: isCorporate(option) ? invoices.value.map(({ path }) => path) : undefined,
    }
    await withdraw(() => partnerApi.withdrawcreate(body))
  }

  // Asks again just for what failed, so that a good answer isn't loaded twice.
  function retry() {
    if (account.failed) void account.retry()
    if (offered.failed) void loadOptions()
  }

  return reactive({
    balance,
    text,
    tooMuch,
    options,
    index,
    chosen,
    invoices,
    isReady,
    /** Until the server has answered, nobody knows that there is no account. */
    knowsOptions: computed(() => offered.answered),
    failed: computed(() => [account, offered].some(({ failed, answered }) => failed && !answered)),
    lacksLogin: computed(() => account.lacksLogin),
    takeAll,
    submit,
    retry,
  })
}
