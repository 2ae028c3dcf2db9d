/*
 * Takes sign-ups from the open page to the step that follows, with `useFlow` and `useSignUp`
 * working together as on the segment page. `open` waits for the flow, `submitStep` plays the tap
 * on the button, and `inWechat` decides how the payment ends. What counts is mostly the requests,
 * which `sent` reads from the `line` that is made anew before each test.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { activityApi } from '@/api/ActivityApi'
import { payment, type AppOrderData } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { back, formatAddress, handOver, pages, push } from '@/shell'
import { notices } from '@/shell/notices'
import { useAppStore } from '@/store'
import { memberRequest } from '@/ums'
import { enterAs } from '@/ums/demo'
import { activity } from '../../../../tests/activities'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { tapInDoubt } from '../../../../tests/paying'
import { questions } from '../../../../tests/questions'
import { useCheckIn } from './steps/use-check-in'
import { useFlow } from './use-flow'
import { useSignUp } from './use-sign-up'

let line: ReturnType<typeof useLine>
beforeEach(async () => {
  line = useLine()
  await enterAs('vip')
})

async function open(query: string) {
  const page = await inPage(() => {
    const state = useFlow()
    return { state, signUp: useSignUp(state), at: () => state.standing.value?.flow.current?.type }
  }, `pages/activity/segment/index?${query}`)
  // The current step is undefined until the flow has arrived, and a tap before that would have no
  // step to submit.
  await vi.waitUntil(page.at)
  return page
}

async function fillIn(name: string) {
  const page = await open('activity_id=1')
  const answers = { name, phone: '13800000002', journey: '自驾前往', plate: '沪A00001' }
  // The values are written past `form.set`, so `plate` can be filled in without its field being
  // shown first, and nothing is cleared.
  Object.assign(page.signUp.form.values, answers)
  // Not awaited: the callers wait for the step or the requests they need.
  page.signUp.submitStep()
  return page
}

const sent = (end: string) => line.calls.filter(({ path }) => path.endsWith(end)).map(({ body }) => body)
const settle = (order: AppOrderData) => memberRequest.post<void>('demo/pay', order)

/**
 * `pay` stands in for WeChat. It may settle the order, leave it unsettled or reject, and the
 * returned spy counts how often payment was asked for.
 */
function inWechat(pay: (order: AppOrderData) => Promise<void>) {
  const wechat = vi.spyOn(payment, 'wechat').mockImplementation((order) => handOver(() => pay(order)))
  onTestFinished(() => wechat.mockRestore())
  return wechat
}

test('the form of a free activity is checked, and sent once however often the button is tapped', async () => {
  const { signUp, at } = await open('activity_id=3')
  signUp.submitStep()
  await vi.waitUntil(() => signUp.form.problems.name)

  Object.assign(signUp.form.values, { name: '苏念', phone: '13800000002' })
  signUp.submitStep()
  // The second tap comes while the first is still under way, and the list below must hold one
  // body.
  signUp.submitStep()
  await vi.waitUntil(() => at() === 'check_in', 3000)
  expect(sent('register')).toEqual([{ activity_id: '3', name: '苏念', phone: '13800000002' }])
  // The new step has neither form nor branch, so the fields vanish with the old one.
  expect(signUp.form.fields).toEqual([])
})

test('an invitation goes along, and without one the server says why not', async () => {
  const { signUp } = await open('activity_id=9')
  await signUp.submitStep()
  expect(notices.toast?.text).toBe('报名已结束')
  const invited = await open('activity_id=9&privilege_code=MORNING')
  await invited.signUp.submitStep()
  expect(invited.at()).toBe('read_clock')

  inWechat(settle)
  await (await open('activity_id=5&privilege_code=SPINE')).signUp.submitStep()
  // Earlier sign-ups of this test are in the list too, hence the last one.
  expect(sent('register').at(-1)).toMatchObject({ privilege_code: 'SPINE' })
})

