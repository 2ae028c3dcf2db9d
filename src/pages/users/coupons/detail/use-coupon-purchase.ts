/*
 * Orders a number of one coupon, pays by WeChat where the order isn't settled at once, and then
 * leaves the page. `buy` hands the order to the charge, which passes the answer to `pay`; only a
 * settled payment goes on to `leave`, so a payment that failed keeps the member here.
 */
import { channels } from '@/api/records/orders'
import { computed, reactive, ref } from 'vue'
import { recordOf } from '@/api/answers'
import { hallCourseApi, type CouponOffer } from '@/api/HallCourseApi'
import { isRefusal } from '@/client/errors'
import { appConfig } from '@/config/app'
import { tellFailure, tellRefusal } from '@/hooks/asking/failures'
import { useAppPayment } from '@/hooks/trade/use-app-payment'
import { newCoupons } from '@/hooks/trade/new-coupons'
import { useCharge } from '@/hooks/trade/use-charge'
import { back, backOrHome, toast, usePage } from '@/shell'
import { totalOf } from '../offers'

const paid = 10

/** Buys some of one coupon, and leads back past the shop to where they are needed. */
export function useCouponPurchase(offer: CouponOffer) {
  const page = usePage()
  const count = ref(1)
  const total = computed(() => totalOf(offer, count.value))

  async function leave() {
    // Told before the page is checked, so the wallet reloads even if this page has gone meanwhile.
    newCoupons.tell()
    if (page.alive && !(await back(2))) await backOrHome()
  }

  const charge = useCharge({
    // Names the offer but not the count, so changing the number doesn't make it another wish.
    wish: () => `coupon ${offer.id}`,
    where: { title: '我的优惠券', address: '/pages/users/coupons/list/index' },
    waiting: '加载中',
  })
  const { requestWechatPayment } = useAppPayment({ charge, tellFailure: () => toast('支付失败') })

  // Count and total are read when the order is sent, not when the page opens.
  const order = () =>
    hallCourseApi.orderPurchase(
      {
        coupon_id: offer.id,
        amount: count.value,
        payment_channel: channels.wechat,
        actual_total: total.value,
        actual_price: offer.price,
        from: 'app',
        extra: { app_id: appConfig.wxAppId },
      },
      offer.organization_id,
    )

  async function pay(answer: Awaited<ReturnType<typeof order>>) {
    if (!recordOf(answer) || !page.alive) return
    if (answer.status === paid) {
      toast('购买成功')
      // Leaves the toast a second before the page changes.
      await page.wait(1000)
    } else if (!(await requestWechatPayment(answer.app_order_data))) return
    await leave()
  }

  // A refusal is told in the server's own words where it has some; other failures take the general
  // text.
  const buy = () =>
    charge
      .send({ order, takesAtOnce: total.value === 0, onAnswer: pay })
      .catch((error: Error) =>
        isRefusal(error) ? tellRefusal(error, error.message || '支付失败') : tellFailure(error, '支付失败'),
      )

  return reactive({ count, total, charge, buy })
}
