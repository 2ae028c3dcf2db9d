import type { TradeInfo } from '@/api/records/orders'
import type { Id } from '@/api/types'
import { appleIap } from '@/platform/apple-iap'
import { hideLoading, phone, showLoading, storage, toast } from '@/shell'
import { createLogger } from '@/utils/log'
import { noteFailure } from '../asking/failures'
import { cache, catchUp, confirm } from './apple-purchases'
import { paymentOutcome, type PaymentWitness } from './use-charge'

const log = createLogger('AppleIap')

/**
 * Sells digital goods on an iPhone. Apple takes the money, and only the server's confirmation ends the purchase:
 * until then it stays in the cache, and each check tries again. To be called while a page is set up.
 *
 *     const { compareAppleProduct } = useIapPayment({ charge })
 *     const product = { ...order.trade_info, product_id: bundle.ios_product_id }
 *     if (await compareAppleProduct(product, order.id)) await openResult(order.id)
 */
export function useIapPayment(
  options: {
    /** Looks for unconfirmed purchases at the start only when it knows of some. */
    isInitCheck?: boolean
    /** Cards for the studios are no digital goods. */
    isBuyCard?: boolean
    /** Keeps the order until the purchase is confirmed. */
    charge?: PaymentWitness
    /** A purchase of an earlier visit has been confirmed at last. */
    onRestored?: () => void
  } = {},
) {
  /** `ready`: this page has started the App Store. One that sells nothing through it never does. */
  const iap = { ready: false }
  let isPaying = false

  async function init() {
    await appleIap.init()
    iap.ready = appleIap.ready
  }

  async function startIap() {
    if (phone.os !== 'ios' || (options.isBuyCard && storage.get('course_mode') === '1')) return
    await init().catch((error) => log.error('The App Store does not answer:', error))
    if (iap.ready && (!options.isInitCheck || cache.all().length)) await appleiapRestore()
  }

  /** True once the server has confirmed the purchase. Never rejects. */
  async function compareAppleProduct({ product_id = '', out_trade_no }: TradeInfo, orderId?: Id) {
    isPaying = true
    try {
      if (out_trade_no) {
        return (await isForSale(product_id)) && (await payWithApple(product_id, out_trade_no, orderId))
      }
      // Without a trade number the money couldn't be matched to its order.
      toast('支付失败', { ms: 2000 })
      return false
    } finally {
      isPaying = false
      hideLoading()
    }
  }

  async function isForSale(productId: string) {
    try {
      await appleIap.checkProducts([productId])
      if (!iap.ready) {
        showLoading('加载中...')
        await init()
      }
      return true
    } catch {
      toast('该商品未录入')
      return false
    }
  }

  async function payWithApple(productId: string, username: string, orderId?: Id) {
    try {
      options.charge?.paymentBegins(orderId)
      showLoading('支付中...', { mask: true })
      const paid = await appleIap.pay({ productId, username, manualFinish: true })
      // Apple doesn't always hand the trade number back, and may answer with a purchase that was left open before.
      const order = paid.payment.username || cache.cachedOrderNumber(paid) || username
      const transaction = { ...paid, payment: { ...paid.payment, username: order } }
      cache.add(transaction)
      const answer = await confirm(transaction).catch(noteFailure)
      const isConfirmed = answer?.errcode === 0
      options.charge?.paymentEnds(isConfirmed ? 'confirmed' : 'unconfirmed')
      return isConfirmed
    } catch (error) {
      options.charge?.paymentEnds(paymentOutcome(error))
      log.info('The purchase was not completed:', error)
      return false
    }
  }

  /** Confirms earlier purchases that were paid and never confirmed. */
  async function appleiapRestore() {
    if (isPaying) return
    showLoading('检测支付环境...')
    try {
      if (!iap.ready) await init()
      for (const transaction of await appleIap.unfinished('')) {
        if (await catchUp(transaction)) options.onRestored?.()
      }
    } catch (error) {
      log.error('Unconfirmed purchases have to wait:', error)
    } finally {
      hideLoading()
    }
  }

  void startIap()
  return { iap, compareAppleProduct, appleiapRestore }
}
