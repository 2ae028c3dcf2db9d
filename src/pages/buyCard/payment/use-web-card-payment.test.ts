/*
 * Follows a web card payment to where it ends: the result page, a failure notice or a result in
 * doubt. The first test lets the demo server answer the order, while the others replace
 * createOrder to get answers that carry no payment data. Each test begins as a fresh member.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { courseCardApi } from '@/api/CourseCardApi'
import { pages } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { webOffers } from '../../../../server/trade/data/web-offers'
import { inPage } from '../../../../tests/in-page'
import { payingMember, tapInDoubt } from '../../../../tests/paying'
import { useStudio } from '../../../../tests/studio'
import { useWebCardPayment } from './use-web-card-payment'

beforeEach(async () => {
  useStudio()
  await enterAs('fresh')
})

/**
 * A package of exactly one card lets the card list prove how often it was bought: one purchase
 * adds one card.
 */
const { id } = webOffers.find(
  ({ kind, isForNew, cards }) => kind === 'package' && !isForNew && cards.length === 1,
)!
const open = () => inPage(useWebCardPayment, `pages/buyCard/payment/index?pack_promotion_id=${id}`)
const route = () => pages().at(-1)?.route

test('the confirmation of a payment is lost: another is bought only on the member’s word', async () => {
  payingMember('unconfirmed')
  const { confirmPayment } = await open()
  await confirmPayment()
  expect(notices.toast?.text).toBe('支付失败')
  await tapInDoubt(confirmPayment)
  // The unconfirmed payment left no card behind, so the single one comes from the later purchase.
  expect(await courseCardApi.getCardList(true)).toHaveLength(1)
})

test('a welfare card whose order is answered with nothing may have been taken', async () => {
  vi.spyOn(courseCardApi, 'createOrder').mockResolvedValue({ data: null } as never)
  const { confirmPayment } = await inPage(useWebCardPayment, 'pages/buyCard/payment/index?card_token=t')
  await confirmPayment()
  expect(notices.toast?.text).toContain('提交结果未知')
})

test.each([
  [{ id: 1, price: '99.00', actual_price: '0.00' }, 'pages/buyCard/result/index', undefined],
  [{ id: 1 }, 'pages/buyCard/payment/index', '支付失败'],
])('an order %j without payment data leads to %s', async (order, end, text) => {
  // A price of 0.00 to pay skips the payment and opens the result; an order with only an id goes
  // to the payment, which fails and leaves the page open.
  vi.spyOn(courseCardApi, 'createOrder').mockResolvedValue(order)
  await (await open()).confirmPayment()
  expect([route(), notices.toast?.text]).toEqual([end, text])
})
