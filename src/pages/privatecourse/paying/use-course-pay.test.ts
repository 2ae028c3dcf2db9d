/*
 * Opens the pay page for a class with its WeChat payment set to reject, and expects the order to
 * end on the result page all the same.
 */
import { test, vi } from 'vitest'
import { payment } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { arrival } from '../../../../tests/paying'
import { useStudio } from '../../../../tests/studio'
import { useCoursePay } from './use-course-pay'

test('a refused payment leads to the result at once', async () => {
  const studio = useStudio()
  await enterAs('vip')
  vi.spyOn(payment, 'wechat').mockRejectedValue(new ServiceError('unavailable', ''))
  const { checkout, order } = await inPage(
    useCoursePay,
    `pages/privatecourse/coursepay?course_id=1&coach_id=1&hall_id=4&courseDate=${studio.day(6)} 10:00`,
  )
  await vi.waitUntil(() => checkout.state)
  checkout.choose({ payType: 'wechat' })
  // While a price is being asked, submit just shows a toast and orders nothing, so the quote has
  // to be there first.
  await vi.waitUntil(() => checkout.quote.price && !checkout.isAsking)
  await order.payCourse()
  await arrival('pages/privatecourse/result')
})
