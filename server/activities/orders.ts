/*
 * Keeps track of the fees paid for activities, from payment to refund. An order lives on its
 * registration, so there is no separate store: lists and lookups filter the registrations, and the
 * status is worked out from `paidAt` and `isCancelled`. Paying and cancelling each report a sale,
 * the second with a negative amount, so that the two cancel out.
 */
import type { ActivityOrder, ActivityPayParams } from '../../src/api/records/activities.ts'
import type { Member } from '../account/data/members.ts'
import { agenda } from '../agenda.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime, yuan } from '../formats.ts'
import { payments } from '../trade/payments.ts'
import { sales } from '../trade/sales.ts'
import { hour, stepOf, type Plan } from './plan.ts'
import type { Order, Registration } from './registration.ts'
import { registrations } from './registrations.ts'
import { feeTitle } from './steps/signing-up.ts'

/** Demo only: so long the organisers take to grant a refund. */
const refundGrantedAfter = 3000

type Ordered = Registration & { order: Order }

/**
 * 0 is unpaid, 1 paid, 2 cancelled before payment and 3 cancelled after it.
 */
function statusOf({ order, isCancelled }: Ordered) {
  if (isCancelled) return order.paidAt ? 3 : 2
  return order.paidAt ? 1 : 0
}

/** The fees of activities: one order for each registration. */
export function activityOrders({ get, post, use, now }: Studio) {
  const book = use(registrations)

  const tellSale = (member: Member, { activityId }: Registration, cents: number) =>
    use(sales).sold({ member, kind: 'activity', name: book.planOf(activityId).title, cents })

  // Call it only for a registration that has an order. The charge is in yuan, so 128000 cents
  // become 1280.
  function payParams(member: Member, registration: Registration): ActivityPayParams {
    const order = registration.order!
    const trade = use(payments).charge(order.cents / 100, () => {
      // `??=` keeps the first moment of payment should the callback run again.
      order.paidAt ??= now()
      if (!registration.isCancelled) tellSale(member, registration, order.cents)
    })
    const data = trade!.app_order_data!
    return {
      appId: data.appid,
      partnerId: data.partnerid,
      prepayId: data.prepayid,
      packageValue: data.package,
      nonceStr: data.noncestr,
      timeStamp: data.timestamp,
      sign: data.sign,
    }
  }

  // Without a fee, or once the member has arrived, the answer is no. Activity 1 begins on day 16
  // at 08:30 with 72 refund hours, so the last moment is day 13 at 08:30, that moment included.
  // Whether the fee has been paid is not asked here.
  function mayCancel(plan: Plan, { arrivedAt }: Registration) {
    const fee = stepOf(plan, 'payment')
    return fee !== undefined && !arrivedAt && now() <= plan.held[0] - fee.refundHours * hour
  }

  // The early return makes a second call harmless: the sale is taken back once at most, and only
  // if it was paid.
  function cancel(member: Member, registration: Registration) {
    if (registration.isCancelled) return
    registration.isCancelled = true
    if (registration.order?.paidAt) tellSale(member, registration, -registration.order.cents)
  }

  // `filter` has made a new array, so `reverse` leaves the book's own order alone.
  const ordersOf = (member: Member) =>
    book.all.filter((one): one is Ordered => one.member.id === member.id && one.order !== undefined).reverse()

  // Somebody else's order is refused just like one that doesn't exist.
  const find = (member: Member, id: unknown) =>
    ordersOf(member).find(({ order }) => order.id === Number(id)) ??
    refuse(400, 'ORDER_NOT_FOUND', '订单不存在')

  function describe(registration: Ordered): ActivityOrder {
    const { id, order, createdAt } = registration
    const plan = book.planOf(registration.activityId)
    return {
      id: order.id,
      activity_id: plan.id,
      activity_user_id: id,
      type: plan.type,
      activity_title: plan.title,
      image_url: plan.pictures[0],
      amount: yuan(order.cents),
      status: statusOf(registration),
      created_at: serverTime(createdAt),
      completed_at: order.paidAt ? serverTime(order.paidAt) : undefined,
      participation_start_time: serverTime(plan.held[0]),
      participation_end_time: serverTime(plan.held[1]),
      batch_attend_class_count: stepOf(plan, 'batch_attend_class')?.classes.length,
      expense_type: { title: feeTitle },
      refund_allowed: mayCancel(plan, registration),
      refunds: order.refunds,
    }
  }

  // The cursor is the last id of the page before, itself excluded. Without a status each order is
  // compared with its own and passes. A missing or zero size means 30.
  get('event/member/activity-payment/index', ({ member, query }) =>
    ordersOf(member)
      .map(describe)
      .filter(
        ({ id, status }) =>
          id < Number(query.cursor ?? Infinity) && status === Number(query.status ?? status),
      )
      .slice(0, Number(query.size) || 30),
  )

  get('event/member/activity-payment/detail', ({ member, query }) => describe(find(member, query.id)))

  post<{ payment_id: number; remark: string }>('event/member/activity-payment/refund', ({ member, body }) => {
    const registration = find(member, body.payment_id)
    const { status, refund_allowed } = describe(registration)
    if (status !== 1 || !refund_allowed) refuse(400, 'NOT_REFUNDABLE', '该订单不能申请退款')
    // The remark is checked before `push` runs, so a refused request adds no refund.
    registration.order.refunds.push({ remark: body.remark || refuse(400, 'NO_REMARK', '请输入退款理由') })
    // Until the delay is over the registration is not cancelled, and the order still shows as
    // paid.
    use(agenda).at(now() + refundGrantedAfter, () => cancel(member, registration))
  })

  return { payParams, mayCancel, cancel }
}
