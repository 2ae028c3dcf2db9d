import { memberRequest } from '@/ums'
import type { BookingOrder } from './records/bookings'
import type { Hall, UsableCard } from './records/classes'
import type { ClassMode } from './records/coaching'
import type { CreatedOrder, OrderExtra, OrderPayment, PriceCalculation } from './records/orders'
import { inHall } from './scope'
import type { Id, PagedList } from './types'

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

  /** The class list asks for one day, the list of coaches by its filters. */
  getprivCoachList: (query: { hall_id: Id; date?: string; page?: number; [filter: string]: unknown }) =>
    memberRequest.get<PagedList<PrivateCoach>>(urls.getprivCoachList, { params: query }),
  coachDetail: (query: { id: Id; member_point?: string }) =>
    memberRequest.get(urls.coachDetail, { params: query }),
  getprivatecourse: (query: { hall_id: Id; coach_id: Id; page?: number; class_mode?: ClassMode }) =>
    memberRequest.get(urls.getprivatecourse, { params: query }),
  courseDetail: (query: { coach_id: Id; hall_id: Id; date: string; course_id: Id; class_mode?: ClassMode }) =>
    memberRequest.get(urls.courseDetail, { params: query }),
  unavaiableDate: (query: object) => memberRequest.get(urls.unavaiableDate, { params: query }),
  coachstore: (body: { coach_id: Id; start_at?: string; member_point?: string }) =>
    memberRequest.read(urls.coachstore, body),
  hallDetail: (id: Id) =>
    memberRequest.get<Hall & { class_mode: number }>(urls.hallDetail, { params: { id } }),

  courseCard: (query: { course_id: Id; course_date: string }, hallId: Id) =>
    memberRequest.get<UsableCard[]>(inHall(urls.courseCard, hallId), { params: query }),
  getcalculate: (body: PrivatePriceRequest, hallId: Id) =>
    memberRequest.read<PriceCalculation>(inHall(urls.getcalculate, hallId), body),
  getcreate: (body: PrivateBookingRequest, hallId: Id) =>
    memberRequest.post<CreatedOrder>(inHall(urls.getcreate, hallId), body),
  resultDetail: (query: { id: Id; hall_id: Id }) =>
    memberRequest.get<BookingOrder>(urls.resultDetail, { params: query }),

  /** Distances are answered when the member's place is known. */
  addresslist: (mapPoint?: string) =>
    memberRequest.get<MemberAddress[]>(urls.addresslist, { params: { map_point: mapPoint } }),
  addressadd: (body: MemberAddress) => memberRequest.post(urls.addressadd, body),
  addressupdate: (body: MemberAddress) => memberRequest.post(urls.addressupdate, body),
  addressdelete: (options: { params: { id: Id } }) => memberRequest.delete(urls.addressdelete, options),

  applydetail: () => memberRequest.get(urls.applydetail),
  applycreate: (body: object) => memberRequest.post(urls.applycreate, body),
  /** Sends an application again that waits or was turned down. */
  applyreapply: (body: object) => memberRequest.post(urls.applyreapply, body),
  /** What coaches can be good at; no class modes, whatever the name says. */
  classmode: (status: Id, orgId?: Id) =>
    memberRequest.get<{ id: number; name: string }[]>(urls.classmode, { params: { status, org_id: orgId } }),
  getCoachAdvisor: (orgId?: Id) => memberRequest.get(urls.getCoachAdvisor, { params: { org_id: orgId } }),
  matchedOrg: () => memberRequest.get<{ id?: number }>(urls.matchedOrg),
}

export interface PrivateCoach {
  coach_id: number
  coach_name: string
  avatar: string
  teaching_year: string
  class_direction: string
  /** HTML. */
  profile: string
}

export interface PrivatePriceRequest {
  course_id: Id
  coach_id: Id
  type?: 2
  amount: number
  payment: OrderPayment
  class_mode?: ClassMode
  /** How many times the usual length. */
  private_education_type?: number
  store_address_key?: string
  member_address_id?: Id
  member_point?: string
}

export interface PrivateBookingRequest extends Omit<PrivatePriceRequest, 'member_point'> {
  date: string
  start_time: string
  from: 'app'
  extra: OrderExtra
  order_type?: number
  verify_code?: string
  apple_product_id?: string
  remark?: string
}

export interface MemberAddress {
  id?: number
  name: string
  mobile: string
  /** The region and the detail line, joined by a blank. */
  full_address: string
  address: string
  latitude: number
  longitude: number
  longitude_latitude: string
  province_id: number
  city_id: number
  area_id: number
  /** Kilometres from the member. */
  distance?: number
}
