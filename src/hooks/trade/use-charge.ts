import { reactive } from 'vue'
import type { Id } from '@/api/types'
import { isRefusal, type AuthError } from '@/client/errors'
import { dialog, onBackPress, push, toast, withLoading } from '@/shell'
import { networkType } from '@/shell/http'
import { quietly } from '@/ums'
import { useBusy } from '../asking/use-busy'
import { doubts, ownWish, type Doubt, type OrderKind } from './doubts'

interface ChargeOptions {
  /** Names what the member wants, the same on every visit: "booking 7". Too broad a name costs only a question. */
  wish: () => string
  /** The list in which the member can check. */
  where: { title: string; address: string }
  /** For an order whose next page hears from the studio whether it is paid: only `doubts.settle` ends the doubt. */
  kind?: OrderKind
  /** What the member reads while the order is under way. */
  waiting?: string
}

/** What the ways to pay tell a charge. */
export interface PaymentWitness {
  paymentBegins(orderId?: Id): void
  /**
   * `paid`: WeChat says so, and the studio will hear of it. `confirmed`: the studio says so itself. `unknown`: a
   * failure was reported, but the money may have moved. `unconfirmed`: Apple has the money, but the studio hasn't
   * confirmed it; the member is told so.
   */
  paymentEnds(outcome: 'paid' | 'confirmed' | 'cancelled' | 'unknown' | 'unconfirmed'): void
}

const codeOf = (error: unknown) => String((error as { code?: unknown }).code)

/** The member hasn't even left for the payment app. */
export const neverBegan = (error: unknown) => ['not-installed', 'unavailable'].includes(codeOf(error))

/** What a rejected payment came to. One that never began counts as cancelled: it took nothing. */
export const paymentOutcome = (error: unknown) =>
  neverBegan(error) || codeOf(error) === 'cancel' ? 'cancelled' : 'unknown'

/** The studio has refused the order, or never got it, since the session had run out and couldn't be renewed. */
const tookNothing = (error: unknown) =>
  isRefusal(error) || Boolean((error as Partial<AuthError>).isTokenExpired)

interface Steps<Answer> {
  /** Sends the request. It may throw at an answer that says nothing: that outcome is unknown, too. */
  order: () => Promise<Answer>
  /** False for an order that takes nothing until WeChat or Apple is paid: losing its answer does no harm. */
  takesAtOnce?: boolean
  /** Pays, and leads on. The charge is busy until it has ended. */
  onAnswer?: (answer: Answer) => unknown
}

/**
 * The server takes every order that it is sent, and a lost answer means "unknown", not "failed". So, when nobody
 * knows what became of an order, the next tap for the same thing asks the member first, for an hour.
 *
 *     const charge = useCharge({ wish: () => `coupon ${id}`, where: { title: '我的优惠券', address: '/pages/…' } })
 *     const { requestWechatPayment } = useAppPayment({ charge })
 *     const buy = () => charge.send({
 *       order: () => couponApi.create(body),
 *       takesAtOnce: total === 0,
 *       onAnswer: (order) => requestWechatPayment(order.trade_info?.app_order_data, order.id),
 *     })
 */
export function useCharge({ wish, where, kind, waiting = '加载中...' }: ChargeOptions) {
  const [busy, once] = useBusy()
  const unknownOutcome = `提交结果未知，请先到“${where.title}”确认`
  /** Of the order that is under way. */
  let name = ''
  /** What an earlier try has left open. It is put back when this order takes nothing. */
  let earlier: Doubt | undefined

  // Whoever left while it is sent would never hear what became of it.
  let isSending = false
  onBackPress(() => isSending)

  async function mayRepeat() {
    const wantsToCheck = await dialog({
      title: '上次提交的结果未知',
      content: `可能已经成功，请先到“${where.title}”确认。再次提交可能重复扣款。`,
      cancel: '仍要提交',
      confirm: '去确认',
    })
    if (wantsToCheck) await push(where.address)
    return wantsToCheck === false
  }

  async function place<Answer>({ order, takesAtOnce = true, onAnswer }: Steps<Answer>) {
    name = ownWish(wish())
    earlier = doubts.about(name)
    if (earlier && !(await mayRepeat())) return

    // Without a network nothing leaves the phone, unless it is back while the order waits for a new token.
    const isCutOff = () => networkType() === 'none'
    const wasCutOff = isCutOff()
    const isUnknown = (error: unknown) => takesAtOnce && !(wasCutOff && isCutOff()) && !tookNothing(error)
    let answer: Answer
    isSending = true
    try {
      // Raised beforehand: the app may be closed while it waits.
      if (takesAtOnce) doubts.raise(name)
      answer = await withLoading(waiting, () => quietly(order, isUnknown))
      if (takesAtOnce) doubts.put(name)
    } catch (error) {
      if (isUnknown(error)) return void toast(unknownOutcome)
      doubts.put(name, earlier)
      throw error
    } finally {
      isSending = false
    }
    await onAnswer?.(answer)
  }

  const witness: PaymentWitness = {
    paymentBegins: (orderId) => doubts.raise(name, { kind, orderId }),
    paymentEnds(outcome) {
      if (outcome === 'cancelled') doubts.put(name, earlier)
      if (outcome === 'confirmed' || (outcome === 'paid' && !kind)) doubts.put(name)
      if (outcome === 'unconfirmed') toast(unknownOutcome)
    },
  }
  return reactive({
    busy,
    /** Ignored while another runs. A refusal rejects; an unknown outcome is told here, and `onAnswer` doesn't run. */
    send: <Answer>(steps: Steps<Answer>) => once(() => place(steps)),
    ...witness,
  })
}
