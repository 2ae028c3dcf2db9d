import { reactive } from 'vue'
import { push, replace, usePage, withLoading } from '@/shell'

/**
 * The page that tells what became of an order, in the place of the one that sold it. It opens once, however
 * often it is asked to. As soon as it has an address the server has the order, and no other may be sent. A payment
 * that never began leads nowhere, and so gives it none:
 *
 *     const result = useResultPage()
 *     const { requestWechatPayment, hasReturned } = useAppPayment({ charge })
 *     const buy = () => result.address ? result.open() : charge.send({ order, onAnswer })
 *     async function onAnswer({ id, trade_info }) {
 *       await requestWechatPayment(trade_info?.app_order_data, id)
 *       if (await hasReturned()) await result.openAt(addressOf(id))
 *     }
 */
export function useResultPage() {
  const page = usePage()
  let opening: Promise<void> | undefined

  async function openBy(go: typeof replace) {
    // Whoever has left meanwhile stays where they are.
    if (!page.alive) return
    opening ??= withLoading('加载中', () => go(result.address)).catch((error) => {
      opening = undefined
      result.isBarred = true
      throw error
    })
    await opening
  }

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
