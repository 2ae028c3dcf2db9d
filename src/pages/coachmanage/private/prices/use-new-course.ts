import { computed, reactive, ref } from 'vue'
import { listOf } from '@/api/answers'
import { coachApi } from '@/api/CoachApi'
import type { CoachPrivateCourse } from '@/api/records/workbench'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { back, toast, usePage } from '@/shell'
import { sameId } from '@/utils/ids'
import { currentOrg } from '../../current-org'
import { pricesOf, type PriceForm } from './prices'
import { usePricing } from './use-pricing'

/** Adds a course of the catalogue in two steps: which one, and at which prices. */
export function useNewCourse() {
  const page = usePage()
  const orgId = currentOrg()
  const [busy, once] = useBusy()
  const pricing = usePricing(orgId)
  const catalogue = useLatest(async () => {
    const exclude_coach_id = page.query.coach_id ?? ''
    return listOf(await coachApi.selectlist({ type: 2, key: 'private-course', exclude_coach_id }, orgId))
  })
  void catalogue.run()

  const index = ref(0)
  const course = computed(() => catalogue.value?.[index.value])
  const isPricing = ref(false)
  const form = ref<PriceForm>({ price: '', onsite_price: '', venues: {} })

  /** "确定" takes the place of this step's button, and must not take the second of two quick taps. */
  async function next() {
    if (!course.value) return
    isPricing.value = true
    await page.wait(500)
  }

  function chooseAgain() {
    isPricing.value = false
    Object.assign(form.value, { price: '', onsite_price: '' })
  }

  let own: CoachPrivateCourse[] = []

  async function add() {
    const { id, price: platformPrice } = course.value!
    const base = form.value.price || String(platformPrice ?? '')
    if (!base) return toast('平台暂未定价，请先联系客服')
    const prices = pricesOf(form.value, base, pricing.value)
    if (!prices) return toast('请输入正确的价格')
    const added = own.find(({ course_id }) => sameId(course_id, id))
    const send = added ? coachApi.updateprice : coachApi.addcourse
    await send({ course_id: id, coach_id: added?.coach_id ?? undefined, ...prices }, orgId)
    toast('添加成功')
    await page.wait(500)
    await back()
  }

  /** A course that was added unheard gets the prices typed last: adding it again is refused for ever. */
  async function findUnheard() {
    own = listOf(await coachApi.courselist(orgId, { coach_workbench: 1 }))
    return true
  }

  return reactive({
    catalogue,
    pricing,
    index,
    course,
    isPricing,
    form,
    busy,
    next: () => once(next),
    chooseAgain,
    add: () => once(add, findUnheard),
  })
}
