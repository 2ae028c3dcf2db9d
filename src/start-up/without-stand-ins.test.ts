/*
 * Checks what the member hears when a package lacks a platform service. `dropStandIns` gives the
 * services fallbacks that refuse, and `startIm` runs after it, so that chat is created from the
 * refusing one. Each tap has to end in exactly one dialog with the fitting words, and in no toast.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { socialLogin } from '@/hooks/account/social-login'
import { enterRoom } from '@/hooks/enter-room'
import { openChatConversation } from '@/hooks/open-chat-conversation'
import { useCustomerService } from '@/hooks/outside/use-customer-service'
import { shareCard } from '@/hooks/outside/share-card'
import { useCastDevices } from '@/hooks/outside/use-cast-devices'
import { useAppPayment } from '@/hooks/trade/use-app-payment'
import { startIm } from '@/platform/chat/im'
import type { AppOrderData } from '@/platform/payment'
import { notices } from '@/shell/notices'
import { inPage } from '../../tests/in-page'
import { useLine } from '../../tests/line'
import { dropStandIns } from './without-stand-ins'

beforeEach(() => {
  dropStandIns()
  startIm()
})

const lesson = { room: 77, route: '/pages/room/user', courseInfo: {} } as const
const order = {} as AppOrderData

test.each<[string, () => unknown]>([
  ['当前版本不支持此登录方式', () => socialLogin('wechat')],
  ['当前版本不支持微信支付', () => useAppPayment().requestWechatPayment(order)],
  ['当前版本不支持微信分享', () => shareCard({ name: '流瑜伽', page_url: 'pages/index/index' })],
  ['当前版本不支持微信客服', () => useCustomerService().openCustomerServiceChat()],
  ['当前版本不支持投屏', () => useCastDevices().search()],
  ['当前版本不支持聊天', () => openChatConversation(77)],
  ['无法进入课堂：当前版本不支持聊天', () => enterRoom(lesson)],
])('a package without the service says once: %s', async (words, tap) => {
  useLine().trouble = () => Response.json({ user_id: 'guest-9', user_sig: 'sig' })
  await inPage(tap)
  await vi.waitUntil(() => notices.dialogs.length)
  // The wait above ends with the first dialog. One more turn of the event loop lets a second
  // dialog or a toast show up, if there is one.
  await new Promise((done) => setTimeout(done))
  expect(notices.dialogs.map(({ content }) => content)).toEqual([words])
  expect(notices.toast).toBeNull()
})

// The refusal doesn't reach the caller: `requestWechatPayment` resolves, and `hasReturned` then
// answers false.
test('a payment that never began waits for no return', async () => {
  const { requestWechatPayment, hasReturned } = await inPage(() => useAppPayment())
  await requestWechatPayment(order)
  expect(await hasReturned()).toBe(false)
})
