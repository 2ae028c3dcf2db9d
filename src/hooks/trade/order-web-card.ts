import { courseCardApi, type CardPurchaseRequest } from '@/api/CourseCardApi'
import { appConfig } from '@/config/app'
import { phone, withLoading } from '@/shell'

/** What a web page of the studio sells: a welfare card by the token that its provider gave, or a package. */
export type WebCard = Partial<
  Pick<
    CardPurchaseRequest,
    'pack_promotion_id' | 'course_card_id' | 'course_card_spec_id' | 'card_token' | 'org_id' | 'hall_id'
  >
>

/** Orders it, to be paid with WeChat Pay. */
export function orderWebCard({ pack_promotion_id, org_id, hall_id, ...card }: WebCard) {
  const { course_card_id, card_token, course_card_spec_id } = card
  const order: CardPurchaseRequest = {
    payment: { channel: 30 },
    ...(pack_promotion_id
      ? { pack_promotion_id }
      : { course_card_id, card_token, course_card_spec_id, welfare_card: true }),
    ...(org_id && { org_id }),
    ...(hall_id && { hall_id }),
    extra: { app_id: appConfig.wxAppId },
    from: phone.os === 'ios' ? 3 : 4,
  }
  return withLoading('加载中...', () => courseCardApi.createOrder(order))
}
