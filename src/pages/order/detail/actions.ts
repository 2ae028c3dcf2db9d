/*
 * Decides which actions a member is offered for a booking. The status of the last item leads: 20
 * is booked, 40 attended, 10 queued; the kind of class, its places and the clock do the rest.
 * First showFooter says whether there is anything to offer, and only then does actionsOf test each
 * action by itself. Nothing is stored, so the same booking can give another list some minutes
 * later.
 */
import type { BookingOrder } from '@/api/records/bookings'
import { wholeMinutes } from '@/utils/time'
import { currentItem } from '../booking'

/** What a member can do with a booking, in the order of its buttons. */
export const actionNames = {
  sign: '签到上课',
  appraise: '去评价',
  readAppraisal: '查看评价',
  discuss: '进入讨论',
  enter: '进入课堂',
  cancel: '取消预约',
  leaveQueue: '取消排队',
}
/**
 * The records keyed by Action must have an entry for each name, so a new name doesn't compile
 * until it has its condition.
 */
export type Action = keyof typeof actionNames

const isPrivate = ({ type }: BookingOrder) => type === 2
const statusOf = (booking: BookingOrder) => currentItem(booking)?.status

/**
 * A private class goes by its status, others by the places left, whatever their status: a group
 * class at 40 with has_order 1 can still be cancelled. Without items the answer is no, even with
 * places.
 */
function canCancelBooking(booking: BookingOrder): boolean {
  const status = statusOf(booking)
  if (status === undefined) return false
  return isPrivate(booking) ? status === 5 || status === 20 : booking.has_order > 0
}

const canCancelQueue = (booking: BookingOrder) => statusOf(booking) === 10

/** The room stays open for a while after the class. */
function isRoomOpen(booking: BookingOrder): boolean {
  const minutesOver = wholeMinutes(booking.course_detail.end_at)
  // The limit itself is outside: a group room is open at 4 minutes and closed at 5, a private one
  // open at 29 and closed at 30. Until the class is marked as over, the clock doesn't matter.
  return !booking.is_course_over || minutesOver < (isPrivate(booking) ? 30 : 5)
}

/** Otherwise nothing is left to do, though room and chat may still be open. */
function showFooter(booking: BookingOrder): boolean {
  const { classroom_type, comment_status, is_course_over } = booking
  const status = statusOf(booking)
  const isLiveAhead = classroom_type === 1 && (status === 20 || (status === 40 && !is_course_over))
  const hasAppraisal = status === 40 && [1, 2].includes(comment_status)
  return isLiveAhead || hasAppraisal || canCancelBooking(booking) || canCancelQueue(booking)
}

/** `chatIsValid`: the group chat of the class is still open. */
export function actionsOf(booking: BookingOrder, chatIsValid = false): Action[] {
  if (!showFooter(booking)) return []

  const { classroom_type, classroom_id, course_class_mode, comment_status, is_course_over } = booking
  const status = statusOf(booking)
  const isBooked = status === 20
  const isAttended = status === 40
  const isLive = classroom_type === 1
  const isInPerson = course_class_mode === 2 || course_class_mode === 3
  // An in-person class that has a room of the studio gets no sign-in here; an online one always
  // counts.
  const signsHere = isLive || (!classroom_id && isInPerson)

  const can: Record<Action, boolean> = {
    sign: isBooked && signsHere,
    appraise: isAttended && is_course_over && comment_status === 1,
    readAppraisal: isAttended && is_course_over && comment_status === 2,
    discuss: Boolean(currentItem(booking)?.sign_at) && chatIsValid,
    enter: isAttended && isLive && course_class_mode === 1 && isRoomOpen(booking),
    cancel: canCancelBooking(booking),
    leaveQueue: canCancelQueue(booking),
  }
  // Object.keys gives the order in which `can` is written, so moving a line there moves the action
  // in the list.
  return (Object.keys(can) as Action[]).filter((action) => can[action])
}
