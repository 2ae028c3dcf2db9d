import { memberRequest } from '@/ums'
import type {
  BalanceChange,
  PartnerBalance,
  PartnerWithdrawOrder,
  WithdrawAccountOption,
  AccountBinding,
  WithdrawRequest,
} from './records/partner-income'
import type {
  CommissionRecord,
  ConsumptionRecord,
  MonthlyPerformance,
  QuarterCommissionSummary,
} from './records/partner-sales'
import type { Amount, Id, PagedList, PageQuery } from './types'

const urls = {
  getOrg: 'ums/user/orgs',
  getIndexDetail: 'crm/partner/partner/index',
  crmupdate: 'crm/partner/partner/update',
  crmconfig: 'crm/config/detail',
  getAppGiftid: 'activity/member/gift/marketing-gift-id?key=new_member_register',
  getAccountDetail: 'crm/partner/partner/balance-list',
  balancedetail: 'crm/partner/partner/balance-detail',
  getPartnerWithdrawList: 'crm/partner/withdraw-account/list',
  getWithdrawDetail: 'crm/partner/withdraw-account/detail',
  partnerBind: 'crm/partner/withdraw-account/save',
  withdrawcreate: 'crm/partner/withdraw-order/create',
  WithdrawLog: 'crm/partner/withdraw-order/list',
  partnerMember: 'crm/partner/member/list',
  bindmember: 'crm/partner/member/bind',
  searchmember: 'crm/partner/member/search',
  counselorlist: 'crm/partner/counselor/list',
  counselormember: 'crm/partner/partner/counselor-options',
  counselordetail: 'crm/member/counselor/detail',
  counselorcreate: 'crm/member/counselor/create',
  counselorupdate: 'crm/member/counselor/update',
  saleslist: 'crm/partner/sale/list',
  salescreate: 'crm/partner/sale/create',
  salesupdate: 'crm/partner/sale/update',
  salesdelete: 'crm/partner/sale/delete',
  performancelist: 'crm/partner/performance/list',
  performancedetail: 'crm/partner/performance/detail',
  saleLog: 'crm/partner/performance/commission-detail',
  saleLogDetail: 'crm/partner/performance/commission-sale-detail',
  deductLogDetail: 'crm/partner/performance/commission-deduct-detail',
  getArticleList: 'crm/partner/material/list',
  articleShare: 'crm/partner/material/share',
  productlist: 'crm/product/list',
  productdetail: 'crm/product/detail',
  linksave: 'crm/partner/link/save',
}

