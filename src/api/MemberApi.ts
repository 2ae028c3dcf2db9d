import type { UserInfo } from '@/store'
import { memberRequest } from '@/ums'
import type { CouponPrivilege } from './records/coupons'
import type {
  AppSource,
  CardProvider,
  CreatedOrder,
  OrderExtra,
  OrderPayment,
  PriceCalculation,
} from './records/orders'
import type { Amount, CmsMaterial, Id } from './types'

const urls = {
  memberInfo: 'moment/user/member/detail',
  shareholderRole: 'finance/shareholder/member/get-role',
  partner: 'crm/partner/partner/index',
  consultant: 'crm/config/detail?name=exclusive_consultant',
  platformDetail: 'platform/member/member/detail',
  roleDetail: 'hall/member/member/get-role',
  getCardConsume: 'card/member/card/can-consume',
  getCoachInfo: 'event/member/activity-user/coach-info',
  orgGroup: 'ums/user/orgs',
  subscribes: 'crm/member/member/subscribes',
  updateMemberInfo: 'platform/member/member/update',
  withdraw: 'hall/course/member/coach/withdraw',
  getUserInfo: 'ums/user/detail',
  signIn: 'ums/member/token',
  sendVercode: 'ums/member/sms-code',
  sendCode: 'ums/user/sms-code',
  resetPassword: 'ums/member/set-pwd',
  changePaw: 'ums/user/change-pwd',
  bindPhone: 'ums/user/change-phone',
  socialauth: 'ums/user/social-auth',
  unauth: 'ums/user/social-unauth',
  logout: 'ums/user/logout',
  logoff: 'org-member/member/logoff',
  getViplist: 'activity/index/bundle/purchase-list',
  vipcalculate: 'activity/member/bundle/price-calculate',
  getVipcreate: 'activity/member/bundle/purchase',
  getViporderstatus: 'activity/member/bundle-order/order-status',
  getViporderlist: 'activity/member/bundle-order/list',
  getReceiveStatus: 'activity/member/gift/pack-status',
  receivedetail: 'activity/member/gift/detail-all',
  receivegift: 'activity/member/gift/receive-all',
  receiveauto: 'activity/member/gift/auto-receive-all',
  receiveList: 'activity/member/gift/course-list',
  getMemberYearData: 'hall/member/member/get-member-year-data',
  getPracticeYearData: 'hall/member/member/practice-report',
  material: 'mix/cms/index/material/detail',
}

