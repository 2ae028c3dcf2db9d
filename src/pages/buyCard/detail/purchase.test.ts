/*
 * Drives the offer and the purchase of a card together, from the price to the order, the payment
 * and the page that follows. All tests but the last go through open(), which waits for a first
 * price; they then act as a member would and read the recorded calls, the notices and the stack of
 * pages. line.trouble replaces answers and line.holdBack delays them, which stages refused, odd
 * and late ones.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { courseCardApi } from '@/api/CourseCardApi'
import { hallCourseApi } from '@/api/HallCourseApi'
import { homeApi } from '@/api/HomeApi'
import { heldInstallments } from '@/hooks/trade/cards/held-installments'
import { appleIap } from '@/platform/apple-iap'
import { payment } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { back, handOver, pages, phone, push, storage } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine, type Call } from '../../../../tests/line'
import { arrival, payingMember, tapInDoubt } from '../../../../tests/paying'
import { useCardOffer } from './use-card-offer'
import { useCardPurchase } from './use-card-purchase'
import { useInstallmentChoice } from './use-installment-choice'
import { useWelfareInvitation } from './use-welfare-invitation'

const resultPage = 'pages/buyCard/result/index'
/** Fifty yuan off. */
const coupon = 5005
let line: ReturnType<typeof useLine>

// The offer reads course_mode while it is set up, so a test that needs another mode or member has
// to change them before open().
beforeEach(async () => {
  line = useLine()
  await enterAs('plain')
  storage.set('course_mode', '1')
})

async function open(query: string) {
  const { offer, buying } = await inPage(() => {
    const offer = useCardOffer()
    useWelfareInvitation(offer.welfare)
    return { offer, buying: useCardPurchase(offer) }
  }, `pages/buyCard/detail/index?hall_id=1&${query}`)
  // Waits anew on each call, so it can be used again after the choice has changed.
  const total = () => vi.waitUntil(() => buying.isReady && offer.quote.total)
  await total()
  async function useCoupon() {
    // The coupons load beside the card, so the list may still be empty when the price is there.
    await vi.waitUntil(() => offer.coupons.list.length)
    offer.coupons.chosenId = coupon
  }
  return { offer, buying, total, useCoupon }
}

const orders = () => line.calls.filter(({ path }) => path.endsWith('purchase/create'))

test('a late price for an earlier choice is never shown, and no order goes out meanwhile', async () => {
  const { offer, buying, total, useCoupon } = await open('id=102')
  // Holds back the price asked for with the coupon; the later one for the welfare card gets
  // through and must stay.
  const letGo = line.holdBack(({ body }) => Boolean(body.privileges))
  await useCoupon()
  await buying.nowPurchase()
  expect([offer.quote.total, orders()]).toEqual([undefined, []])
  offer.selectBizCard([702])
  expect(await total()).toBe('662.00')
  letGo()
  // A further round trip gives the released answer time to come in before the price is read again.
  await courseCardApi.getCardList()
  expect([offer.quote.total, offer.coupons.chosen]).toEqual(['662.00', undefined])
})

test.each([
  ['fails', () => refusal(500)],
  ['is missing', () => Response.json({ data: { actual_price: null } })],
])('when the price %s, nothing can be bought', async (_, answer) => {
  // The page opens with a good price; trouble starts afterwards, and choosing the coupon asks for
  // the price that goes wrong.
  const { offer, buying, useCoupon } = await open('id=102')
  line.trouble = ({ path }) => (path.endsWith('price-calculate') ? answer() : undefined)
  await useCoupon()
  await vi.waitUntil(() => offer.quote.failed)
  await buying.payCard()
  expect(orders()).toEqual([])
})

test('a price that failed comes with the card, when that is loaded again', async () => {
  const { offer, total } = await open('id=103&installment_id=10303')
  line.trouble = ({ path }) => (path.endsWith('price-calculate') ? refusal(500) : undefined)
  await offer.quote.askAgain()
  line.trouble = () => {}
  // Coming back to the page loads the card again, since the link's plan is in is_install, and the
  // new card makes the offer ask for its price.
  await handOver(async () => {})
  expect(await total()).toBe('1160.00')
})

test('a coupon that covers the price buys the card once, without a payment', async () => {
  const paid = payingMember()
  const { buying, total, useCoupon } = await open('id=101')
  await useCoupon()
  expect(await total()).toBe('0.00')
  // Two taps at once, of which only one may order; at 0.00 no payment is opened, so paid stays
  // empty.
  await Promise.all([buying.payCard(), buying.payCard()])
  expect([paid, orders().length, notices.toast?.text]).toEqual([[], 1, '购卡成功'])
  expect(pages().map(({ route }) => route)).toEqual([resultPage])
})

// A price of null must not pass for the zero that needs no payment, and the page has to be ready
// for another try.
test('an answer without price and payment is no success', async () => {
  const { buying } = await open('id=302')
  line.trouble = ({ path }) =>
    path.endsWith('create') ? Response.json({ data: { id: 1, price: null } }) : undefined
  await expect(buying.payCard()).rejects.toThrow()
  expect([notices.toast?.text, buying.isReady]).toEqual(['支付失败', true])
})

test('a payment that never began leads to no result: the next tap orders anew', async () => {
  vi.spyOn(payment, 'wechat').mockRejectedValue(new ServiceError('unavailable', ''))
  const { buying } = await open('id=302')
  await buying.payCard()
  await buying.payCard()
  // Two taps make two orders, because the first payment was refused before it opened; the member
  // stays on the card's page.
  expect([orders().length, pages().at(-1)?.route]).toEqual([2, 'pages/buyCard/detail/index'])
})