/** Partners: income, bound members, counsellors, the sales team and what they promote. Months are "YYYY-MM". */
export const partnerApi = {
  urls,

  getOrg: () => memberRequest.get(urls.getOrg),
  getIndexDetail: () => memberRequest.get<Partner>(urls.getIndexDetail),
  crmupdate: (body: ContactChange) => memberRequest.post<Partner>(urls.crmupdate, body),
  crmconfig: (name: string) => memberRequest.get(urls.crmconfig, { params: { name } }),
  /** The gift for members who register through the partner. */
  getAppGiftid: () => memberRequest.read<NewMemberGift>(urls.getAppGiftid),

  getAccountDetail: (query?: object) =>
    memberRequest.get<PartnerBalance>(urls.getAccountDetail, { params: query }),
  /** Type -1 income, 1 expense. */
  balancedetail: (query: PageQuery & { month?: string; type?: 1 | -1 }) =>
    memberRequest.get<PagedList<BalanceChange>>(urls.balancedetail, { params: query }),
  getPartnerWithdrawList: () => memberRequest.get<WithdrawAccountOption[]>(urls.getPartnerWithdrawList),
  getWithdrawDetail: (id: Id) => memberRequest.get(urls.getWithdrawDetail, { params: { id } }),
  partnerBind: (body: AccountBinding) => memberRequest.post(urls.partnerBind, body),
  withdrawcreate: (body: WithdrawRequest) => memberRequest.post(urls.withdrawcreate, body),
  WithdrawLog: (query: PageQuery & { month: string; account_id: Id }) =>
    memberRequest.get<PartnerWithdrawOrder[] | PagedList<PartnerWithdrawOrder>>(urls.WithdrawLog, {
      params: query,
    }),

  partnerMember: (query: { page: number; mobile?: string }) =>
    memberRequest.get<BoundMembers>(urls.partnerMember, { params: query }),
  bindmember: (body: object) => memberRequest.post(urls.bindmember, body),
  searchmember: (query: { mobile: string; type: 'group' }) =>
    memberRequest.get<MemberSearchResult>(urls.searchmember, { params: query }),

  /** Status 1 joined, 0 under review, -1 turned down. */
  counselorlist: (query: { page: number; status: 1 | 0 | -1; mobile?: string }) =>
    memberRequest.get<CounselorTeam>(urls.counselorlist, { params: query }),
  counselormember: () => memberRequest.get<{ data: CounselorOption[] }>(urls.counselormember),
  /** The member's own application. */
  counselordetail: () => memberRequest.get<CounselorApplication>(urls.counselordetail),
  counselorcreate: (body: CounselorRequest) => memberRequest.post(urls.counselorcreate, body),
  counselorupdate: (body: CounselorRequest & { id: Id }) => memberRequest.post(urls.counselorupdate, body),

  saleslist: (query: { page: number; phone?: string }) =>
    memberRequest.get<PagedList<SalesMember>>(urls.saleslist, { params: query }),
  salescreate: (body: { username: string; sex: Id; mobile: string }) =>
    memberRequest.post(urls.salescreate, body),
  salesupdate: (body: { id: Id; username: string; sex: Id; mobile?: string }) =>
    memberRequest.post(urls.salesupdate, body),
  salesdelete: (body: { id: Id }) => memberRequest.post(urls.salesdelete, body),

  performancelist: (query: { month: string }) =>
    memberRequest.get<MonthlyPerformance[]>(urls.performancelist, { params: query }),
  /** Flag 1 answers a plain list, 2 the records by day. */
  performancedetail: <Flag extends 1 | 2>(
    query: PageQuery & { month: string; flag: Flag; phone?: string; type?: Id },
  ) => memberRequest.get<Consumption<Flag>>(urls.performancedetail, { params: query }),
  /** With `counselor_type` 1, a quarter or a year is answered as one summary. */
  saleLog: (query: { month: string; commission_type?: Id; counselor_id?: Id; counselor_type?: Id }) =>
    memberRequest.get<CommissionRecord[] | QuarterCommissionSummary>(urls.saleLog, { params: query }),
  /** Settled by 1 the quarter, 2 the year. */
  saleLogDetail: (query: {
    month: string
    counselor_type: Id
    settlement_quarter: 1 | 2
    counselor_id?: Id
  }) => memberRequest.get<CommissionRecord[]>(urls.saleLogDetail, { params: query }),
  deductLogDetail: (query: { month: string; brokerage_type: Id; settlement_type: Id }) =>
    memberRequest.get<ConsumptionRecord[]>(urls.deductLogDetail, { params: query }),

  getArticleList: (
    query: PageQuery & { type: Id; promotion_type?: Id; shared?: 1; order_by?: 'newest' | 'views' },
  ) => memberRequest.get<PagedList<PromotionMaterial>>(urls.getArticleList, { params: query }),
  /** Only counts a share: nobody is told when it fails. */
  articleShare: (body: { material_id: Id }) =>
    memberRequest.post(urls.articleShare, body, { disableAutoError: true }),
  productlist: (query: PageQuery & { business_type: Id; search?: string }) =>
    memberRequest.get<PagedList<PartnerProduct>>(urls.productlist, { params: query }),
  productdetail: (query: { id: Id }) =>
    memberRequest.get<PartnerProduct>(urls.productdetail, { params: query }),
  linksave: (query: PartnerLinkRequest) =>
    memberRequest.get<PromotionLink>(urls.linksave, { params: query, onlyReads: false }),
}

/** How customers reach a partner. Of a picture the app shows the address and sends back the path. */
export interface PartnerContact {
  /** 0 through the company's WeChat, 1 through the partner's own. */
  promotion_type?: number | null
  wechat_link?: string | null
  wechat_qrcode?: string | null
  wechat_qrcode_path?: string | null
  enterprise_wechat_link?: string | null
  enterprise_wechat_qrcode?: string | null
  enterprise_wechat_qrcode_path?: string | null
  /** What the code of the official account holds: a text, not a picture. */
  wechat_service_account_qrcode?: string | null
}

