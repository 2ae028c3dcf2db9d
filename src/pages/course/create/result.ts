import type { BookingOrder } from '@/api/records/bookings'

interface Result {
  state: 'success' | 'failed' | 'waiting'
  title: string
  text: string
  tip?: string
}

const booked: Result = {
  state: 'success',
  title: '预约成功！',
  text: '课程已预约，请按时签到上课哦',
  tip: '开课前1小时以上可以取消预约，支持退款',
}
const failed: Result = {
  state: 'failed',
  title: '预约失败',
  text: '名额已满，预约失败，系统稍后自动退款',
  tip: '预约失败将自动退款',
}
const open: Result = {
  state: 'waiting',
  title: '查询超时',
  text: '查询超时，请稍后在订单详情内查看结果',
  tip: '预约失败将自动退款',
}
const results: Record<number, Result> = { 20: booked, 9: failed, [-20]: failed, 2: open, 0: open }

const statusOf = (order?: BookingOrder) => order?.items?.[0]?.status ?? 2

/** The server has made up its mind. Until a payment has reached it, the order is still to be paid. */
export const isSettled = (order: BookingOrder) => ![0, 2, 3].includes(statusOf(order))

export const isUnpaid = (order?: BookingOrder) => statusOf(order) === 3

/** What became of a booking. For the rarer ends the server has the words. */
export const bookingResult = (order?: BookingOrder): Result =>
  results[statusOf(order)] ?? {
    state: 'waiting',
    title: order?.display_status_name ?? '',
    text: order?.display_tips ?? '',
  }
