/*
 * Loads the coach's private courses whenever the page is shown, and lets one be repriced or
 * removed. `edit` copies a course's prices into `form`; `save` turns that form back into a request
 * with the help of `pricing`, which decides what prices are asked for. Both changes load the list
 * again afterwards, and both run through the same `once`.
 */
import { reactive, ref, shallowRef } from 'vue'
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import type { CoachPrivateCourse } from '@/api/records/workbench'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { dialog, onShow, toast } from '@/shell'
import { currentOrg } from '../../current-org'
import { formatPrice, priceFormOf, pricesOf, type PriceForm } from './prices'
import { usePricing } from './use-pricing'

/** The private courses that a coach offers. One at a time has its prices changed, in a form of its own. */
export function useOwnCourses() {
  const orgId = currentOrg()
  const [, once] = useBusy()
  const pricing = usePricing(orgId)
  const courses = useLatest(async () => listOf(await coachApi.courselist(orgId, { coach_workbench: 1 })))
  onShow(() => courses.run())

  const isEditing = ref(false)
  const edited = shallowRef<CoachPrivateCourse>()
  const form = ref<PriceForm>({ price: '', onsite_price: '', venues: {} })

  function edit(course: CoachPrivateCourse) {
    edited.value = course
    form.value = priceFormOf(course)
    isEditing.value = true
  }

  async function save() {
    if (!isEditing.value || !edited.value) return
    const { course_id, coach_id, reference_price } = edited.value
    // An empty default price falls back to the course's reference price, so the coach is asked for
    // one only when neither gives any text.
    const base = form.value.price || formatPrice(reference_price)
    if (!base) return toast('请输入默认价格')
    const prices = pricesOf(form.value, base, pricing.value, formatPrice)
    if (!prices) return toast('请输入正确的价格')
    await coachApi.updateprice({ course_id, coach_id: coach_id ?? undefined, ...prices }, orgId)
    toast('修改成功')
    // Another course may have been opened while the request was under way. `edited` then holds a
    // different id, and its form stays open.
    if (edited.value.course_id === course_id) isEditing.value = false
    void courses.run()
  }

  async function remove({ course_id }: CoachPrivateCourse) {
    if (!(await dialog({ title: '确认删除吗？' }))) return
    await coachApi.deletecourse({ course_id }, orgId)
    toast('删除成功')
    await courses.run()
  }

  return reactive({
    courses,
    pricing,
    isEditing,
    edited,
    form,
    edit,
    save: () => once(save),
    remove: (course: CoachPrivateCourse) => once(() => remove(course)),
  })
}
