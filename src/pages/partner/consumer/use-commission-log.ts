/*
 * Loads one kind of commission for one month and keeps the choices that lead to the request. The
 * role and month decide which kinds are offered, and an index into them is the chosen kind. The
 * picks build on one another, from month to kind to counsellor: each resets the narrower choices,
 * and the last one starts a single request for them all.
 */
import { computed, reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { partnerApi } from '@/api/PartnerApi'
import type { CommissionRecord, QuarterCommissionSummary } from '@/api/records/partner-sales'
import { useLatest } from '@/hooks/asking/use-latest'
import type { Query } from '@/shell'
import { monthOf } from '@/utils/time'
import { readRole } from '../roles'
import { isSummary, offeredKinds } from './commission-kinds'
import { useCounsellors } from './use-counsellors'

/** One kind of a month's commission, row by row. */
export function useCommissionLog({ date, sale_type }: Query) {
  const role = readRole()
  const counsellors = useCounsellors()
  const month = ref(monthOf(date))
  const kinds = computed(() => offeredKinds(role, month.value))
  // The wanted kind is looked up once, among those of the opening month. One that isn't offered
  // gives -1, which becomes 0, the first kind.
  const wanted = kinds.value.findIndex(({ type }) => type === sale_type)
  const chosen = ref(Math.max(0, wanted))
  const kind = computed(() => kinds.value[chosen.value]!)

  /** An answer keeps its kind and month, so that its rows are never drawn as those of the next question. */
  const shown = useLatest(async () => {
    // The counsellors must be there before their id is read for the request. For other roles the
    // options stay empty and the id undefined.
    if (role.isCounsellor) await counsellors.load()
    const asked = { month: month.value, type: kind.value.type }
    const asSummary = isSummary(role, kind.value)
    const answer = await partnerApi.saleLog({
      month: asked.month,
      commission_type: kind.value.value,
      counselor_id: counsellors.id,
      counselor_type: asSummary ? 1 : undefined,
    })
    const summary = asSummary ? ((answer || {}) as QuarterCommissionSummary) : undefined
    return { ...asked, summary, rows: listOf(answer as CommissionRecord[]) }
  })
  void shown.run()

  function pickCounsellor(index: number) {
    counsellors.chosen = index
    return shown.replace()
  }

  function pickKind(index: number) {
    chosen.value = index
    return pickCounsellor(0)
  }

  // The index can't outlive its month: for a counsellor, 2 is the quarter in June but the
  // deduction in July.
  function pickMonth(picked: string) {
    month.value = picked
    return pickKind(0)
  }

  return reactive({ month, kinds, chosen, kind, counsellors, shown, pickCounsellor, pickKind, pickMonth })
}
