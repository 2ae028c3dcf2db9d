/*
 * Takes a VIP purchase from the tap to the result page. `buy` checks that it may order and sends
 * the order through `charge`; the answer goes to `pay`, which picks Apple, WeChat or no payment at
 * all. The offer supplies bundle, price and coupon, so all that is ordered comes from what the
 * page shows.
 */
import { reactive, ref } from 'vue'
import { memberApi, type VipOrderRequest } from '@/api/MemberApi'
import { channels, type CreatedOrder } from '@/api/records/orders'
import { needLogin } from '@/hooks/account/need-login'
import { orderOrigin } from '@/hooks/trade/order-origin'
import { useAppPayment } from '@/hooks/trade/use-app-payment'
import { useCharge } from '@/hooks/trade/use-charge'
import { useIapPayment } from '@/hooks/trade/use-iap-payment'
import { useResultPage } from '@/hooks/trade/use-result-page'
import { onReshow, phone, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import type { VipOffer } from './use-vip-offer'

/** Buys the year: from Apple on an iPhone, else with WeChat Pay. */
export function useVipPurchase(offer: VipOffer) {
  const page = usePage()
  const store = useAppStore()
  const hasAgreed = ref(false)

  const result = useResultPage()
  const charge = useCharge({
    wish: () => 'vip',
    kind: 'vip',
    where: { title: '会员套餐', address: '/pages/users/vip/index' },
  })
  const { requestWechatPayment, hasReturned } = useAppPayment({ charge })
  const { iap, compareAppleProduct, appleiapRestore } = useIapPayment({
    charge,
    onRestored: () => Promise.all([offer.detail.run(), offer.coupons.load()]),
  })
  onReshow(() => store.isLogin && iap.ready && appleiapRestore())

  /** `isFree`: a coupon leaves nothing to pay. The studio needn't say that such an order is settled. */
  async function pay({ id, success, trade_info }: CreatedOrder, isFree: boolean) {
    // Whoever left while the order was being made is neither asked to pay nor taken to a result.
    if (!page.alive) return
    const openResult = () => result.openAt(`/pages/users/vip/result?order_id=${id}`)
    const canBePaid = trade_info?.app_order_data || trade_info?.out_trade_no
    // Nothing to pay with is fine only for a free order or one reported as a success; otherwise
    // the payment below is still tried.
    if (!canBePaid && (isFree || success)) return openResult()
    if (phone.os === 'ios' && trade_info) {
      const product = { ...trade_info, product_id: offer.bundle.value?.ios_product_id }
      if (!(await compareAppleProduct(product, id))) return
      toast('充值成功')
      return openResult()
    }
    await requestWechatPayment(trade_info?.app_order_data, id)
    // A payment that never began leads to no result, so the member can tap again.
    if (await hasReturned()) await openResult()
  }

  async function buy() {
    const bundle = offer.bundle.value
    // Comes before all other checks: with a result at hand, a tap opens it and does not order a
    // second time.
    if (result.address) return result.open()
    if (!needLogin()) return
    if (!hasAgreed.value) return toast('请阅读并勾选Lumora瑜伽会员服务协议')
    // No price means, for example, that the quote for a coupon is still under way.
    if (!bundle || !offer.price) return
    const body: VipOrderRequest = {
      ...orderOrigin(),
      id: bundle.id,
      // The list price, whatever is paid: the server works that out.
      total: bundle.price,
      actual_total: bundle.price,
      payment: { channel: phone.os === 'ios' ? channels.apple : channels.wechat },
      privileges: offer.privileges,
    }
    // The price is text, and a price of "0" passes the check above because it isn't empty.
    const isFree = Number(offer.price) === 0
    await charge.send({
      order: () => memberApi.getVipcreate(body),
      takesAtOnce: isFree,
      onAnswer: (order) => pay(order, isFree),
    })
  }

  return reactive({ hasAgreed, charge, result, buy })
}
