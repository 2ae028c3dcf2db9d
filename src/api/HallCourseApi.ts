import { memberRequest } from '@/ums'
import type { BookingOrder } from './records/bookings'
import type { CourseCard, CourseCardFilter } from './records/course-cards'
import type {
  channels,
  AppOrderData,
  ConsumeCardList,
  CreatedOrder,
  OrderExtra,
  OrderPayment,
  PriceCalculation,
} from './records/orders'
import { inHall, inOrg } from './scope'
import type { Amount, CmsMaterial, Id, PagedList, PageQuery } from './types'
import type { Hall, CoursePlan, UsableCard } from './records/classes'
import type { CouponUseCode, MemberCoupon } from './records/coupons'

const urls = {
  cityList: 'hall/member/member/hall/newselect',
  hallDetail: 'hall/index/detail',
  hallId: 'hall/index/get-hall-info',
  getLevel: 'hall/course/index/course-level/get-list',
  getList: 'hall/course/index/course-plan/list',
  courseDetail: 'hall/course/index/course-plan/detail',
  banner: 'mix/cms/index/material/material-detail',
  getComment: 'hall/course/index/course-plan/get-comments',
  firstconsume: 'hallcore/member/hall-first-consume',
  courseCard: 'hall/course/member/course-plan-order/member-course-cards-available',
  accountDetail: 'org-member/member/account/detail',
  coupon: 'org-member/coupon/member/member-coupon/course-coupon-list',
  memberCourseCard: 'hallcore/course/member/card/index',
  consumeVcode: 'card/member/card/consume-vcode',
  material: 'mix/cms/index/material/detail',
  calculate: 'hallcore/course/member/course-plan-order/price-calculate',
  createOrder: 'hallcore/course/member/course-plan-order/create',
  queueOrder: 'hallcore/course/member/course-plan-order/queue',
  resultDetail: 'hall/member/member/course-plan-orders/detail',
  couponsList: 'org-member/coupon/member/member-coupon/list',
  couponInfo: 'org-member/coupon/info',
  reLog: 'hall/member/member/member-welfare-coupon/consumption-record',
  searchRedeem: 'org-member/coupon/index/coupon/get-redeem-coupon',
  redeem: 'org-member/coupon/member/coupon/redeem',
  getSecuritiesList: 'org-member/coupon/member/coupon/purchase-list',
  orderPurchase: 'org-member/coupon/member/coupon/purchase',
  haveCard: 'hall/member/member/course-card/list',
  getIntegral: 'alliance/member/score/log',
}

/** Studios, their classes, and what pays for a class. */
export const hallCourseApi = {
  urls,

  /** An empty city gives every studio that the member can choose. */
  cityList: (cityId: Id) => memberRequest.read<Hall[]>(urls.cityList, { city_id: cityId }),
  hallDetail: (id: Id, type?: Id) => memberRequest.get<Hall>(urls.hallDetail, { params: { id, type } }),
  /** The one studio of a kind. */
  hallId: (query: { type: HallKind }) => memberRequest.get<{ id: number }>(urls.hallId, { params: query }),
  getLevel: (hallId: Id, status: 1) =>
    memberRequest.get<CourseLevel[]>(urls.getLevel, { params: { hall_id: hallId, status } }),
  /** The classes of one day. */
  getList: (body: PageQuery & { hall_id: Id; date: string; course_level_id?: Id }) =>
    memberRequest.read<PagedList<CoursePlan>>(urls.getList, body),
  courseDetail: (id: Id) => memberRequest.get<CoursePlan>(urls.courseDetail, { params: { id } }),
  /** Content about a studio or a class. */
  banner: (label: string) => memberRequest.get<CmsMaterial>(urls.banner, { params: { label } }),
  getComment: (coachId: Id, size?: number) =>
    memberRequest.get<PagedList<CoachComment>>(urls.getComment, { params: { coach_id: coachId, size } }),
  firstconsume: (query: { hall_id: Id }) =>
    memberRequest.get<{ is_first_consume: boolean }>(urls.firstconsume, { params: query }),

  courseCard: (query: { course_plan_id: Id }, hallId: Id) =>
    memberRequest.get<UsableCard[]>(inHall(urls.courseCard, hallId), { params: query }),
  accountDetail: (orgId: Id) =>
    memberRequest.get<{ balance: Amount | null }>(urls.accountDetail, { params: { org_id: orgId } }),
  coupon: (
    body: { use_limit: CouponUseCode | string | null; course_price?: Amount; hall_id?: Id },
    hallId?: Id | null,
  ) => memberRequest.read<MemberCoupon[]>(inHall(urls.coupon, hallId), body),
  /** Welfare cards that can pay for a class. */
  memberCourseCard: (query: ConsumeCardQuery) =>
    memberRequest.get<ConsumeCardList>(urls.memberCourseCard, { params: query }),
  /** Sends the member a code, to pay with a welfare card. */
  consumeVcode: (body: { card_id: Id } | { provider_id: Id }) => memberRequest.post(urls.consumeVcode, body),
  /** How to pay on iOS, as a picture. */
  getArticleDetail: () =>
    memberRequest.get<CmsMaterial>(urls.material, { params: { label: 'ios_pay_guide' } }),
  calculate: (body: BookingPriceRequest, hallId: Id) =>
    memberRequest.read<PriceCalculation>(inHall(urls.calculate, hallId), body),
  createOrder: (body: BookingRequest, hallId: Id) =>
    memberRequest.post<CreatedOrder>(inHall(urls.createOrder, hallId), body),
  /** Takes a waiting place of a full class. */
  queueOrder: (body: BookingRequest, hallId: Id) =>
    memberRequest.post<CreatedOrder>(inHall(urls.queueOrder, hallId), body),
  resultDetail: (query: { id: Id; hall_id: Id }) =>
    memberRequest.get<BookingOrder>(urls.resultDetail, { params: query }),

  couponsList: (body: { used?: 2 | 3; unexpired?: true; expired?: true; time_available?: true }) =>
    memberRequest.read<ListedCoupon[]>(urls.couponsList, body),
  couponInfo: (query: object) => memberRequest.get(urls.couponInfo, { params: query }),
  /** What was paid with a coupon, month by month. */
  reLog: (memberCouponId: Id) =>
    memberRequest.read<CouponUseMonth[]>(urls.reLog, { member_coupon_id: memberCouponId }),
  searchRedeem: (query: { redeem_code: string }) =>
    memberRequest.get<RedeemCoupon>(urls.searchRedeem, { params: query }),
  redeem: (body: { type: 1; redeem_code: string }, orgId: Id) =>
    memberRequest.post(inOrg(urls.redeem, orgId), body),
  getSecuritiesList: (body: { access_channel: 6; status: 1; type: 1 }) =>
    memberRequest.read<CouponOffer[]>(urls.getSecuritiesList, body),
  orderPurchase: (body: CouponPurchaseRequest, orgId: Id) =>
    memberRequest.post<{ status: number; app_order_data?: AppOrderData }>(
      inOrg(urls.orderPurchase, orgId),
      body,
    ),

  haveCard: (isAvailable: boolean, mode: string, hallId?: Id) =>
    memberRequest.read<CourseCard[]>(urls.haveCard, { is_available: isAvailable, mode, hall_id: hallId }),
  newHaveCard: (body: CourseCardFilter) => memberRequest.read<CourseCard[]>(urls.haveCard, body),
  getIntegral: () => memberRequest.get<{ available_scores: number }>(urls.getIntegral),
}

