import { reactive } from 'vue'
import { recordOf } from '@/api/answers'
import type { Id } from '@/api/types'
import { isRefusal, type ApiError } from '@/client/errors'
import { dialog, toast, usePage, withLoading } from '@/shell'
import { noteFailure } from '../asking/failures'
import { useBusy } from '../asking/use-busy'
import { applePurchases } from './apple-purchases'
import { doubts, type Doubt } from './doubts'

type Lookup<Found> = Promise<Found | false | undefined>

export interface ChargeOptions<Found, Before> {
  /** Names what the member wants, the same on every visit: "booking 7". */
  wish: () => string
  /** The list in which the member can check, by its title. */
  where: string
  /** Looks in the member's own list for what an earlier try has brought about. */
  find?: (before: Before) => Lookup<Found>
  /** For `find`, where an old entry looks like a new one: the ids or the balance before the order. Plain JSON. */
  before?: () => Before | Promise<Before>
  /** Asks whether an order whose payment reported failure was paid after all. Without it `find` is asked. */
  findPaid?: (orderId: Id) => Lookup<Found>
  /** An earlier try went through: opens its result. */
  onFound?: (found: Found) => unknown
}

/** What the ways to pay tell a charge. */
export interface PaymentWitness {
  paymentBegins(orderId?: Id): void
  /** `unknown`: it reported failure, which the money may not know. */
  paymentEnds(outcome: 'paid' | 'cancelled' | 'unknown'): void
}

/** Of a payment that rejected. */
export const paymentOutcome = (error: unknown) =>
  ['cancel', 'not-installed'].includes(String((error as { code?: unknown }).code)) ? 'cancelled' : 'unknown'

/** For a look at an order: an empty answer doesn't say that it is unpaid. */
export function certain<Answer>(answer: Answer) {
  if (!recordOf(answer)) throw new Error('The server says nothing of this order')
  return answer
}

/**
 * One wish, one charge, though the server takes every order that it is sent. After a lost answer, a 5xx or a payment
 * that reported failure, the next order goes out only once the last is known to have taken nothing, or, where that
 * can't be looked up, on the member's word.
 *
 *     const charge = useCharge({ wish: () => `course ${id}`, where: '我的课程', find: isOwned, onFound: openCourse })
 *     const { requestWechatPayment } = useAppPayment({ charge })
 *     const buy = () => charge.send({
 *       order: () => courseApi.create(body),
 *       takesAtOnce: usesWelfareCard,
 *       onAnswer: (order) => requestWechatPayment(order.trade_info?.app_order_data, order.id),
 *     })
 */
export function useCharge<Found = never, Before = undefined>(options: ChargeOptions<Found, Before>) {
  const { where, find, findPaid, onFound } = options
  const page = usePage()
  const [busy, once] = useBusy()
  const unknownOutcome = `提交结果未知，请先到“${where}”确认`
  /** Of the order that is under way. */
  let wish = ''
  let before: Before | undefined

  /** Rejects when nobody can tell. */
  async function lookUp({ orderId, before }: Doubt<Before>): Lookup<Found> {
    if (orderId !== undefined) await applePurchases.confirmAll()
    if (orderId !== undefined && findPaid) return findPaid(orderId)
    if (find && (before !== undefined || !options.before)) return find(before as Before)
    throw new Error('There is no list to look in')
  }

  async function mayOrderDespite(doubt: Doubt<Before>): Promise<boolean> {
    let found: Awaited<Lookup<Found>>
    try {
      found = await withLoading('正在确认上次提交', () => lookUp(doubt))
    } catch (error) {
      if (!(error as ApiError).isNetworkError) return askMember()
      toast(unknownOutcome)
      return false
    }
    if (!found) return true
    if (!page.alive) return false
    toast('上次提交已成功，未重复扣款')
    await onFound?.(found)
    doubts.clear(wish)
    return false
  }

  const askMember = () =>
    dialog({
      title: '上次提交的结果未知',
      content: `可能已经成功，请先到“${where}”确认。再次提交可能重复扣款。`,
      confirm: '仍要提交',
    })

  async function noteWhatIsHeld() {
    if (!options.before) return undefined
    try {
      // Behind a mask: what was tapped must not change before its order goes out.
      return await withLoading('加载中', async () => options.before?.())
    } catch (error) {
      if ((error as ApiError).isNetworkError) throw error
      noteFailure(error)
    }
  }

  /** Ignored while another runs. A refusal rejects; an unknown outcome is told here, and `onAnswer` doesn't run. */
  const send = <Answer>(steps: {
    /** Sends the request. It may throw at an answer that says nothing: that outcome is unknown, too. */
    order: () => Promise<Answer>
    /** False for an order that takes nothing until WeChat or Apple is paid: losing its answer does no harm. */
    takesAtOnce?: boolean
    /** Pays, and leads on. The charge is busy until it has ended. */
    onAnswer?: (answer: Answer) => unknown
  }) =>
    once(async () => {
      const { order, takesAtOnce = true, onAnswer } = steps
      wish = options.wish()
      const doubt = doubts.about<Before>(wish)
      if (doubt && !(await mayOrderDespite(doubt))) return
      before = takesAtOnce || !findPaid ? await noteWhatIsHeld() : undefined
      if (!page.alive) return

      // Raised beforehand: the app may be closed while it waits.
      if (takesAtOnce) doubts.raise(wish, { before })
      let answer: Answer
      try {
        answer = await order()
      } catch (error) {
        // Only a refusal says that nothing was taken.
        if (takesAtOnce && !isRefusal(error)) return toast(unknownOutcome)
        doubts.clear(wish)
        throw error
      }
      doubts.clear(wish)
      await onAnswer?.(answer)
    })

  const witness: PaymentWitness = {
    paymentBegins: (orderId = '') => doubts.raise(wish, { orderId, before }),
    paymentEnds(outcome) {
      // Where a look costs the member nothing, even a cancelled payment is looked at.
      if (outcome === 'paid' || (outcome === 'cancelled' && !find && !findPaid)) doubts.clear(wish)
    },
  }
  return reactive({ busy, send, ...witness })
}
