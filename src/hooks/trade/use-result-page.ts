import { reactive } from 'vue'
import { replace, withLoading } from '@/shell'

/**
 * The page that tells what became of an order, in the place of the one that sold it. It opens once, though a payment
 * may lead back on two ways. As soon as it has an address the server has the order, and no other may be sent:
 *
 *     const result = useResultPage()
 *     const { requestWechatPayment } = useAppPayment({ onReturn: result.open })
 *     const buy = () => once(async () => {
 *       if (result.address) return result.open()
 *       const order = await courseCardApi.createOrder(…)
 *       result.address = `/pages/buyCard/result/index?orderid=${order.id}`
 *       await requestWechatPayment(order.trade_info?.app_order_data)
 *     })
 */
export function useResultPage() {
  let opening: Promise<void> | undefined
  const result = reactive({
    address: '',
    /** It couldn't be opened, such as without a network: the page's button now leads there. */
    isBarred: false,
    open: () =>
      (opening ??= withLoading('加载中', () => replace(result.address)).catch((error) => {
        opening = undefined
        result.isBarred = true
        throw error
      })),
  })
  return result
}
