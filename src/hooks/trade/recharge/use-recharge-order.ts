/*
 * Turns a chosen recharge into one guarded order and its payment. `buy` gives `charge.send` a
 * request and a follow-up: `create` sends the order, and `pay` decides from the answer whether
 * money has still to move. Both payment hooks get the same `charge`, so that one record of doubts
 * covers the order and its payment.
 */
import { channels } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { videoMemberApi, type RechargeOrder, type RechargeSpec } from '@/api/VideoMemberApi'
import { appConfig } from '@/config/app'
import { onReshow, phone, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { knownId } from '@/utils/ids'
import { useAppPayment } from '../use-app-payment'
import { useCharge } from '../use-charge'
import { useIapPayment } from '../use-iap-payment'

interface Purchase {
  spec: RechargeSpec
  couponId?: Id
  /** A coupon leaves nothing to pay: the order itself takes it. */
  isFree: boolean
}

/** Orders a recharge, and pays it in the App Store on an iPhone and with WeChat elsewhere. */
export function useRechargeOrder(onCredited: () => void) {
  const page = usePage()
  const store = useAppStore()
  const isIos = phone.os === 'ios'

  function succeed() {
    toast('充值成功')
    onCredited()
  }

  const charge = useCharge({
    wish: () => 'video recharge',
    where: { title: '充值记录', address: '/pages/users/recharge/record/index' },
  })
  const { requestWechatPayment } = useAppPayment({ charge })
  const { iap, compareAppleProduct, appleiapRestore } = useIapPayment({ charge })

  onReshow(() => {
    // `onCredited` follows a restore that resolves, whatever the restore has found.
    if (isIos && iap.ready && store.isLogin) void appleiapRestore().then(onCredited)
  })

  async function pay({ order_id, out_trade_no, app_order_data }: RechargeOrder, { spec, isFree }: Purchase) {
    // A free order ends here once it has an id and no WeChat data. On an iPhone an `out_trade_no`
    // still sends it through Apple.
    if (isFree && order_id && !app_order_data && !(isIos && out_trade_no)) return succeed()
    if (!page.alive) return
    if (!isIos) return requestWechatPayment(app_order_data, order_id)
    const product = { out_trade_no, product_id: spec.apple_product_id ?? '' }
    if (await compareAppleProduct(product, order_id)) succeed()
  }

  const create = ({ spec, couponId }: Purchase) =>
    videoMemberApi.recharge({
      recharge_spec_id: spec.id,
      from: isIos ? 6 : 5,
      channel: isIos ? channels.apple : channels.wechat,
      extra: { app_id: appConfig.wxAppId },
      partner_id: knownId(page.query.partner_id),
      member_coupon_id: couponId,
    })

  const buy = (purchase: Purchase) =>
    charge.send({
      // A paid order takes nothing until its payment begins, so only a free one raises a doubt
      // when its answer is lost.
      order: () => create(purchase),
      takesAtOnce: purchase.isFree,
      onAnswer: (order) => pay(order, purchase),
    })

  return { buy, isBusy: () => charge.busy }
}