test('a paid sign-up knows its registration, and says so again whenever its page is back on top', async () => {
  inWechat(settle)
  const { state, signUp, at } = await open('activity_id=5')
  await signUp.submitStep()
  await vi.waitUntil(() => at() === 'batch_attend_class')
  expect(useAppStore().activityUserId).toBe(state.registrationId)

  await push('/pages/activity/detail/index')
  // Plays another page that puts its own registration into the shared store. Coming back must
  // restore this page's id, or later requests would speak of the wrong registration.
  useAppStore().setActivityUserId('another')
  await back()
  await vi.waitFor(() => expect(useAppStore().activityUserId).toBe(state.registrationId))
})

test('who has seen the fee as paid may sign up again at once', async () => {
  inWechat(settle)
  const { signUp, at } = await open('activity_id=5')
  await signUp.submitStep()
  await vi.waitUntil(() => at() === 'batch_attend_class')
  await (await open('activity_id=5')).signUp.submitStep()
  // The second page sends a registration of its own instead of going on with the one already paid.
  expect(sent('register')).toHaveLength(2)
})

// WeChat reports success here, but the order is not settled, so the server's flow stays at the
// fee.
test('nothing is paid again while the server has yet to hear of the payment', async () => {
  const wechat = inWechat(async () => {})
  const { signUp, at } = await open('activity_id=5')
  await signUp.submitStep()
  await signUp.submitStep()
  // The second tap leaves WeChat at one call, and the page says that it is still confirming.
  expect([at(), signUp.isConfirming, wechat.mock.calls.length]).toEqual(['payment', true, 1])

  // Settling the same order late is enough: the page moves on without a further tap.
  await settle(wechat.mock.calls[0]![0])
  await vi.waitUntil(() => at() === 'batch_attend_class', 5000)
})

test('a fee that was paid, though WeChat reported a failure, is not paid again unasked', async () => {
  const wechat = inWechat(async (order) => {
    await settle(order)
    throw new ServiceError('fail', '')
  })
  // The flow has yet to hear of it.
  const { signUp } = await open('activity_id=5')
  // Set only after the page has opened, so the first flow loads and each later request for it is
  // refused. The page thus goes on seeing an unpaid fee, though the order is settled.
  line.trouble = ({ path }) => (path.endsWith('process') ? refusal(500) : undefined)
  await signUp.submitStep()
  expect(notices.toast?.text).toBe('支付失败')
  // Drops the dialogs of the first attempt, so that those found later belong to the second tap.
  notices.dialogs = []
  await tapInDoubt(signUp.submitStep)
  expect(wechat).toHaveBeenCalledOnce()
})

test('a page that is made anew knows the registration whose fee is open', async () => {
  inWechat(() => Promise.reject(new ServiceError('cancel', '')))
  await (await open('activity_id=5')).signUp.submitStep()
  const { route, query } = pages().at(-1)!
  // The new page is opened from the address the old one has by now, not from the one it was opened
  // with.
  const { signUp } = await open(formatAddress({ route, query }).split('?')[1]!)
  await signUp.submitStep()
  // The first tap registers and the second goes to `handle`, so giving up the payment does not
  // lead to a second registration.
  expect([sent('register').length, sent('handle').length]).toEqual([1, 1])
})

test('a form for somebody else signs them up, though the fee of the last is still open', async () => {
  inWechat(() => Promise.reject(new ServiceError('cancel', '')))
  const { signUp, at } = await fillIn('苏念')
  await vi.waitUntil(() => at() === 'payment', 3000)
  await signUp.submitStep()
  await fillIn('林叶')
  // Three requests are due: a registration for each name, and between them one `handle` for the
  // open fee of the first.
  await vi.waitUntil(() => sent('register').length + sent('handle').length === 3, 3000)
  expect(sent('register').map(({ name }) => name)).toEqual(['苏念', '林叶'])
})

test('no second sign-in goes out while the flow that knows of the first is on its way', async () => {
  const reloads = questions<void>()
  await enterAs('plain')
  const ids = { activity_id: '11' }
  const step = await activityApi.getStageInfo(ids)
  const checkIn = await inPage(() => useCheckIn({ ids, step, activity: activity(), onChange: reloads.ask }))

  // Not awaited, so that the next tap can come while the reload it asked for is still unanswered.
  void checkIn.clickSign()
  await vi.waitUntil(() => sent('process').length)
  await activityApi.process(11)
  await checkIn.clickSign()
  // Two taps, yet one sign-in and one reload.
  expect([sent('handle').length, reloads.asked.length]).toEqual([1, 1])
})
