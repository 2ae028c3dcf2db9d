import { reactive } from 'vue'
import { recordOf } from '@/api/answers'
import type { Id } from '@/api/types'
import { isRefusal, type ApiError, type AuthError } from '@/client/errors'
import { dialog, onBackPress, toast, usePage, withLoading } from '@/shell'
import { quietly } from '@/ums'
import { noteFailure } from '../asking/failures'
import { useBusy } from '../asking/use-busy'
import { applePurchases } from './apple-purchases'
import { doubts, ownWish, type Doubt, type OrderKind } from './doubts'

/**
 * What an earlier try has brought about: false or undefined when nothing is found of it, null when it is closed (turned
 * down, or its money given back), so that another order may go out at once.
 */
type Lookup<Found> = Promise<Found | false | undefined | null>

export interface ChargeOptions<Found, Before> {
  /** Names what the member wants, the same on every visit: "booking 7". */
  wish: () => string
  /** For orders that another page shows as done or paid: it ends the doubt by `doubts.settle`. */
  kind?: OrderKind
  /** The list in which the member can check, by its title. */
  where: string
  /** Looks in the member's own list for what an earlier try has brought about. */
  find?: (before: Before) => Lookup<Found>
  /** The ids or the balance before the order, by which `find` tells a new entry from an old one. Plain JSON. */
  before?: () => Before | Promise<Before>
  /**
   * Asks whether an order whose payment reported failure was paid after all; '' stands for one without a number.
   * Without it `find` is asked.
   */
  findPaid?: (orderId: Id) => Lookup<Found>
  /** An earlier try went through: opens its result. */
  onFound?: (found: Found) => unknown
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

/** For `find` and `findPaid`: an empty answer doesn't say that an order is unpaid, so it counts as a failure. */
export function certain<Answer>(answer: Answer) {
  if (!recordOf(answer)) throw new Error('The server says nothing of this order')
  return answer
}

/**
 * One wish, one charge, though the server takes every order that it is sent. After a lost answer, a 5xx or a payment
 * that reported failure, the next order goes out only once the last is known to have taken nothing: by a look at
 * what the member holds, some minutes later, or on the member's word. While an order is under way nobody can go
 * back, since whoever left would never hear what became of it.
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
  const { kind, where, find, findPaid, onFound, waiting = '加载中...' } = options
  const page = usePage()
  const [busy, once] = useBusy()
  const unknownOutcome = `提交结果未知，请先到“${where}”确认`
  /** Of the order that is under way. */
  let wish = ''
  let before: Before | undefined
  /** What an earlier try has left open. It is put back when this order takes nothing. */
  let earlier: Doubt<Before> | undefined

  let isUnderWay = false
  onBackPress(() => isUnderWay)

  /** Rejects when nobody can tell. */
  async function lookUp(doubt: Doubt<Before>): Lookup<Found> {
    if (!doubt.isBegun) return lookInLists(doubt)
    const trouble: unknown = await applePurchases.confirmAll().catch((error) => error)
    const found = await lookInLists(doubt)
    // The studio may know of a purchase that it never confirms.
    if (!found && trouble) throw trouble
    return found
  }

  async function lookInLists({ isBegun, orderId = '', before, isPaid }: Doubt<Before>): Lookup<Found> {
    if (isBegun && findPaid) return quietly(() => findPaid(orderId))
    if (!find || (before === undefined && options.before)) throw new Error('There is no list to look in')
    const found = await quietly(() => find(before as Before))
    // What was paid stands in the member's list by now: who taps again wants another.
    return found && isPaid ? null : found
  }

  async function lookUpAll(doubt: Doubt<Before>): Lookup<Found> {
    const found = await lookUp(doubt)
    if (found || !doubt.earlier) return found
    const foundEarlier = await lookUpAll(doubt.earlier)
    // That the earlier order is closed says nothing of this one.
    return foundEarlier === null ? found : foundEarlier
  }

