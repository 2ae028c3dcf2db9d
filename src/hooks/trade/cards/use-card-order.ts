import { computed, reactive } from 'vue'
import type { CreatedOrder } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { toast, usePage } from '@/shell'
import { costsNothing, useAppPayment } from '../use-app-payment'
import { useCharge } from '../use-charge'
import { useResultPage } from '../use-result-page'
import { ownCards } from './card-orders'

interface Options {
  /** Names what is bought: "renewal 7". */
  wish: () => string
  waiting?: string
  /** `isSettled`: WeChat had no part in it. */
  resultAddress: (orderId: Id, isSettled?: boolean) => string
  /** It can't be bought again: once it is paid, the button leads to its result. */
  isUnique?: boolean
}

/**
 * Orders a course card or its next period, once, and has it paid. Back from WeChat the result opens above the page;
 * where nothing was to pay, in its place.
 */
export function useCardOrder({ wish, waiting, resultAddress, isUnique = false }: Options) {
  const page = usePage()
  const result = useResultPage()
  const charge = useCharge({ wish, waiting, kind: 'card', where: ownCards })
  const { requestWechatPayment, hasReturned } = useAppPayment({ charge })
  let isPaid = false

  async function openResultAbove() {
    await result.openAbove()
    if (!(isUnique && isPaid)) result.address = ''
  }

  async function payWithWechat({ id, trade_info }: CreatedOrder) {
    isPaid = await requestWechatPayment(trade_info?.app_order_data, id)
    if (!(await hasReturned())) return
    result.address = resultAddress(id)
    await openResultAbove()
  }

  async function celebrate(orderId: Id, ms = 0) {
    isPaid = true
    result.address = resultAddress(orderId, true)
    toast('购卡成功')
    await page.wait(ms)
    await result.open()
  }

  const place = (steps: {
    send: () => Promise<CreatedOrder>
    takesAtOnce: boolean
    onTaken?: () => void
    /** In the place of WeChat. */
    pay?: (order: CreatedOrder) => Promise<unknown>
  }) =>
    charge.send({
      takesAtOnce: steps.takesAtOnce,
      async order() {
        const order = await steps.send()
        if (order.id && (costsNothing(order) || order.trade_info)) return order
        toast('支付失败')
        throw new Error('The server answered with nothing that can be paid')
      },
      async onAnswer(order) {
        steps.onTaken?.()
        if (!page.alive) return
        if (costsNothing(order)) await celebrate(order.id, 1000)
        else await (steps.pay ?? payWithWechat)(order)
      },
    })

  return reactive({
    charge,
    place,
    celebrate,
    /** The server has the order; only its result has yet to be seen. */
    isSent: computed(() => Boolean(result.address)),
    openResult: openResultAbove,
  })
}