/** Online small classes, private classes held in person, each with a twin for test accounts; the test card shop. */
export type HallKind = 'online' | 'online-test' | 'offline' | 'offline-test' | 'test'

export interface CourseLevel {
  id: number
  name: string
}

export interface CoachComment {
  member_id: number
  member_avatar: string | null
  member_name: string | null
  content: string | null
  comment_date: string
}

/** Asks for the welfare cards that can pay for a scheduled class, or for a private one. */
export type ConsumeCardQuery = { biz_id: string; hall_id: Id } & (
  | { course_plan_id: Id }
  | { course_id: Id; coach_id: Id; class_mode?: number; store_address_key?: string; member_address_id?: Id }
)

export interface BookingPriceRequest {
  hall_id: Id
  course_plan_id: Id
  /** Places, the member's own included. */
  amount: number
  payment: OrderPayment
  /** Of the welfare card list, when such a card pays. */
  order_type?: number
  privileges?: { id: number; name: string; amount: Amount }[]
}

export interface BookingRequest extends BookingPriceRequest {
  org_id: Id
  from: 'app'
  extra: OrderExtra
  verify_code?: string
  partner_id?: Id
  remark?: string
}

/** In the list of all coupons the uses come as JSON text. */
export type ListedCoupon = Omit<MemberCoupon, 'use_limit'> & { use_limit?: string }

/** What a redeem code stands for. */
export interface RedeemCoupon {
  code: string
  name: string
  discount: Amount
  effective_time?: string
  expiration_time?: string
  effective_days?: number
  remark: string
  organization_id: number
}

/** A coupon on sale. */
export interface CouponOffer {
  id: number
  name: string
  /** What it is worth, and what it costs. */
  discount: Amount
  price: Amount
  organization_id: number
  organization_name: string
  /** The only studios that take it, and their names; empty for all. */
  available_hall_id?: number[]
  hall?: string[]
  effective_days?: number
  effective_time?: string
  expiration_time?: string
  /** JSON text of a list of uses. */
  use_limit?: string
  /** Most that one order may buy. */
  purchase_limit?: number
  amount?: number
  /** 1 the sale is over. */
  is_end: number
}

export interface CouponPurchaseRequest {
  coupon_id: Id
  amount: number
  payment_channel: typeof channels.wechat
  actual_total: Amount
  actual_price: Amount
  from: 'app'
  extra: OrderExtra
}

export interface CouponUseMonth {
  month: string
  use_log?: { relation_id: number; coupon_name: string; created_at: string; consumed_price: Amount }[]
}