  /** What an earlier try has brought about, or whether another may go out. */
  async function settle(doubt: Doubt<Before>): Promise<{ found?: Found; mayOrder?: boolean }> {
    try {
      const found = await withLoading('正在确认上次提交', () => lookUpAll(doubt))
      if (found) return { found }
      if (found !== null && doubts.isUnsettled(doubt)) {
        // The member hears now that the list doesn't show it. Once it does, a tap leads there.
        doubts.put(wish, Object.assign(doubt, { isPaid: false }))
        return { mayOrder: await askMember() }
      }
      earlier = undefined
      return { mayOrder: true }
    } catch (error) {
      if (doubt.isCancelled) return { mayOrder: true }
      if (!(error as ApiError).isNetworkError) return { mayOrder: await askMember() }
      toast(unknownOutcome)
      return {}
    }
  }

  async function lead(found: Found) {
    if (!page.alive) return
    toast('上次提交已成功，未重复扣款')
    await onFound?.(found)
    doubts.put(wish)
  }

  const askMember = () =>
    dialog({
      title: '上次提交的结果未知',
      content: `可能已经成功，请先到“${where}”确认。再次提交可能重复扣款。`,
      confirm: '仍要提交',
    })

  async function noteWhatIsHeld() {
    if (!options.before) return undefined
    const isMinor = (error: ApiError) => !error.isNetworkError
    try {
      return await withLoading(waiting, async () => quietly(() => options.before?.(), isMinor))
    } catch (error) {
      if ((error as ApiError).isNetworkError) throw error
      noteFailure(error)
    }
  }

  interface Steps<Answer> {
    /** Sends the request. It may throw at an answer that says nothing: that outcome is unknown, too. */
    order: () => Promise<Answer>
    /** False for an order that takes nothing until WeChat or Apple is paid: losing its answer does no harm. */
    takesAtOnce?: boolean
    /** Pays, and leads on. The charge is busy until it has ended. */
    onAnswer?: (answer: Answer) => unknown
  }

  /** Orders, unless an earlier try stands in the way. Answers what comes next: to pay, or to open what was found. */
  async function place<Answer>({ order, takesAtOnce = true, onAnswer }: Steps<Answer>) {
    wish = ownWish(options.wish())
    earlier = doubts.about<Before>(wish)
    const { found, mayOrder } = earlier ? await settle(earlier) : { mayOrder: true }
    if (found) return () => lead(found)
    if (!mayOrder) return
    // Behind a mask from here on: what was tapped must not change before its order goes out.
    before = takesAtOnce || !findPaid ? await noteWhatIsHeld() : undefined
    if (!page.alive) return

    // Raised beforehand: the app may be closed while it waits.
    if (takesAtOnce) doubts.raise(wish, { before, earlier })
    const isUnknown = (error: unknown) => takesAtOnce && !tookNothing(error)
    try {
      const answer = await withLoading(waiting, () => quietly(order, isUnknown))
      if (takesAtOnce) doubts.put(wish)
      return () => onAnswer?.(answer)
    } catch (error) {
      if (isUnknown(error)) {
        doubts.raise(wish, { before, earlier })
        return void toast(unknownOutcome)
      }
      doubts.put(wish, earlier)
      throw error
    }
  }

  /** Ignored while another runs. A refusal rejects; an unknown outcome is told here, and `onAnswer` doesn't run. */
  const send = <Answer>(steps: Steps<Answer>) =>
    once(async () => {
      isUnderWay = true
      const goOn = await place(steps).finally(() => (isUnderWay = false))
      await goOn?.()
    })

  const witness: PaymentWitness = {
    paymentBegins: (orderId) => doubts.raise(wish, { kind, isBegun: true, orderId, before, earlier }),
    paymentEnds(outcome) {
      const isCancelled = outcome === 'cancelled'
      const isPaid = outcome === 'paid'
      const doubt = doubts.about<Before>(wish)
      // `find` would take what was paid now for the earlier try, so that one is given up.
      const stillOpen = isPaid && !findPaid ? undefined : doubt?.earlier
      // Even a cancelled payment may have gone through: the next tap looks, where it can and no earlier try is open.
      if (outcome === 'confirmed') doubts.put(wish)
      else if (isCancelled && (earlier || !(find || findPaid))) doubts.put(wish, earlier)
      else doubts.raise(wish, { ...doubt, isCancelled, isPaid, earlier: stillOpen })
      if (outcome === 'unconfirmed') toast(unknownOutcome)
    },
  }
  return reactive({ busy, send, ...witness })
}