/** Pictures by their path. Null takes a field away; one that is left out stays. */
export type ContactChange = Pick<
  PartnerContact,
  'enterprise_wechat_link' | 'enterprise_wechat_qrcode' | 'wechat_qrcode'
>

/** Empty for a member who is none. */
export interface Partner extends PartnerContact {
  id?: number
  name?: string
  /** 0 a city partner, 1 a counsellor. */
  type?: number
  /** 1: may have counsellors under them. */
  allow_child?: number
  parent_id?: number | null
  /** 1 active, -2 may no longer promote. */
  status?: number
  account?: { account_balance?: Amount | null; balance?: Amount | null } | null
  unsettled?: Amount | null
  member_count?: number | null
  member_today_count?: number | null
  team_number?: number | null
}

export interface NewMemberGift {
  gift_id?: Id | null
  /** -1 switched off. */
  status?: number
}

export interface BoundMember {
  id: number
  name: string
  mobile: string
  join_at: string
  /** Of the latest purchase. */
  consumer_time?: string | null
}

export interface BoundMembers {
  list: PagedList<BoundMember>
  total?: number
  /** How many were bound today. */
  today?: number
}

/** Without an id: nobody has this number. */
export interface MemberSearchResult {
  id?: number
  name?: string | null
  username?: string
  mobile?: string
  avatar_url?: string | null
}

export interface SalesMember {
  id: number
  username: string
  mobile: string
  /** 0 male, 1 female. */
  sex?: number | null
  created_at: string
}

/** Without an id: the member has never applied. */
export interface CounselorApplication {
  id?: number
  /** 0 under review, 1 approved, -1 rejected. */
  status?: number
  name?: string
  /** 0 male, 1 female. */
  sex?: number
  birthday?: string
  introduce?: string | null
  mobile?: string
  /** The partner who invited. */
  parent_id?: number
  reject_remark?: string | null
  apply_at?: string
  created_at?: string
  /** The oldest first. */
  audit_records?: { audit_at: string; reject_remark?: string | null }[] | null
}

export interface CounselorTeam {
  /** How many have joined, are under review and were rejected. */
  count?: Record<'normal' | 'review' | 'refuse', number> | null
  data: PagedList<CounselorApplication>
}

export interface CounselorOption {
  id?: number
  name: string
}

type Consumption<Flag> = Omit<PagedList<never>, 'data'> & {
  data?: (Flag extends 1 ? ConsumptionRecord[] : Record<string, ConsumptionRecord[] | null>) | null
}

export interface PromotionMaterial {
  id: number
  /** 1 an article, 0 a poster. */
  type: number
  /** A poster is for 0 the official account, 1 a product, 2 the counsellor. */
  promotion_type?: number | null
  title: string
  desc?: string | null
  cover_url?: string | null
  thumb_url?: string | null
  /** Makes the material a web page. */
  link?: string | null
  share_link?: string | null
  related_products?: { product_type: Id; product_id: Id } | null
  related_page?: Id | null
  shares?: number | null
  /** Clicks on the partner's shares. */
  views?: number | null
}

/** Watching time or points for recorded courses. */
export interface Recharge {
  /** 1 days, any other points. */
  broadcast_type?: number | null
  broadcast_amount?: number | null
}

export interface PartnerProduct extends Recharge {
  id: number
  name: string
  /** 1 live classes, 2 a system course, 3 recorded courses. */
  business_type: number
  price: Amount
  discount_price?: Amount | null
  thumb_url?: string | null
  coaches?: string | null
  coaches_head_url?: string | null
  introduce_url?: string[] | null
  /** Says that there are gifts; `products` says which. */
  gifts?: unknown[] | null
  products?: (Recharge & { id: number; name: string; price: Amount })[] | null
}

/** Carries the link of its kind, which opens with the key. */
export interface PromotionLink {
  key?: string
  promotion_purchase_link?: string
  product_purchase_link?: string
  expired_at?: string | null
}

export interface CounselorRequest {
  partner_id: Id
  name: string
  sex: Id
  introduce: string
  birthday: string
}

/** A link to the app in the partner's name, or to one product. */
export type PartnerLinkRequest =
  | { type: 1; partner_id: Id; 'extra[partner_name]': string }
  | { type: 0; partner_id: Id; product_setting_id: Id }
