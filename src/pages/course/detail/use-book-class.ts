import { reactive } from 'vue'
import type { CoursePlan } from '@/api/records/classes'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { dialog, push } from '@/shell'
import { useAppStore } from '@/store'
import { hasDefaultNickname } from '@/utils/member'
import { wholeMinutes } from '@/utils/time'

type Times = Pick<CoursePlan, 'start_at_five' | 'start_at_five_msg' | 'order_notify_time'>

/** What a member should know who books a class at the last moment; empty when there is time enough. */
export function lateWarning({ start_at_five, start_at_five_msg, order_notify_time }: Times): string {
  if (wholeMinutes(start_at_five) > -5) return start_at_five_msg
  if (wholeMinutes(order_notify_time) >= 0) return '课程已经临近，请确保有充足的时间准备，预约后不可取消'
  return ''
}

/** The way to the checkout. Coaches call their members by name, so a member without one is asked for it first. */
export function useBookClass(given: { biz_id?: string; partner_id?: string }) {
  const store = useAppStore()
  const [, once] = useBusy()
  const booking = reactive({
    /** The member is asked for a nickname (`NicknameModal`); undefined until it is needed. */
    isNaming: undefined as boolean | undefined,
    book: (plan: CoursePlan) => once(() => lead(plan)),
  })

  async function lead(plan: CoursePlan) {
    if (!needLogin()) return
    if (hasDefaultNickname(store.userInfo)) {
      booking.isNaming = true
      return
    }
    const warning = lateWarning(plan)
    if (warning && !(await dialog({ title: '提示', content: warning }))) return
    await push('/pages/course/pay/index', {
      id: plan.id,
      biz_id: given.biz_id || undefined,
      partner_id: given.partner_id || undefined,
    })
  }
  return booking
}
