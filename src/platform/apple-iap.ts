import { showLayer } from './layers/layer'
import { priceAtDesk } from './payment'
import { service, ServiceError } from './service'

export interface AppleTransaction {
  transactionIdentifier: string
  transactionDate: string
  /** What the server checks with Apple. */
  transactionReceipt: string
  transactionState: 'purchased' | 'restored' | (string & {})
  /** `username` is the trade number of the order. Apple doesn't always hand it back. */
  payment: { username?: string }
}

export interface AppleIap {
  ready: boolean
  init(): Promise<void>
  /** Rejects when Apple doesn't know one of the products. */
  checkProducts(ids: string[]): Promise<void>
  /** Rejects when the member cancels or the payment fails. The payment stays unfinished until `finish`. */
  pay(order: { productId: string; username: string; manualFinish: true }): Promise<AppleTransaction>
  /** Paid, but never finished, perhaps in an earlier run of the app. */
  unfinished(username: ''): Promise<AppleTransaction[]>
  finish(transaction: AppleTransaction): Promise<void>
}

/** What Apple would remember: kept apart from the app's own storage, which may be cleared. */
const memory = 'lumora-apple-payments'
const recall = () => JSON.parse(localStorage.getItem(memory) ?? '[]') as AppleTransaction[]
const remember = (open: AppleTransaction[]) => localStorage.setItem(memory, JSON.stringify(open))

/** A sheet asks in the place of the App Store. */
export const appleIap = service<AppleIap>({
  ready: false,
  async init() {
    appleIap.ready = true
  },
  async checkProducts(ids) {
    if (!ids.length || ids.some((id) => !id)) throw new ServiceError('unknown-product', '该商品未录入')
  },
  async pay({ productId, username }) {
    const amount = await priceAtDesk({ product: productId })
    const paid = await showLayer<boolean>(() => import('./stand-ins/PaymentSheet.vue'), {
      product: productId,
      amount,
    })
    if (!paid) throw new ServiceError('cancel', '支付已取消')
    const transaction: AppleTransaction = {
      transactionIdentifier: `${Date.now()}`,
      transactionDate: new Date().toISOString(),
      transactionReceipt: `demo:${productId}`,
      transactionState: 'purchased',
      payment: { username },
    }
    remember([...recall(), transaction])
    return transaction
  },
  unfinished: async () => recall(),
  async finish({ transactionIdentifier }) {
    remember(recall().filter((open) => open.transactionIdentifier !== transactionIdentifier))
  },
})
