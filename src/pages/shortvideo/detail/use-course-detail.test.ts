/*
 * Opens a course on an iPhone through a link whose offer is over, and checks the footer and the
 * silence about it.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { phone } from '@/shell'
import { notices } from '@/shell/notices'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { useStudio } from '../../../../tests/studio'
import { useCourseDetail } from './use-course-detail'

test('an offer that has ended is shown as ended on an iPhone, too', async () => {
  useStudio()
  phone.os = 'ios'
  onTestFinished(() => void (phone.os = 'android'))
  await enterAs('fresh')
  const detail = await inPage(useCourseDetail, 'pages/shortvideo/detail/index?id=103&discount_single_id=2')
  await vi.waitUntil(() => detail.footer)
  expect(detail.footer).toEqual({ buttons: 'offerEnded', showsVipBar: false, offer: 'ended' })
  // The toast is for a running offer that the iPhone passes over; an ended one gives 'offerEnded'
  // and sets off nothing.
  expect(notices.toast).toBeNull()
})
