import { memberRequest } from '@/ums'
import type { CoursePlan } from './HallCourseApi'
import type { PaymentChannel } from './records/orders'
import { inHall, inOrg } from './scope'
import type { Amount, Id, PagedList, PageQuery } from './types'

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
  cancelBooking: (body: { order_id: Id; num: number }, hallId: Id) =>
    memberRequest.post(inHall(urls.cancelBooking, hallId), body),
  cancelQueue: (body: { item_id: Id; total: Amount }, hallId: Id) =>
    memberRequest.post(inHall(urls.cancelQueue, hallId), body),

  getCoachCourseList: (body: PageQuery & { date: string }) =>
    memberRequest.post(urls.getCoachCourseList, body),
  coashCourseDetail: (body: { id: Id }, orgId: Id) =>
    memberRequest.post(inOrg(urls.coashCourseDetail, orgId), body),
  coachSignIn: (id: Id, hallId: Id) => memberRequest.post(inHall(urls.coachSignIn, hallId), { id }),
  coachSignOut: (id: Id, hallId: Id) => memberRequest.post(inHall(urls.coachSignOut, hallId), { id }),
  getEventCourseList: (query: PageQuery & { type?: Id }) =>
    memberRequest.get(urls.getEventCourseList, { params: query }),

  getManagerCourseList: (body: PageQuery) => memberRequest.post(urls.getManagerCourseList, body),
  managerEnterRoom: (body: { course_plan_id: Id }, hallId: Id) =>
    memberRequest.post(inHall(urls.managerEnterRoom, hallId), body),
  /** 2 open classes, 3 training camps. */
  getInspectorList: (query: PageQuery & { type: 2 | 3 }) =>
    memberRequest.get(urls.getInspectorList, { params: query }),
  newInspectorSignIn: (activityId: Id, stageId: Id, courseId: Id) =>
    memberRequest.post(urls.newInspectorSignIn, {
      activity_id: activityId,
      stage_id: stageId,
      course_id: courseId,
    }),
}

/** A booking of one or more places in a class. */
export interface BookingOrder {
  id: number
  hall_id: number
  organization_id: number
  /** 1 group, 2 private, 3 enterprise, 4 small class. */
  type: number
  name: string
  coach_id: number
  coach_name: string
  coach_avatar: string
  course_picture_url: string
  array_course_label: string[]
  /** 0 to 2. */
  strength: number
  /** 1 online, 2 at the member's home, 3 in a studio or store. */
  course_class_mode: number
  /** 0 in the studio, else online; says nothing for private classes. */
  class_mode: number
  classroom_type: number
  classroom_id: number
  classroom_name: string
  address: string
  /** Longitude first. */
  store_point: string
  course_detail: BookedClass
  /** The last one tells how the booking stands. */
  items: BookingItem[]
  payments: { channel: PaymentChannel }[]
  course_card?: { name: string } | null
  /** Yuan, or card uses when a course card paid. */
  total: Amount
  /** Persons booked, and places of these still held. */
  book_count: number
  has_order: number
  is_course_over: boolean
  /** 1 may be appraised, 2 has been. */
  comment_status: number
  class_instruction: string
  remark: string
  display_status: number
  display_status_name: string
  display_tips: string
}

export type BookedClass = Pick<
  CoursePlan,
  | 'id'
  | 'date'
  | 'start_time'
  | 'end_time'
  | 'start_at'
  | 'end_at'
  | 'classroom_id'
  | 'classroom_type'
  | 'hall_id'
  | 'organization_id'
> & {
  /** Of private classes at the member's home. */
  member_name?: string
  member_mobile?: string
}

export interface ToSignList {
  hall: { id: number; name: string }
  /** Who signs in comes first. */
  member: { nickname: string }[]
  list: ClassToSign[]
}

export interface ClassToSign {
  /** Of the booking's item. */
  id: number
  name: string
  coach_name: string
  coach_avatar: string
  course_type: number
  hall_name: string
  classroom_name: string
  /** The class may be signed in now. */
  can_sign: boolean
  course_detail: Pick<CoursePlan, 'hall_id' | 'organization_id' | 'start_at' | 'end_time'>
}

export interface BookingItem {
  id: number
  order_id: number
  /**
   * 0 and 2 not settled yet, 3 to pay, 5 the coach has to confirm, 7 refunding, 9 the class was full, 10 queueing,
   * -10 left the queue, 20 booked, -20 cancelled, 40 attended, -40 did not come.
   */
  status: number
  sign_at?: string | null
}
