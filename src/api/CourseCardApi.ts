import { phone } from '@/shell'
import { memberRequest } from '@/ums'
import type {
  AppSource,
  ApplePurchase,
  ConsumeCardList,
  CreatedOrder,
  OrderExtra,
  OrderPayment,
  PriceCalculation,
} from './records/orders'
import { inOrg, inHall } from './scope'
import type { Amount, CmsMaterial, Id, PagedList, PageQuery } from './types'
import type { CouponPrivilege } from './records/coupons'
import type { CourseCardFilter, CourseCard, CourseCardDetail, InstallmentPlan } from './records/course-cards'

const urls = {
  getCardList: 'hall/member/member/course-card/list',
  getMemberCardDetail: 'hall/member/member/course-card/detail',
  getCardUseLogs: 'hall/member/member/course-card/employ-log',
  getBuyCardList: 'hallcore/course-card/index/online-purchase-list',
  promotionlist: 'hallcore/course-card/index/promotion-list',
  getCardDetail: 'hall/course/index/course-card/spec-detail',
  promotionDetail: 'hallcore/course-card/index/promotion-detail',
  protocol: 'hall/course/index/course-card/protocol-detail',
  material: 'mix/cms/index/material/detail',
  getConsumption: 'hallcore/member-course-card-purchase/member/is-participate-consumption',
  consumeCards: 'hallcore/member/member/card/index',
  getCalculate: 'hallcore/member/member/member-course-card-purchase/price-calculate',
  createOrder: 'hallcore/member/member/member-course-card-purchase/create',
  completePurchase: 'payment/completepurchase',
  getSearchDeatil: 'hallcore/member/member/member-course-card-purchase/getstatus',
  cardcalculate: 'hallcore/member/member/member-course-card-installments/renew-price-calculate',
  payinstallments: 'hallcore/member/member/member-course-card-installments/renew',
}

/** Membership cards: the member's own, those on sale, and paying for them. */
export const courseCardApi = {
  urls,

  getCardList: (isAvailable = false, mode = '', hallId?: Id) =>
    memberRequest.read<CourseCard[]>(urls.getCardList, { is_available: isAvailable, mode, hall_id: hallId }),
  newGetCardList: (body: CourseCardFilter) => memberRequest.read<CourseCard[]>(urls.getCardList, body),
  getMemberCardDetail: (query: { id: Id; org_id: Id }) =>
    memberRequest.get<CourseCardDetail>(urls.getMemberCardDetail, { params: query }),
  getCardUseLogs: (body: PageQuery & { id: Id }) =>
    memberRequest.read<PagedList<CardUseLog>>(urls.getCardUseLogs, body),

  getBuyCardList: (body: { hall_id?: Id; course_type?: number; from?: AppSource }) =>
    memberRequest.read<CardOnSale[]>(urls.getBuyCardList, { from: phone.os === 'ios' ? 3 : 4, ...body }),
  promotionlist: (query: { hall_id: Id }) =>
    memberRequest.get<CardPackage[]>(urls.promotionlist, { params: query }),
  getCardDetail: (
    query: { id: Id; from: AppSource; temporary_discount_id?: Id; installment_id?: Id },
    hallId: Id,
  ) => memberRequest.get<CardSpec>(inHall(urls.getCardDetail, hallId), { params: query }),
  promotionDetail: (query: { id: Id }) =>
    memberRequest.get<CardSpec>(urls.promotionDetail, { params: query }),
  protocol: (query: { protocol_id: Id }) =>
    memberRequest.get<{ name?: string; content?: string }>(urls.protocol, { params: query }),
  getArticleDetail: (label: string) => memberRequest.get<CmsMaterial>(urls.material, { params: { label } }),
  getConsumption: (hallId: Id) => memberRequest.read(urls.getConsumption, { hall_id: hallId }),

  /** Welfare cards that can pay for a card on sale, or for a package. */
  MemberCardList: (query: {
    biz_id: string
    org_id: Id
    hall_id: Id
    course_card_spec_id?: Id
    promotion_id?: Id
  }) => memberRequest.get<ConsumeCardList>(urls.consumeCards, { params: query }),
  getCalculate: (body: CardPriceRequest, orgId: Id) =>
    memberRequest.read<PriceCalculation>(inOrg(urls.getCalculate, orgId), body),
  createOrder: (body: CardPurchaseRequest) =>
    memberRequest.post<CreatedOrder>(
      body.org_id ? inOrg(urls.createOrder, body.org_id) : urls.createOrder,
      body,
    ),
  completePurchase: (body: ApplePurchase) =>
    memberRequest.post<{ errcode: number }>(urls.completePurchase, body),
  /** Result pages ask again and again: the mark in the query keeps failures from opening a dialog each time. */
  getSearchDeatil: (orderId: Id, orgId?: Id) =>
    memberRequest.get<CardPurchaseStatus>(urls.getSearchDeatil, {
      params: { orderid: orderId, ingoreError: true, org_id: orgId || undefined },
    }),

  /** Welfare cards that can pay for the next instalment. */
  installCard: (query: {
    biz_id: string
    org_id: Id
    hall_id: Id
    installments_id: Id
    course_card_spec_id: Id
  }) => memberRequest.get<ConsumeCardList>(urls.consumeCards, { params: query }),
  cardcalculate: (body: RenewalRequest, orgId: Id) =>
    memberRequest.read<PriceCalculation>(inOrg(urls.cardcalculate, orgId), body),
  payinstallments: (body: RenewalRequest, orgId: Id) =>
    memberRequest.post<CreatedOrder>(inOrg(urls.payinstallments, orgId), body),
}

