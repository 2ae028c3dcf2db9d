/*
 * Loads the class and the four things that decide how it can be paid: account, cards, coupons and
 * welfare cards. Each is a request of its own that can be run again alone, while load runs them
 * all in order.
 */
import { listOf, recordOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import type { CoursePlan } from '@/api/records/classes'
import { homeApi } from '@/api/HomeApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePage } from '@/shell'
import { couponUse, type Welfare } from './checkout'

/** The class, and all that the member has to pay for it. */
export function usePaymentMeans() {
  const { id = '', biz_id: givenProvider } = usePage().query

  const plan = useLatest(() => hallCourseApi.courseDetail(id).then(recordOf))
  const account = useLatest((of: CoursePlan) => hallCourseApi.accountDetail(of.organization_id))
  const cards = useLatest((of: CoursePlan) =>
    hallCourseApi.courseCard({ course_plan_id: id }, of.hall_id).then(listOf),
  )
  const coupons = useLatest(async (of: CoursePlan) => {
    const { price: course_price, hall_id } = of
    return listOf(await hallCourseApi.coupon({ course_price, hall_id, use_limit: couponUse(of) }, hall_id))
  })
  const welfare = useLatest(async (of: CoursePlan): Promise<Welfare | undefined> => {
    const { organization_id: org_id, hall_id } = of
    // A provider given in the page's address spares the request for one. With neither there is no
    // welfare.
    const biz_id = givenProvider || (await homeApi.getCardProvider({ org_id }))?.biz_id
    if (!biz_id) return undefined
    return { biz_id, ...(await hallCourseApi.memberCourseCard({ biz_id, course_plan_id: id, hall_id })) }
  })

  async function load() {
    // The class comes first, because the others need its hall, organization or price. Without it
    // none of them is asked.
    const found = await plan.run()
    if (found) await Promise.all([account, cards, coupons, welfare].map((means) => means.run(found)))
  }
  return { plan, account, cards, coupons, welfare, load }
}
