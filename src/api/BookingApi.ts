/*
 * Covers a class booking from its listing to sign-in or cancellation, and the matching class lists
 * and sign-ins of staff. Methods that act inside one studio pass their path through `inHall`, and
 * the coach's class detail goes through `inOrg`; the rest send the bare path. Callers therefore
 * need the hall or organisation id of the record at hand, besides the record's own id. Results are
 * returned as they arrive, and nothing is cached, so a list has to be fetched again after a
 * sign-in or cancellation to show the change.
 */
import { memberRequest } from '@/ums'
import type { CoachActivityClass } from './records/activities'
import type { CoursePlan } from './records/classes'
import type { CoachCoursePlan, ManagerCoursePlan } from './records/workbench'
import { inHall, inOrg } from './scope'
import type { Amount, Id, PagedList, PageQuery } from './types'
import type { BookingOrder } from './records/bookings'

/**
 * Holds bare paths only. The hall or organisation is added at the time of the call, so a path
 * taken from `bookingApi.urls` lacks that scope.
 */
const urls = {
  getBookingList: 'hall/member/member/course-plan-orders/new-list',
  getBookingDetail: 'hall/member/member/course-plan-orders/detail',
  memberSignIn: 'hallcore/course/member/course-plan-order/sign-in',
  signqr: 'hall/member/member/course-plan-orders/sign-in-qrcode',
  toSignList: 'hall/member/member/course-plan-orders/to-sign-list',
  cancelBooking: 'hallcore/course/member/course-plan-order/cancel',
  cancelQueue: 'hallcore/course/member/course-plan-order/queue-cancel',
  getCoachCourseList: 'hall/course/member/coach-course-plan/list',
  coashCourseDetail: 'hall/course/member/coach-course-plan/detail',
  coachSignIn: 'hall/course/member/coach-course-plan/sign-in',
  coachSignOut: 'hall/course/member/coach-course-plan/sign-out',
  getEventCourseList: 'event/member/activity-user/class-list',
  getManagerCourseList: 'hall/course/member/manager-course-plan/list',
  managerEnterRoom: 'hall/course/member/manager-course-plan/enter-room',
  getInspectorList: 'event/member/activity-user/inspector-list',
  newInspectorSignIn: 'event/member/activity-user/add-member',
}

/** The member's bookings, and the class lists of coaches, managers and inspectors. */
export const bookingApi = {
  urls,

  // `mode` is required, while status and hall merely narrow the list.
  getBookingList: (query: PageQuery & { mode: Id; status?: Id; hall_id?: Id }) =>
    memberRequest.get<PagedList<BookingOrder>>(urls.getBookingList, { params: query }),
  getBookingDetail: (query: { id: Id; hall_id: Id }) =>
    memberRequest.get<BookingOrder>(urls.getBookingDetail, { params: query }),
  /** Takes the id of a booking's item. */
  memberSignIn: (id: Id, hallId: Id, orgId?: Id) =>
    memberRequest.post(inHall(urls.memberSignIn, hallId), { id }, { params: { org_id: orgId } }),
  /** The member's classes that a studio's own code signs in today. */
  toSignList: (codeId: Id) =>
    memberRequest.get<ToSignList>(urls.toSignList, { params: { qrcode_id: codeId } }),
  /** The text of the QR code that signs the member in at the studio. */
  signqr: (body: { order_id: Id }, hallId: Id) =>
    memberRequest.post<{ url: string }>(inHall(urls.signqr, hallId), body),
  // Works on the order and a number, whereas `cancelQueue` works on a single item and a total.
  // Passing an item's id as `order_id` would type-check, since both are `Id`.
  cancelBooking: (body: { order_id: Id; num: number }, hallId: Id) =>
    memberRequest.post(inHall(urls.cancelBooking, hallId), body),
  cancelQueue: (body: { item_id: Id; total: Amount }, hallId: Id) =>
    memberRequest.post(inHall(urls.cancelQueue, hallId), body),

  getCoachCourseList: (body: PageQuery & { date: string }) =>
    memberRequest.read<PagedList<CoachCoursePlan>>(urls.getCoachCourseList, body),
  // The list above is fetched without a scope, but the detail needs the organisation, so the
  // caller has to keep that id along with the class id.
  coashCourseDetail: (body: { id: Id }, orgId: Id) =>
    memberRequest.read<CoachCoursePlan>(inOrg(urls.coashCourseDetail, orgId), body),
  // Signing in and out take the same two arguments in the same order. Both are of type `Id`, so
  // the compiler won't notice if they are swapped.
  coachSignIn: (id: Id, hallId: Id) => memberRequest.post(inHall(urls.coachSignIn, hallId), { id }),
  coachSignOut: (id: Id, hallId: Id) => memberRequest.post(inHall(urls.coachSignOut, hallId), { id }),
  getEventCourseList: (query: PageQuery & { type?: Id }) =>
    memberRequest.get<PagedList<CoachActivityClass>>(urls.getEventCourseList, { params: query }),

  getManagerCourseList: (body: PageQuery) =>
    memberRequest.read<PagedList<ManagerCoursePlan>>(urls.getManagerCourseList, body),
  // Answers an `Admission`, as `newInspectorSignIn` does, so one piece of code can handle both
  // ways into a class.
  managerEnterRoom: (body: { course_plan_id: Id }, hallId: Id) =>
    memberRequest.post<Admission>(inHall(urls.managerEnterRoom, hallId), body),
  /** 2 open classes, 3 training camps. */
  getInspectorList: (query: PageQuery & { type: 2 | 3 }) =>
    memberRequest.get<PagedList<CoachActivityClass>>(urls.getInspectorList, { params: query }),
  // Needs no hall: activity, stage and course together name the class. The arguments share one
  // type, so their order matters.
  newInspectorSignIn: (activityId: Id, stageId: Id, courseId: Id) =>
    memberRequest.post<Admission>(urls.newInspectorSignIn, {
      activity_id: activityId,
      stage_id: stageId,
      course_id: courseId,
    }),
}

/** Somebody of the staff is let into a class. */
export interface Admission {
  /**
   * Can be absent or null even when the request succeeds, so check it before opening a room.
   */
  classroom_id?: Id | null
}

export interface ToSignList {
  hall: { id: number; name: string }
  /** Who signs in comes first. */
  member: { nickname: string }[] | null
  /**
   * Null is possible here and in `member`, so treat it like an empty list before looping or taking
   * the first entry.
   */
  list: ClassToSign[] | null
}

export interface ClassToSign {
  /** Of the booking's item. */
  id: number
  name: string
  coach_name: string
  coach_avatar: string | null
  course_type: number
  hall_name: string
  classroom_name: string | null
  /** The class may be signed in now. */
  can_sign: boolean
  /**
   * Carries the hall and organisation ids that `memberSignIn` wants next to the item's id. Being
   * picked from `CoursePlan`, the field types follow any change made there.
   */
  course_detail: Pick<CoursePlan, 'hall_id' | 'organization_id' | 'start_at' | 'end_time'>
}
