/*
 * Opens a waiting order against a simulated server and follows it through accepting, cancelling, a
 * refusal and an ended session. `line` records what is sent and can be told to refuse, so the
 * tests can compare the requests with the order that the page holds.
 */
import { expect, test, vi } from 'vitest'
import { coachApi } from '@/api/CoachApi'
import { back, pages } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../../tests/in-page'
import { refusal } from '../../../../../tests/line'
import { agreeTo, atWork } from '../../../../../tests/workbench'
import { shownMobile } from '../order'
import { useCoachOrder } from './use-coach-order'

async function openWaitingOrder() {
  const line = await atWork()
  const { id } = (await coachApi.getOrderList({ coach_id: 1, status: 2 }, 1)).data[0]!
  const order = await inPage(useCoachOrder, `pages/coachmanage/order/detail/index?id=${id}`)
  await vi.waitUntil(() => order.detail.value)
  return { line, ...order }
}

test('accepting is sent once, and uncovers the member’s number', async () => {
  const { line, detail, confirmBooking } = await openWaitingOrder()
  expect(shownMobile(detail.value!)).toBe('138****0005')
  // Both calls start before either has finished, so `once` has to drop one of them; `agreeTo`
  // gives the consent that the other waits for.
  await agreeTo(Promise.all([confirmBooking(), confirmBooking()]))
  expect([line.sent('order-check').length, shownMobile(detail.value!)]).toEqual([1, '13800000005'])
})

test('cancelling needs a reason, keeps it through a refusal, and shows it afterwards', async () => {
  const { line, detail, cancelling, confirmCancel } = await openWaitingOrder()
  cancelling.isOpen = true
  await confirmCancel()
  expect(notices.toast?.text).toBe('请输入原因')

  cancelling.reason = '临时出差'
  line.refuse('order-cancel')
  await expect(confirmCancel()).rejects.toThrow()
  // The refusal is thrown before the sheet is reset, so the reason survives for the next attempt.
  expect([cancelling, detail.value?.status]).toEqual([{ isOpen: true, reason: '临时出差' }, 2])

  line.trouble = () => {}
  await confirmCancel()
  expect(detail.value).toMatchObject({ status: -1, remark: '临时出差' })
})

test('an order that the ended session keeps back is there after the login', async () => {
  const line = await atWork()
  const { id } = (await coachApi.getOrderList({ coach_id: 1, status: 2 }, 1)).data[0]!
  line.trouble = () => refusal(401)
  const { detail } = await inPage(useCoachOrder, `pages/coachmanage/order/detail/index?id=${id}`)
  await vi.waitFor(() => expect(pages().at(-1)?.route).toBe('pages/users/login/index'))
  line.trouble = () => {}
  await enterAs('coach')
  // Coming back shows the page again, and since `detail` is still empty, that show loads it.
  await back()
  await vi.waitFor(() => expect(detail.value?.id).toBe(id))
})