test('who comes back from a payment whose confirmation was lost pays again only on their word', async () => {
  const paid = payingMember('unconfirmed')
  const { buying, total } = await open('id=302')
  await buying.payCard()
  await arrival(resultPage)
  await back()
  await total()
  await tapInDoubt(buying.payCard)
  // One payment of 680 and no second: the tap in doubt alone doesn't pay.
  expect(paid).toEqual([680])
})

// Discount 1 takes a fifth off 680, which leaves 544; discount 2 leaves the full price and an
// error on the card.
test.each([
  ['1', '544.00', undefined],
  ['2', '680.00', '该优惠已过期，请联系门店顾问'],
])('the discount %s of a scanned link costs %s, with no reminder', async (discount, price, error) => {
  const paid = payingMember()
  const link = encodeURIComponent(`https://lumora.test/card?id=101&temporary_discount_id=${discount}`)
  // The address names card 102 and outvotes the 101 in the link, which only contributes the
  // discount.
  const { offer, buying } = await open(`id=102&q=${link}`)
  await buying.payCard()
  expect([paid, offer.card.value?.temporary_discount_error]).toEqual([[Number(price)], error])
})

// The second link brings a plan whose first payment would be 1160.00, yet the whole 2880.00 is
// due.
test.each([
  ['id=402&temporary_discount_id=1', '488.00'],
  ['id=103&installment_id=10303', '2880.00'],
])('Apple is paid for %s at %s, and the order says nothing of a lower price', async (query, price) => {
  phone.os = 'ios'
  // The phone is shared between tests, so its system is put back even when an expectation fails.
  onTestFinished(() => void (phone.os = 'android'))
  storage.set('course_mode', '2')
  await enterAs('coach')
  const pay = vi.spyOn(appleIap, 'pay').mockRejectedValue(new ServiceError('cancel', ''))
  const { offer, buying, total } = await open(query)
  expect(await total()).toBe(price)
  expect(offer.linkError).toContain('统一价格')
  await buying.payCard()
  expect(pay).toHaveBeenCalledOnce()
  expect([offer.coupons.list, offer.purchase?.plan]).toEqual([[], undefined])
  // The order went out before the payment was cancelled, so its body can still be read.
  const [{ body }] = orders() as [Call]
  expect(body).toMatchObject({ payment: { channel: 60 } })
  expect(body).not.toHaveProperty('temporary_discounts_id')
  expect(body).not.toHaveProperty('installment_term_count')
})

test('a package becomes its cards', async () => {
  payingMember()
  const before = await courseCardApi.getCardList(true)
  await (await open('promotion_id=42')).buying.nowPurchase()
  const after = await courseCardApi.getCardList(true)
  // The member may hold cards already; those beyond the earlier count are the ones just bought.
  expect(after.slice(before.length).map(({ name }) => name)).toEqual(['团课十次卡', '私教两次卡'])
})

test("a link's plan spreads the coupon over its periods, and is only put aside by a tap", async () => {
  const paid = payingMember()
  const { offer, buying, total, useCoupon } = await open('id=103&installment_id=10303')
  // The first tap puts the plan aside: the price is the whole 2880.00, while is_install keeps
  // 10303. The second finds no plan and opens the choice of plans; on the way back the stored plan
  // is taken up again.
  await offer.jumpsMent()
  expect([await total(), storage.get('is_install')]).toEqual(['2880.00', '10303'])
  await offer.jumpsMent()
  await back()
  await vi.waitUntil(() => offer.purchase?.plan)
  await useCoupon()
  // A third of the price, less a third of the coupon, and the deposit.
  expect(await total()).toBe('1143.33')
  await buying.payCard()
  expect(paid).toEqual([1143.33])
  const { id } = (await courseCardApi.getCardList(true)).at(-1)!
  // The next period costs 943.33, which is 960 less 16.67; the deposit of 200 was paid with the
  // first one.
  expect(await courseCardApi.getMemberCardDetail({ id, org_id: 1 })).toMatchObject({
    balance: 16,
    renewal_info: { period: 2, actual_amount: '943.33' },
  })
  // The whole coupon is spent with the first payment, though its value is spread over three.
  expect(await hallCourseApi.coupon({ use_limit: 3 }, 1)).toEqual([])
})

test('who may join the provider is invited once the page is on top, and the way there leads back', async () => {
  await enterAs('fresh')
  // Another page covers this one before the provider is known, so the invitation has to wait until
  // that page is left.
  vi.spyOn(homeApi, 'getCardProvider').mockImplementation(async () => {
    await push('/pages/users/login/index')
    return { biz_id: 'welfare-shanghai', authorizable: true }
  })
  await open('id=102')
  expect(notices.dialogs).toEqual([])
  await back()
  ;(await vi.waitUntil(() => notices.dialogs[0])).answer(true)
  const { url } = (await arrival('pages/webview/index'))!.query
  expect(new URL(url!).searchParams.get('redirect_url')).toBe('/pages/buyCard/detail/index?hall_id=1&id=102')
})

test("a scanned plan ignores a held card's, offers no other, and leads to the card", async () => {
  // What was noted for a card already held must not make this choice read-only.
  heldInstallments.write({ installment_list: [] })
  // The link names the card as spec_id; the choice hands it on to the card's page as id.
  const link = encodeURIComponent('https://lumora.test/plan?spec_id=103&hall_id=1')
  const choice = await inPage(useInstallmentChoice, `pages/buyCard/detail/installment?q=${link}`)
  await vi.waitUntil(() => choice.plan)
  expect(choice).toMatchObject({ isReadOnly: false, hasChoice: false })
  await choice.selectMent()
  expect(pages()).toMatchObject([{ query: { id: '103', hall_id: '1', installment_id: '10303' } }])
})
