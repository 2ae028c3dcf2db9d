import { memberRequest } from '@/ums'
import type { AppOrderData, ApplePurchase, OrderExtra } from './records/orders'
import type { Id, PageQuery } from './types'

const urls = {
  getUserDetail: 'mix/video/member/detail',
  getMemberVideoInfo: 'mix/video/member/signin-info',
  getPurchasedVideo: 'mix/video/member/purchased',
  geRechargeRecords: 'mix/video/member/recharge/records',
  getPointDetail: 'mix/video/member/point/log',
  recharge: 'mix/video/member/recharge',
  getRechargeSpecs: 'mix/video/member/recharge-specs',
  completePurchase: 'payment/completepurchase',
}

/** The member of the recorded videos: points, viewing days and what they bought. */
export const videoMemberApi = {
  urls,

  /** Fails for members who never watched, which is no news to anybody. */
  getUserDetail: () => memberRequest.get(urls.getUserDetail, { disableAutoError: true }),
  /** Also registers the member with the video service. */
  getMemberVideoInfo: () => memberRequest.get(urls.getMemberVideoInfo),
  getPurchasedVideo: (query: PageQuery) => memberRequest.get(urls.getPurchasedVideo, { params: query }),
  geRechargeRecords: () => memberRequest.get(urls.geRechargeRecords),
  getPointDetail: () => memberRequest.get(urls.getPointDetail),
  recharge: (body: RechargeRequest) => memberRequest.post<RechargeOrder>(urls.recharge, body),
  /** Type 1 viewing days, 2 points. */
  getRechargeSpecs: (body: { sales_channel: Id; type: Id }) =>
    memberRequest.post(urls.getRechargeSpecs, body),
  completePurchase: (body: ApplePurchase) =>
    memberRequest.post<{ errcode: number }>(urls.completePurchase, body),
}

export interface RechargeRequest {
  recharge_spec_id: Id
  /** 6 the iOS app, 5 the app on other phones. */
  from: 5 | 6
  channel: 30 | 60
  extra: OrderExtra
  partner_id?: Id
  member_coupon_id?: Id
}

export interface RechargeOrder {
  order_id: number
  app_order_data?: AppOrderData
  out_trade_no: string
}