/** The member: account, roles, VIP, gift packs and reports. */
export const memberApi = {
  urls,

  /**
   * All that the session's user carries besides the account. When one of the seven answers fails, so does it. A
   * `restored` session has its partner record looked up anew, not by the id that an earlier start has kept.
   */
  async memberInfo({ restored = false } = {}): Promise<UserInfo> {
    // The account's nickname is the one that stays.
    const community = without(await memberRequest.get<UserInfo>(urls.memberInfo), 'nickname')
    const [roles, shareholder, partner, consultant, platform] = await Promise.all([
      memberApi.roleDetail(),
      memberRequest.get<UserInfo>(urls.shareholderRole),
      memberRequest.get<{ id?: number; status?: number }>(urls.partner, {
        params: restored ? { partner_id: null } : {},
      }),
      memberRequest.get<{ value?: string }>(urls.consultant),
      memberApi.platformDetail(),
    ])
    const { authorizable, can } = await memberApi.getCardConsume()
    return {
      ...community,
      is_video_manager: roles.is_video_manager,
      is_coach: roles.is_coach,
      video_manager_halls: roles.video_manager_halls,
      is_participate_promotion: roles.is_participate_promotion ?? false,
      is_participate_wenzhou_promotion: roles.is_participate_wenzhou_promotion ?? false,
      is_participate_beijing_promotion: roles.is_participate_beijing_promotion ?? false,
      new_member_hall: roles.new_member_hall ?? [],
      is_shareholder: shareholder.is_shareholder,
      halls: shareholder.halls,
      partner_id: partner.id,
      partner_status: partner.status,
      crm_wechat_link: consultant.value,
      ...noRights,
      ...platform,
      ...vipMarks(platform),
      authorizable,
      can,
    }
  },
  /** What the platform knows of the member: VIP and other rights, the coach's record, the profile. */
  platformDetail: async () => without(await memberRequest.get<UserInfo>(urls.platformDetail), 'avatar'),
  /** Roles in the studios. */
  roleDetail: () => memberRequest.get<UserInfo>(urls.roleDetail),
  getCardConsume: () => memberRequest.get<CardProvider & { can?: boolean }>(urls.getCardConsume),
  /** Without an id the member is no coach of the activities. */
  getCoachInfo: () => memberRequest.get<{ id?: number }>(urls.getCoachInfo),
  orgGroup: () => memberRequest.get<{ id: number; app: string }[]>(urls.orgGroup),
  /** "wechat_service" is among them when the member follows the official account. */
  subscribes: () => memberRequest.get<string[]>(urls.subscribes),
  updateMemberInfo: (body: { nickname?: string; avatar?: string; birthday?: string; gender?: Id }) =>
    memberRequest.post<UserInfo>(urls.updateMemberInfo, body),
  /** Takes back the application as a coach. */
  withdraw: () => memberRequest.post(urls.withdraw),

  getUserInfo: () => memberRequest.get<AccountDetail>(urls.getUserInfo),
  signIn: (body: object) => memberRequest.post(urls.signIn, body),
  /** A code for someone who is not logged in. */
  sendVercode: (body: { scene: 'signin' | 'signup' | 'find_pwd'; mobile: string; area_code: string }) =>
    memberRequest.post<SmsCodeSent>(urls.sendVercode, body),
  /** A code for the member who is logged in. */
  sendCode: (
    body:
      { scene: 'change_pwd' } | { scene: 'change_phone' | 'bind_phone'; mobile: string; area_code: string },
  ) => memberRequest.post<SmsCodeSent>(urls.sendCode, body),
  resetPassword: (body: { mobile: string; password: string; sms_code: string; sms_token: string }) =>
    memberRequest.post(urls.resetPassword, body),
  changePaw: (body: PasswordChange) => memberRequest.post(urls.changePaw, body),
  /** First proves the old phone, which answers the action code itself; then binds the new one, which may answer a token. */
  bindPhone: (body: PhoneProof | PhoneBinding) =>
    memberRequest.post<string | TokenAnswer | null>(urls.bindPhone, body),
  /** Binds a WeChat account, or moves it here from another account with the code of the refusal. */
  socialauth: (
    body: { code: string; provider: 'wechat'; identifier: string } | { social_auth_code: string },
  ) => memberRequest.post(urls.socialauth, body),
  unauth: (body: { provider: 'wechat'; identifier: string }) => memberRequest.post(urls.unauth, body),
  logout: () => memberRequest.post(urls.logout),
  logoff: () => memberRequest.post(urls.logoff),

  getViplist: () => memberRequest.get<VipBundle[]>(urls.getViplist),
  vipcalculate: (body: VipPriceRequest) => memberRequest.read<PriceCalculation>(urls.vipcalculate, body),
  getVipcreate: (body: VipOrderRequest) => memberRequest.post<CreatedOrder>(urls.getVipcreate, body),
  /** 1 paid. */
  getViporderstatus: (body: { id: Id }) =>
    memberRequest.read<{ status: number }>(urls.getViporderstatus, body),
  getViporderlist: () => memberRequest.read(urls.getViporderlist),

  getReceiveStatus: (body: { keys: GiftPackKey[] }) =>
    memberRequest.read<GiftPackStatus>(urls.getReceiveStatus, body),
  /** What a pack holds, received or not. */
  receivedetail: (query: { key: GiftPackKey; is_item: true }) =>
    memberRequest.get<{ items?: GiftPackCourses }>(urls.receivedetail, { params: query }),
  receivegift: (key: GiftPackKey) => memberRequest.post(urls.receivegift, { key }),
  receiveauto: (body: { key: 'partner_gift'; receive_key: GiftPackKey }) =>
    memberRequest.post(urls.receiveauto, body),
  /** The courses of the pack that the member holds. */
  receiveList: (key: GiftPackKey) => memberRequest.read<GiftPackCourses>(urls.receiveList, { key }),

  getMemberYearData: () => memberRequest.get<MemberYearData>(urls.getMemberYearData),
  getPracticeYearData: (query: { org_id: Id }) =>
    memberRequest.get<PracticeReport>(urls.getPracticeYearData, { params: query }),
  /** The rules of the points. */
  getcoinDetail: () => memberRequest.get<CmsMaterial>(urls.material, { params: { label: 'score_rule' } }),
}

