import { vi } from 'vitest'
import { payment } from '@/platform/payment'
import { ServiceError } from '@/platform/service'
import { handOver, pages } from '@/shell'
import { notices } from '@/shell/notices'
import { memberRequest } from '@/ums'

/**
 * The member goes to WeChat and comes back: having paid, having changed their mind, or having paid while WeChat
 * reports a failure. Answers the yuan of each payment that was made.
 */
export function payingMember(outcome: 'pays' | 'cancels' | 'unconfirmed' = 'pays') {
  const paid: number[] = []
  vi.spyOn(payment, 'wechat').mockImplementation((order) =>
    handOver(async () => {
      if (outcome === 'cancels') throw new ServiceError('cancel', '支付已取消')
      const { amount } = await memberRequest.get<{ amount: number }>('demo/pay', { params: order })
      await memberRequest.post('demo/pay', order)
      paid.push(amount)
      if (outcome === 'unconfirmed') throw new ServiceError('fail', '支付失败')
    }),
  )
  return paid
}

/** Taps again when nobody knows what became of an order: the member is asked, and would rather not send another. */
export async function tapInDoubt(tap: () => unknown, { sendsAgain = false } = {}) {
  const again = tap()
  const question = await vi.waitUntil(() => notices.dialogs[0])
  question.answer(sendsAgain ? false : undefined)
  await again
}

/** The page on top, once it is that one. */
export const arrival = (route: string) =>
  vi.waitUntil(() => pages().at(-1)?.route === route && pages().at(-1), 3000)
