import { memberRequest } from '@/ums'
import type { channels, AppOrderData, ApplePurchase, OrderExtra } from './records/orders'
import type { VideoEntry, VideoSubject } from './records/videos'
import type { Amount, Id, PagedList, PageQuery } from './types'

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
  getUserDetail: () => memberRequest.get<VideoMemberDetail>(urls.getUserDetail, { disableAutoError: true }),
  /** Also registers the member with the video service. */
  getMemberVideoInfo: () => memberRequest.get<VideoSignIn>(urls.getMemberVideoInfo),
  getPurchasedVideo: (query: PageQuery) =>
    memberRequest.get<PagedList<PurchasedVideo>>(urls.getPurchasedVideo, { params: query }),
  geRechargeRecords: () => memberRequest.get<PagedList<RechargeRecord>>(urls.geRechargeRecords),
  getPointDetail: () => memberRequest.get<PagedList<PointLogEntry>>(urls.getPointDetail),
  recharge: (body: RechargeRequest) => memberRequest.post<RechargeOrder>(urls.recharge, body),
  /** Sales channel 5 is the iOS app, 4 the app on other phones. */
  getRechargeSpecs: (body: { sales_channel: 4 | 5; type: RechargeType }) =>
    memberRequest.read<RechargeSpec[]>(urls.getRechargeSpecs, body),
  completePurchase: (body: ApplePurchase) =>
    memberRequest.post<{ errcode: number }>(urls.completePurchase, body),
}

export interface VideoMemberDetail {
  account?: { points: number; days_remaining: number } | null
  /** Points that are about to expire. */
  expired_points?: number
}

export interface VideoSignIn {
  /** Not empty for those who may see the staff's videos. */
  categories?: VideoSubject[] | null
}

export interface PurchasedVideo extends VideoEntry {
  expire_at: string
}

export interface PointLogEntry {
  /** 10 recharge, 11 gift, 30 adjustment, -20 spent, -30 refund, -50 cleared. */
  reason: number
  /** Above 0 for a credit. */
  amount: number
  created_at: string
  remark?: string | null
}

/** 1 viewing days, 2 points. */
export type RechargeType = 1 | 2

export interface RechargeSpec {
  id: number
  name: string
  type: RechargeType
  /** Days or points. */
  amount: number
  gift_amount?: number
  price?: Amount | null
  /** How long what is bought lasts. */
  expire_days?: number | null
  apple_product_id?: string | null
}

export interface RechargeRecord {
  id: number
  recharge_spec?: { name: string } | null
  /** Yuan paid. */
  total: Amount
  created_at: string
  expire_date?: string | null
}

export interface RechargeRequest {
  recharge_spec_id: Id
  /** 6 the iOS app, 5 the app on other phones. */
  from: 5 | 6
  channel: typeof channels.wechat | typeof channels.apple
  extra: OrderExtra
  partner_id?: Id
  member_coupon_id?: Id
}

export interface RechargeOrder {
  order_id: number
  app_order_data?: AppOrderData
  /** Neither is there when a coupon has left nothing to pay. */
  out_trade_no?: string
}
