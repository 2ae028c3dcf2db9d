/*
 * Covers the booking of a private coach from search to finished order, together with the member's
 * addresses and the application to become a coach. The ids of coach, hall and course link the
 * steps: they select the course and its free times, then go into the price request, which the
 * booking request extends. Some calls carry the hall in their query; cards, price and order
 * creation take it as a separate argument and let `inHall` work it into the address.
 */
import { memberRequest } from '@/ums'
import type { BookingOrder } from './records/bookings'
import type { Hall, UsableCard } from './records/classes'
import type {
  ApplicationBody,
  ClassDirection,
  CoachAdvisor,
  CoachApplication,
} from './records/coach-application'
import type { ClassMode } from './records/coaching'
import type { CreatedOrder, OrderExtra, OrderPayment, PriceCalculation } from './records/orders'
import type {
  CoachAvailability,
  CoachVenue,
  HallMode,
  MemberAddress,
  PrivateCoach,
  PrivateCoachDetail,
  PrivateCourse,
  PrivateCourseDetail,
} from './records/private-classes'
import { inHall } from './scope'
import type { Id, PagedList, PageQuery } from './types'

/**
 * Price and order creation live under `hallcore/`, the cards and the finished order under `hall/`,
 * and addresses under `platform/`, so one booking crosses several prefixes.
 */
const urls = {
  getprivCoachList: 'hall/course/index/coach/private-coach',
  coachDetail: 'hall/course/index/coach/detail',
  getprivatecourse: 'hall/course/index/coach/private-course',
  courseDetail: 'hall/course/index/coach/coach-course-detail',
  unavaiableDate: 'hall/course/index/coach/coach-unavailable-time',
  coachstore: 'hall/course/index/coach/coach-store-address',
  hallDetail: 'hall/index/detail',
  courseCard: 'hall/course/member/course-plan-order/member-course-cards-available',
  getcalculate: 'hallcore/course/member/course-plan-order/price-calculate',
  getcreate: 'hallcore/course/member/course-plan-order/create',
  resultDetail: 'hall/member/member/course-plan-orders/detail',
  addresslist: 'platform/member/member-address/list',
  addressadd: 'platform/member/member-address/add',
  addressupdate: 'platform/member/member-address/update',
  addressdelete: 'platform/member/member-address/delete',
  applydetail: 'hall/course/member/coach/apply-detail',
  applycreate: 'hall/course/member/coach/apply',
  applyreapply: 'hall/course/member/coach/reapply',
  classmode: 'hall/course/index/class-direction/get-list',
  getCoachAdvisor: 'hall/index/get-coach-advisor',
  matchedOrg: 'hall/member/matched-org',
}

