/*
 * Sends the bridge messages as a web page would and watches both ends: what the app calls in the
 * page, through the call mock, and what it does itself, such as opening a page, ordering a card or
 * writing to storage. showPage mounts the bridge with nobody logged in according to the store.
 * logIn brings the ums session and the store to the same member.
 */
import { expect, test, vi } from 'vitest'
import { courseCardApi } from '@/api/CourseCardApi'
import { payment } from '@/platform/payment'
import { back, handOver, pages, storage } from '@/shell'
import { useAppStore } from '@/store'
import { memberRequest, ums } from '@/ums'
import { inPage } from '../../../tests/in-page'
import { member, useStudio } from '../../../tests/studio'
import { useBridge } from './use-bridge'

const top = () => pages().at(-1)!

/** A web page that is shown, and what the app calls in it. */
async function showPage() {
  useStudio()
  useAppStore().changeLoginStatus(false)
  const call = vi.fn()
  const hear = await inPage(() => useBridge(call), 'pages/webview/index')
  return { call, hear }
}

async function logIn() {
  // The login comes first, because the user handed to the store below is read from the service.
  await ums.authService.login(member(1))
  useAppStore().changeLoginStatus(true)
  useAppStore().setUserInfo(ums.authService.user)
}

const card = { course_card_id: 31, course_card_spec_id: 31, card_token: 't', org_id: 1, hall_id: 1 }

test.each([true, false])('a card is bought once and its result opens, paid: %s', async (pays) => {
  const { call, hear } = await showPage()
  await logIn()
  // Only counts the calls; the order is really made, so its status can be asked for at the end.
  const create = vi.spyOn(courseCardApi, 'createOrder')
  vi.spyOn(payment, 'wechat').mockImplementation((order) =>
    handOver(async () => {
      // Thrown before the demo payment is posted, so the order stays unpaid.
      if (!pays) throw Object.assign(new Error('支付已取消'), { code: 'cancel' })
      await memberRequest.post('demo/pay', order)
    }),
  )

  // Just the first message of a list counts, so the news page must not open. The same card asked
  // for again right after must not lead to a second order.
  hear([
    { action: 'cardPayment', value: card },
    { action: 'navigate', path: '/pages/news/index' },
  ])
  hear([{ action: 'cardPayment', value: card }])
  // The result opens after a cancelled payment too, and there shows the unpaid order.
  await vi.waitFor(() => expect(top().route).toBe('pages/buyCard/result/index'))

  expect(create).toHaveBeenCalledOnce()
  const { orderid = '', org_id } = top().query
  // The card had the number 1; in a page's query it has become a text.
  expect(org_id).toBe('1')
  expect(await courseCardApi.getSearchDeatil(orderid, org_id)).toMatchObject({ status: pays ? 10 : 8 })
  const notice = { code: 'cancel', message: '支付已取消', success: false }
  expect(call.mock.calls).toEqual(pays ? [] : [['paymentNotice', notice]])
})

test('a page hears who the member is, after the login when there has to be one', async () => {
  const { call, hear } = await showPage()
  hear([{ action: 'token', value: { jump: '/a', autoLogin: true } }])
  await vi.waitFor(() => expect(top().route).toBe('pages/users/login/index'))
  // Nobody is logged in yet, so the page gets no answer at all rather than an empty identity.
  expect(call).not.toHaveBeenCalled()

  await logIn()
  await back()
  const identity = { token: ums.tokenService.getAccessToken(), mobile: '13800000001', member_id: 1 }
  // An answer that had to wait for the login carries jump false. Asked by a member who is logged
  // in already, as below, it returns the '/a' of the question.
  await vi.waitFor(() => expect(call).toHaveBeenLastCalledWith('onGetToken', { ...identity, jump: false }))
  hear([{ action: 'token', value: { jump: '/a' } }])
  await vi.waitFor(() => expect(call).toHaveBeenLastCalledWith('onGetToken', { ...identity, jump: '/a' }))
  expect(call).toHaveBeenCalledTimes(2)
})

test('a page may leave a few things on the phone, and nothing else', async () => {
  const { hear } = await showPage()
  hear([{ action: 'groupId', value: { city_id: 3 } }])
  // Only card_device_id is taken from this message, so city_id keeps the 3 stored before.
  hear([{ action: 'saveStorage', value: { card_device_id: 'd1', city_id: 9 } }])
  hear([{ action: 'card_token', value: '' }])
  // Messages that lack a list, an object, a known action or the fields they need: each has to be
  // passed over without an error.
  const nothing = ['navigate', null, [], [null], [{}], [{ action: 'clear' }], [{ action: 'cardPayment' }]]
  nothing.forEach(hear)
  expect(storage.keys().toSorted()).toEqual(['city_id', 'lumora_card_device_id'])
  expect(storage.get('city_id')).toBe(3)
})