export interface RenewalRequest {
  from: AppSource
  payment: OrderPayment
  installments_id: Id
  extra: OrderExtra
  /** In the order in which they are to pay. */
  consume_cards?: number[]
  biz_id?: string
}

export interface CardUseLog {
  /** 10 bought, 30 transferred, 40 corrected, 80 booked, -80 cancelled, 90 queued, -90 left the queue, 100 renewed. */
  type: number
  created_at: string
  amount: Amount
}

/** A card in the shop's list. */
export interface CardOnSale {
  id: number
  specs_id?: number
  specs_name: string
  introduction?: string
  price: Amount
  apple_price?: Amount
  original_price?: Amount
  promotion_title?: string
  promotion_start_time?: string
  promotion_end_time?: string
}

/** Several cards sold together. */
export interface CardPackage {
  id: number
  name: string
  specs_name?: string
  /** 1 for new members only. */
  receive_condition: number
  start_time?: string
  end_time?: string
  price: Amount
  original_price?: Amount
}

/** A card on sale in full, or a package of cards. */
export interface CardSpec extends Omit<CardOnSale, 'specs_id'> {
  organization_id: number
  /** Cards only, like their kind and their rules. */
  course_card_id?: number
  /** Packages only. */
  hall_id?: number
  /** 1 counts classes, else days. */
  type?: number
  /** Classes, or days of a card that runs for a time. */
  amount?: number
  /** Days in which the classes must be used. */
  valid_days?: number
  /** 1 group classes only, 2 private classes only. */
  course_type?: number
  max_companion?: number
  max_order?: number
  class_limit?: string
  time_limit?: string
  apple_product_id?: string
  promotion_id?: number
  promotion_item_id?: number
  agreement_name?: string
  protocol_id?: number
  protocols?: { protocol_id: number; agreement_name: string }[]
  courses?: { id: number; specs_name: string }[]
  is_installment?: boolean
  plan?: InstallmentPlan[]
  /** Why the link's discount can't be used. */
  temporary_discount_error?: string
}

export interface CardPriceRequest {
  course_card_id?: Id
  course_card_spec_id?: Id
  pack_promotion_id?: Id
  hall_id?: Id
  promotion_item_id?: Id
  consume_cards?: number[]
  biz_id?: string
  installment_term_count?: number
  temporary_discounts_id?: Id
  privileges?: CouponPrivilege
}

export interface CardPurchaseRequest extends CardPriceRequest {
  from: AppSource
  org_id?: Id
  extra: OrderExtra
  payment: OrderPayment
  verify_code?: string
  /** Of a welfare card that an outside page sells. */
  card_token?: string
  welfare_card?: true
}

export interface CardPurchaseStatus {
  type: number
  /** Read together with `type`; of an instalment 10 paid, 0 paying, -10 cancelled. */
  status: number
  hall_id: number
}