/** Private coaches: finding and booking one, and becoming one. Points are longitude and latitude, joined by a comma. */
export const privateCourseApi = {
  urls,

  getprivCoachList: (query: CoachListQuery) =>
    memberRequest.get<PagedList<PrivateCoach>>(urls.getprivCoachList, { params: query }),
  coachDetail: (query: { id: Id; member_point?: string }) =>
    memberRequest.get<PrivateCoachDetail>(urls.coachDetail, { params: query }),
  // The answer is a bare array although a page can be asked for, so no paging record says whether
  // more follows.
  getprivatecourse: (query: { hall_id: Id; coach_id: Id; page?: number; class_mode?: ClassMode }) =>
    memberRequest.get<PrivateCourse[]>(urls.getprivatecourse, { params: query }),
  courseDetail: (query: PrivateCourseQuery) =>
    memberRequest.get<PrivateCourseDetail>(urls.courseDetail, { params: query }),
  // The literal type makes callers send `order_time_limit` as true; leaving it out does not
  // compile.
  unavaiableDate: (query: PrivateCourseQuery & { order_time_limit: true; duration_rate?: number }) =>
    memberRequest.get<CoachAvailability>(urls.unavaiableDate, { params: query }),
  coachstore: (body: { coach_id: Id; start_at?: string; member_point?: string }) =>
    memberRequest.read<CoachVenue[]>(urls.coachstore, body),
  hallDetail: (id: Id) =>
    memberRequest.get<Hall & { class_mode: HallMode }>(urls.hallDetail, { params: { id } }),

  courseCard: (query: { course_id: Id; course_date: string }, hallId: Id) =>
    memberRequest.get<UsableCard[]>(inHall(urls.courseCard, hallId), { params: query }),
  // Goes through `read` although it has a body, since it only works out a price; `getcreate` uses
  // `post` because it makes an order. Give both the same `hallId`, or the price shown belongs to
  // another hall than the booking.
  getcalculate: (body: PrivatePriceRequest, hallId: Id) =>
    memberRequest.read<PriceCalculation>(inHall(urls.getcalculate, hallId), body),
  getcreate: (body: PrivateBookingRequest, hallId: Id) =>
    memberRequest.post<CreatedOrder>(inHall(urls.getcreate, hallId), body),
  // Here the hall is a plain query field, not part of the address through `inHall`.
  resultDetail: (query: { id: Id; hall_id: Id }) =>
    memberRequest.get<BookingOrder>(urls.resultDetail, { params: query }),

  /** Distances are answered when the member's place is known. */
  addresslist: (mapPoint?: string) =>
    memberRequest.get<MemberAddress[]>(urls.addresslist, { params: { map_point: mapPoint } }),
  addressadd: (body: MemberAddress) => memberRequest.post(urls.addressadd, body),
  addressupdate: (body: MemberAddress) => memberRequest.post(urls.addressupdate, body),
  // Unlike its neighbours this takes finished request options, so the caller wraps the id itself:
  // `{ params: { id: 5 } }`, not `{ id: 5 }`.
  addressdelete: (options: { params: { id: Id } }) => memberRequest.delete(urls.addressdelete, options),

  applydetail: () => memberRequest.get<CoachApplication>(urls.applydetail),
  // Shares its body type with `applyreapply`, so one form can feed either call.
  applycreate: (body: ApplicationBody) => memberRequest.post(urls.applycreate, body),
  /** Sends an application again that waits or was turned down. */
  applyreapply: (body: ApplicationBody) => memberRequest.post(urls.applyreapply, body),
  /** What coaches can be good at; no class modes, whatever the name says. */
  classmode: (status: Id, orgId?: Id) =>
    memberRequest.get<ClassDirection[]>(urls.classmode, { params: { status, org_id: orgId } }),
  getCoachAdvisor: (orgId?: Id) =>
    memberRequest.get<CoachAdvisor>(urls.getCoachAdvisor, { params: { org_id: orgId } }),
  // The `id` may be absent. It can still be passed on to `classmode` or `getCoachAdvisor`, as both
  // accept an undefined `orgId`.
  matchedOrg: () => memberRequest.get<{ id?: number }>(urls.matchedOrg),
}

export interface CoachListQuery extends PageQuery {
  hall_id: Id
  /** The class list asks for one day, the list of coaches by its filters. */
  date?: string
  keyword?: string
  member_point?: string
  class_direction?: Id
  gender?: number
  /**
   * The string '2,3' asks for two modes in one request. Only this list accepts it; the queries for
   * a single course take one `ClassMode`.
   */
  class_mode?: ClassMode | '2,3'
  province?: Id
}

/** One course of one coach on one day. */
export interface PrivateCourseQuery {
  coach_id: Id
  hall_id: Id
  course_id: Id
  date: string
  class_mode?: ClassMode
}

/**
 * Also the base of `PrivateBookingRequest`: a field added here becomes part of the booking too,
 * unless it is omitted there. It holds no date or start time, so the price is asked for without
 * them.
 */
export interface PrivatePriceRequest {
  course_id: Id
  coach_id: Id
  type?: 2
  amount: number
  payment: OrderPayment
  class_mode?: ClassMode
  /** How many times the usual length. */
  private_education_type?: number
  /**
   * The type allows a store address, a member's address, both or neither, so the choice of venue
   * has to be checked before sending.
   */
  store_address_key?: string
  member_address_id?: Id
  member_point?: string
}

/**
 * `member_point` serves the price only. The compiler does not object when a price request that
 * still holds it is spread into a booking, so it has to be taken out by hand.
 */
export interface PrivateBookingRequest extends Omit<PrivatePriceRequest, 'member_point'> {
  date: string
  start_time: string
  /**
   * Fixed to one value, so a booking built without it does not compile.
   */
  from: 'app'
  extra: OrderExtra
  order_type?: number
  verify_code?: string
  apple_product_id?: string
  remark?: string
}
