/*
 * Fills a form for one kind of bank account, from the loaded account or from nothing, and saves
 * it. `record` has to be answered before `submit` does anything; then the form is checked, sent,
 * and the page left. When an earlier answer was lost, `isStillDue` looks whether the account has
 * arrived after all.
 */
import { reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import { settlementTypes } from '@/api/records/settlement'
import type { AccountRequest } from '@/api/records/workbench'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { back, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId, sameId } from '@/utils/ids'
import { accountOf, isUnderReview } from '../../../bank-accounts'
import { currentOrg } from '../../../current-org'
import { complaintAbout, fieldsOf, requestOf } from './account-form'

/** Binds a new account, or changes the one that the address names, once that has loaded. */
export function useAccountForm() {
  const page = usePage()
  const { type, card_id } = page.query
  const kind = Number(type)
  const orgId = currentOrg()
  const [, once] = useBusy()
  const fields = fieldsOf(kind)
  const form = ref<AccountRequest>({})

  const record = useLatest(async () => {
    const accounts = knownId(card_id) ? listOf(await coachApi.getbank(orgId)) : []
    // Without a match this spreads undefined and gives an empty form. A match is copied whole, so
    // its `id` goes back with the save.
    form.value = { ...accounts.find(({ id }) => sameId(id, card_id)) }
    // A mobile that the account already has is kept; the coach's own fills an empty one.
    if (kind === settlementTypes.flexible) form.value.mobile ||= useAppStore().coachMobile
  })
  void record.run()

  async function finish() {
    toast('提交成功')
    await page.wait(500)
    await back()
  }

  async function submit() {
    // Before the record is known, the form would lack the `id` of the account being changed.
    if (!record.answered) return
    const complaint = complaintAbout(form.value, kind)
    if (complaint) return toast(complaint)
    await coachApi.savebank(requestOf(form.value, type), orgId)
    await finish()
  }

  /** An account that arrived unheard is under review. Whoever has changed it since hears so from the studio. */
  async function isStillDue() {
    const account = accountOf(listOf(await coachApi.getbank(orgId)), kind)
    const hasArrived = isUnderReview(account) && fields.every(({ key }) => account?.[key] === form.value[key])
    // True means that the form must still be sent. Otherwise `finish` ends the page as after a
    // normal save, and its empty result says that nothing is due.
    return !hasArrived || finish()
  }

  return reactive({ record, form, fields, submit: () => once(submit, isStillDue) })
}
