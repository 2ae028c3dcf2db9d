/**
 * The member who is logged in: the account, the community record, the studio roles and the platform detail in
 * one record. Before the server has answered, and for visitors, fields are missing.
 */
export interface UserInfo {
  id?: number
  uid?: number
  nickname?: string
  name?: string
  avatar?: string
  /** Null for an account made with WeChat or Apple. */
  mobile?: string | null
  /** The account's phone number. */
  contact?: string
  area_code?: string
  gender?: number
  /** "YYYY-MM-DD" */
  birthday?: string
  created_at?: string
  /** A visitor's account, without a phone number. */
  is_visitor?: boolean
  is_test_account?: boolean

  isVip?: boolean
  vip_effective_date?: string | null
  /** Days that are left, today included; 0 the day after the last. */
  vipTime?: number | null
  /** Set by the store from the two records below. */
  isShortvideoVip?: boolean
  isMeditationVip?: boolean
  shortvideo_course?: Discount
  shortvideo_meditation_course?: object | null
  shortvideo_follow_course?: unknown
  video_recharge_spec_discount?: Discount

  /** May pay with a welfare card. */
  can?: boolean
  authorizable?: boolean
  /** Ids of the studios where the member counts as new. */
  new_member_hall?: number[]
  is_participate_promotion?: boolean
  is_participate_wenzhou_promotion?: boolean
  is_participate_beijing_promotion?: boolean

  is_coach?: boolean
  coach?: { status: number; service: string[] } | null
  is_video_manager?: boolean
  video_manager_halls?: number[]
  /** Range "1": online small classes, "2": open classes and training camps. */
  patrolman?: { status: number; range: string[] } | null
  is_shareholder?: boolean
  /** The studios of a shareholder. */
  halls?: { id: number; name?: string }[]

  partner_id?: number
  partner_status?: number
  partner_name?: string
  promotion_type?: number | null
  crm_wechat_link?: string
  wechat_link?: string | null
  wechat_qrcode?: string | null
  wechat_qrcode_path?: string | null
  wechat_service_account_qrcode?: string | null
  enterprise_wechat_link?: string | null
  enterprise_wechat_qrcode?: string | null
  enterprise_wechat_qrcode_path?: string | null

  follow_number?: number
  fans_number?: number
  praise_number?: number
  collection_count?: number
}

export interface Discount {
  /** Holds while set. */
  status?: number | boolean
  /** Factor on the price, such as 0.8. */
  discount_ratio?: number
}
