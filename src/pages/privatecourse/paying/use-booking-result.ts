import { computed, ref, watch } from 'vue'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import type { BookingOrder } from '@/api/records/bookings'
import type { Id } from '@/api/types'
import { doubts } from '@/hooks/trade/doubts'
import { useOrderPoll } from '@/hooks/trade/use-order-poll'

interface Outcome {
  state: 'success' | 'failed' | 'waiting'
  title: string
  text: string
  tip?: string
}

const waitsForCoach = 5
/** A quick coach may have answered before the page asks. */
const confirmed: unknown[] = [20, 40]
const lostItsTime = 9
const cancelled = -20

const cancelTip = '*开课前1小时以上可以取消预约，支持退款'
const refundTip = '*预约失败将自动退款'

const statusOf = (order?: BookingOrder) => order?.items?.[0]?.status

/** `submitted`: the page's own words for an order that waits for its coach. */
export function outcomeOf(status: number | undefined, submitted: Pick<Outcome, 'title' | 'text'>): Outcome {
  if (status === waitsForCoach) return { ...submitted, state: 'success', tip: cancelTip }
  if (confirmed.includes(status)) {
    return { state: 'success', title: '预约成功', text: '教练已确认预约，请按时上课', tip: cancelTip }
  }
  if (status === lostItsTime) {
    return { state: 'failed', title: '预约失败', text: '该时间已被预约，系统稍后自动退款', tip: refundTip }
  }
  return {
    state: status === cancelled ? 'failed' : 'waiting',
    title: '查询超时',
    text: '查询超时，请稍后在订单详情内查看结果',
    tip: refundTip,
  }
}

/** Asks for some seconds whether an order has reached its coach. */
export function useBookingResult(id: Id, hall_id: Id, submitted: Pick<Outcome, 'title' | 'text'>) {
  const poll = useOrderPoll('booking', id, () => privateCourseApi.resultDetail({ id, hall_id }), {
    plan: 'short',
    until: (order) => outcomeOf(statusOf(order), submitted).state === 'success',
  })

  const booking = ref<BookingOrder>()
  watch(
    () => poll.answer,
    (order) => {
      // An answer without items takes nothing back that an earlier one has said.
      if (!booking.value || order?.items?.length) booking.value = order
      // Its money goes back, and the member will want another time.
      if (statusOf(order) === lostItsTime) doubts.settle('booking', id)
    },
  )

  return {
    poll,
    booking,
    waitText: computed(() => `请耐心等待，倒计时 ${poll.left}s`),
    outcome: computed(() => outcomeOf(statusOf(booking.value), submitted)),
  }
}
