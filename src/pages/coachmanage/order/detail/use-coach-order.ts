/*
 * Holds one order and the two answers a coach can give it. The order loads on show for as long as
 * it is missing; accepting reads it again, while cancelling changes the copy held here. Both
 * answers share one `once`, which also receives `isStillWaiting`.
 */
import { reactive } from 'vue'
import { coachApi } from '@/api/CoachApi'
import { orderStatus } from '@/api/records/workbench'
import { needLogin } from '@/hooks/account/need-login'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { back, dialog, isOnTop, onShow, toast, usePage } from '@/shell'
import { currentOrg } from '../../current-org'
import { awaitsAnswer } from '../order'

/** A private order, which the coach accepts or cancels. */
export function useCoachOrder() {
  const page = usePage()
  const { id = '' } = page.query
  const orgId = currentOrg()
  const [, once] = useBusy()
  const detail = useLatest(async () => {
    try {
      return await coachApi.getOrderDetail({ id }, orgId)
    } catch (error) {
      // It asks at every show: a login that the coach has declined isn't opened again.
      if (needLogin({ once: true })) tellRefusal(error)
      // Thrown on, so that `useLatest` notes the failure that `load` looks for.
      throw error
    }
  })
  const cancelling = reactive({ isOpen: false, reason: '' })

  async function load() {
    await detail.run()
    // Without a login the page stays, so that the show after the login can load the order.
    if (detail.failed && isOnTop(page) && needLogin({ once: true })) await back()
  }
  // Again after a login that it lacked.
  onShow(() => void (detail.value || load()))

  async function confirmBooking() {
    if (!(await dialog({ title: '预约申请', content: '是否同意该课程预约申请？' }))) return
    await coachApi.orderCheck({ id: detail.value!.id }, orgId)
    toast('预约成功', { icon: 'success' })
    await load()
  }

  async function confirmCancel() {
    const remark = cancelling.reason
    // A sheet that `isStillWaiting` has closed ends the attempt here, before anything is sent.
    if (!cancelling.isOpen) return
    if (!remark) return toast('请输入原因')
    await coachApi.orderCancel({ remark, id: detail.value!.id }, orgId)
    toast('取消预约成功')
    Object.assign(cancelling, { isOpen: false, reason: '' })
    detail.value = { ...detail.value!, status: orderStatus.cancelled, remark }
  }

  // Reads the order anew and returns it while it still waits for an answer. If it has been
  // answered meanwhile, the sheet closes and the result is undefined; if no order comes back, the
  // sheet stays as it is.
  async function isStillWaiting() {
    const order = await detail.run()
    if (!order || awaitsAnswer(order)) return order
    cancelling.isOpen = false
  }

  return {
    detail,
    cancelling,
    confirmBooking: () => once(confirmBooking, isStillWaiting),
    confirmCancel: () => once(confirmCancel, isStillWaiting),
  }
}
