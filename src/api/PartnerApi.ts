import { memberRequest } from '@/ums'
import type { Amount, Id, PageQuery } from './types'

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
  getIndexDetail: () => memberRequest.get(urls.getIndexDetail),
  crmupdate: (body: object) => memberRequest.post(urls.crmupdate, body),
  crmconfig: (name: string) => memberRequest.get(urls.crmconfig, { params: { name } }),
  /** The gift for members who register through the partner. */
  getAppGiftid: () => memberRequest.post(urls.getAppGiftid),

  getAccountDetail: (query?: object) => memberRequest.get(urls.getAccountDetail, { params: query }),
  /** Type -1 income, 1 expense. */
  balancedetail: (query: PageQuery & { month?: string; type?: 1 | -1 }) =>
    memberRequest.get(urls.balancedetail, { params: query }),
  getPartnerWithdrawList: () => memberRequest.get(urls.getPartnerWithdrawList),
  getWithdrawDetail: (id: Id) => memberRequest.get(urls.getWithdrawDetail, { params: { id } }),
  partnerBind: (body: object) => memberRequest.post(urls.partnerBind, body),
  withdrawcreate: (body: { amount: Amount; account_id: Id; type: 1 | 2; files?: string[] }) =>
    memberRequest.post(urls.withdrawcreate, body),
  WithdrawLog: (query: PageQuery & { month: string; account_id: Id }) =>
    memberRequest.get(urls.WithdrawLog, { params: query }),

  partnerMember: (query: { page: number; mobile?: string }) =>
    memberRequest.get(urls.partnerMember, { params: query }),
  bindmember: (body: object) => memberRequest.post(urls.bindmember, body),
  searchmember: (query: { mobile: string; type: 'group' }) =>
    memberRequest.get(urls.searchmember, { params: query }),

  /** Status 1 joined, 0 under review, -1 turned down. */
  counselorlist: (query: { page: number; status: 1 | 0 | -1; mobile?: string }) =>
    memberRequest.get(urls.counselorlist, { params: query }),
  counselormember: () => memberRequest.get(urls.counselormember),
  /** The member's own application. */
  counselordetail: () => memberRequest.get(urls.counselordetail),
  counselorcreate: (body: CounselorRequest) => memberRequest.post(urls.counselorcreate, body),
  counselorupdate: (body: CounselorRequest & { id: Id }) => memberRequest.post(urls.counselorupdate, body),

  saleslist: (query: { page: number; phone?: string }) =>
    memberRequest.get(urls.saleslist, { params: query }),
  salescreate: (body: { username: string; sex: Id; mobile: string }) =>
    memberRequest.post(urls.salescreate, body),
  salesupdate: (body: { id: Id; username: string; sex: Id; mobile?: string }) =>
    memberRequest.post(urls.salesupdate, body),
  salesdelete: (body: { id: Id }) => memberRequest.post(urls.salesdelete, body),

  performancelist: (query: { month: string }) => memberRequest.get(urls.performancelist, { params: query }),
  /** Flag 1 answers a plain list, 2 the records by day. */
  performancedetail: (query: PageQuery & { month: string; flag: 1 | 2; phone?: string; type?: Id }) =>
    memberRequest.get(urls.performancedetail, { params: query }),
  saleLog: (query: { month: string; commission_type?: Id; counselor_id?: Id; counselor_type?: Id }) =>
    memberRequest.get(urls.saleLog, { params: query }),
  /** Settled by 1 the quarter, 2 the year. */
  saleLogDetail: (query: {
    month: string
    counselor_type: Id
    settlement_quarter: 1 | 2
    counselor_id?: Id
  }) => memberRequest.get(urls.saleLogDetail, { params: query }),
  deductLogDetail: (query: { month: string; brokerage_type: Id; settlement_type: Id }) =>
    memberRequest.get(urls.deductLogDetail, { params: query }),

  getArticleList: (
    query: PageQuery & { type: Id; promotion_type?: Id; shared?: 1; order_by?: 'newest' | 'views' },
  ) => memberRequest.get(urls.getArticleList, { params: query }),
  articleShare: (body: { material_id: Id }) => memberRequest.post(urls.articleShare, body),
  productlist: (query: PageQuery & { business_type: Id; search?: string }) =>
    memberRequest.get(urls.productlist, { params: query }),
  productdetail: (query: { id: Id }) => memberRequest.get(urls.productdetail, { params: query }),
  /** Saves, though it is a GET. */
  linksave: (query: PartnerLinkRequest) => memberRequest.get(urls.linksave, { params: query }),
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
