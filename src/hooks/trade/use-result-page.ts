import { reactive } from 'vue'
import { push, replace, withLoading } from '@/shell'

/**
 * The page that tells what became of an order, in the place of the one that sold it. It opens once, though a payment
 * may lead back on two ways. As soon as it has an address the server has the order, and no other may be sent:
 *
 *     const result = useResultPage()
 *     const { requestWechatPayment } = useAppPayment({ charge, onReturn: result.open })
 *     const buy = () => result.address ? result.open() : charge.send({ order, onAnswer })
 *     async function onAnswer({ id, trade_info }) {
 *       result.address = `/pages/buyCard/result/index?orderid=${id}`
 *       await requestWechatPayment(trade_info?.app_order_data, id)
 *     }
 */
export function useResultPage() {
  let opening: Promise<void> | undefined

  const openBy = (go: typeof replace) =>
    (opening ??= withLoading('加载中', () => go(result.address)).catch((error) => {
      opening = undefined
      result.isBarred = true
      throw error
    }))

  const result = reactive({
    address: '',
    /** It couldn't be opened, such as without a network: the page's button now leads there. */
    isBarred: false,
    open: (): Promise<void> => openBy(replace),
    openAt(address: string): Promise<void> {
      result.address = address
      return result.open()
    },
    /** For a selling page that the member may come back to. */
    async openAbove(): Promise<void> {
      await openBy(push)
      opening = undefined
      result.isBarred = false
    },
  })
  return result
}
