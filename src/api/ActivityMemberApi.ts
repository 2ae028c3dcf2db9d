/*
 * Sends the requests behind a member's activities, prizes, activity orders and feedback. A method
 * picks its path from `urls`, hands its arguments to `memberRequest` and returns the pending
 * result without awaiting or reshaping it, so failures reach the caller. No state is kept between
 * calls, and paging positions such as the order cursor must be carried by the caller.
 */
import { memberRequest } from '@/ums'
import type { ActivityOrder, CertificateGroup, JoinedActivity } from './records/activities'
import type { Id, PagedList, PageQuery } from './types'

/**
 * Also exposed as `activityMemberApi.urls`, so a renamed key can break code that reads the table
 * as well as the methods below.
 */
const urls = {
  getUserInfo: 'ums/user/detail',
  getActivityList: 'event/member/activity/index',
  findActivityById: 'event/member/activity/detail',
  getAboutUs: 'cms/material/about',
  getUserAgreement: 'cms/material/detail',
  getPrizeList: 'event/member/activity/prizes',
  getUserPrizes: 'platform/member/certificate/list',
  getActivityOrderList: 'event/member/activity-payment/index',
  getActivityOrderDetail: 'event/member/activity-payment/detail',
  activityOrderRefund: 'event/member/after-sale/apply',
  orderRefund: 'event/member/activity-payment/refund',
  cancelActivityOrder: 'event/member/activity-payment/cancel',
  getFeedbackList: 'platform/member/feedback/list',
  addFeedback: 'platform/member/feedback/save',
}

/** The member's own activities, certificates, activity orders and feedback. */
export const activityMemberApi = {
  urls,

  getUserInfo: () => memberRequest.get(urls.getUserInfo),
  // The query goes out as it stands, so its field names are the parameter names that the server
  // sees. Renaming `activity_id` here would change the request.
  getActivityList: (query: PageQuery & { status?: 11 | 13; type?: Id; activity_id?: Id }) =>
    memberRequest.get<PagedList<JoinedActivity>>(urls.getActivityList, { params: query }),
  findActivityById: (activityId: Id) =>
    memberRequest.get(urls.findActivityById, { params: { activity_id: activityId } }),
  getAboutUs: () => memberRequest.get(urls.getAboutUs),
  getUserAgreement: (id: Id) => memberRequest.get(urls.getUserAgreement, { params: { id } }),
  getPrizeList: (query: object) => memberRequest.get(urls.getPrizeList, { params: query }),
  /** Certificates. */
  getUserPrizes: () => memberRequest.read<CertificateGroup[]>(urls.getUserPrizes),

  /** The cursor is the id of the last order that the page has. */
  getActivityOrderList: (query: { size: number; cursor?: Id; status?: number }) =>
    memberRequest.get<ActivityOrder[]>(urls.getActivityOrderList, { params: query }),
  getActivityOrderDetail: (query: { id: Id }) =>
    memberRequest.get<ActivityOrder>(urls.getActivityOrderDetail, { params: query }),
  // Posts to the after-sale path, while `orderRefund` posts to the payment path and demands the
  // activity, payment and member entry ids with a remark. The two bodies aren't interchangeable.
  activityOrderRefund: (body: object) => memberRequest.post(urls.activityOrderRefund, body),
  orderRefund: (body: { activity_id: Id; payment_id: Id; activity_user_id: Id; remark: string }) =>
    memberRequest.post(urls.orderRefund, body),
  cancelActivityOrder: (body: object) => memberRequest.post(urls.cancelActivityOrder, body),

  // `read` takes the fields directly, without the `params` wrapper that `get` needs.
  getFeedbackList: (body: PageQuery & { course_type: 1 }) =>
    memberRequest.read<PagedList<Feedback>>(urls.getFeedbackList, body),
  addFeedback: (body: { content: string; images: string[] }) => memberRequest.post(urls.addFeedback, body),
}

export interface Feedback {
  id: number
  content: string
  /**
   * May be absent or null as well as empty, so check before looping.
   */
  images?: string[] | null
  created_at: string
  reply?: { content: string }[] | null
}