function without(user: UserInfo, key: keyof UserInfo): UserInfo {
  const rest = { ...user }
  delete rest[key]
  return rest
}

/** Calendar days that a right still runs, its last one included: 1 on the last day, 0 the day after. */
function daysLeft(lastDay: string) {
  const now = new Date()
  const today = Date.UTC(now.getFullYear(), now.getMonth(), now.getDate())
  // A bare date is read as UTC, so both are days without a clock.
  return (Date.parse(lastDay.slice(0, 10)) - today) / 86_400_000 + 1
}

export interface AccountDetail extends UserInfo {
  /** A phone is bound, and a password set. */
  bind_mobile?: boolean
  set_pwd?: boolean
  /** Outside accounts that are bound. */
  sns?: { wechat?: boolean }
}

export interface SmsCodeSent {
  sms_token: string
}

export interface PhoneProof {
  sms_token: string
  sms_code: string
}

export interface PhoneBinding extends PhoneProof {
  mobile: string
  area_code: string
  /** Absent for an account that had no phone. */
  action_code?: string
}

export interface TokenAnswer {
  access_token: string
  refresh_token: string
  expires_in: number
}

export type PasswordChange =
  | { validate_type: 'password'; old_password: string; password: string; password_confirmation: string }
  | { validate_type: 'sms_code'; sms_code: string; sms_token: string; password: string }

export interface MemberYearData {
  /** The yearly report is offered. */
  display?: boolean | number
  /** The studio that the member went to most comes first. */
  hall_data?: { organization?: string | null; hall_name?: string | null }[] | null
  offline_hall?: { class_count: number } | null
  online_hall?: { class_count: number } | null
  /** The course that the member took most. */
  coach_report?: { course_name?: string | null } | null
}

/** A studio's yearly letter. Its text holds places such as {$week_counts} for the values of `extends`. */
export interface PracticeReport {
  content?: string
  extends?: Record<string, Amount>
  opening_phrase?: string
  closing_phrase?: string
  wishes?: string
}

/** The platform leaves out a right that has ended. Spread before its answer, this keeps an old one from staying. */
export const noRights = {
  vip_effective_date: undefined,
  shortvideo_follow_course: undefined,
  shortvideo_meditation_course: undefined,
}

/** What the user record says of the VIP time, beside its last day. */
export const vipMarks = ({ vip_effective_date: lastDay }: UserInfo) => ({
  isVip: Boolean(lastDay),
  vipTime: lastDay ? daysLeft(lastDay) : null,
})

export interface VipBundle {
  id: number
  price: Amount
  ios_price: Amount
  ios_product_id: string
  /** HTML. */
  description?: string
}

export interface VipOrderRequest {
  from: AppSource
  id: Id
  total: Amount
  actual_total: Amount
  extra: OrderExtra
  payment: OrderPayment
  privileges?: CouponPrivilege
}

export interface VipPriceRequest extends Omit<VipOrderRequest, 'total' | 'actual_total'> {
  platform: string
}

export type GiftPackKey = 'newbie_pack' | 'veteran_pack'

/** The pack that the member holds; no `receive_time` when there is none. */
export interface GiftPackStatus {
  key?: GiftPackKey
  status?: number
  receive_time?: string
  expire_time?: string
}

/** The server spells its word for follow-along courses this way. */
export type GiftCourseKind = 'course' | 'fallow_course' | 'meditation_course' | 'video'

export type GiftPackCourses = Partial<Record<GiftCourseKind, GiftPackCourse[]>>

export interface GiftPackCourse {
  id: number
  name: string
  cover_url?: string | null
  difficulty?: string
  /** Seconds. */
  course_duration: number
  /** Percent. */
  learn_progress?: number
}
