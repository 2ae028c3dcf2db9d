import { videoMemberApi } from '@/api/VideoMemberApi'
import { appleIap, type AppleTransaction } from '@/platform/apple-iap'
import { storage } from '@/shell'
import { quietly } from '@/ums'

type Confirmation = Awaited<ReturnType<typeof videoMemberApi.completePurchase>>

/** For one that Apple still holds open. True when the server has confirmed it. */
export async function catchUp(transaction: AppleTransaction) {
  const { transactionState, payment } = transaction
  const username = payment.username || cache.cachedOrderNumber(transaction)
  if (transactionState === 'purchased' && username) {
    const answer = await confirm({ ...transaction, payment: { ...payment, username } })
    return answer.errcode === 0
  }
  if (['purchased', 'restored'].includes(transactionState)) await appleIap.finish(transaction)
  return false
}

export async function confirm(transaction: AppleTransaction): Promise<Confirmation> {
  const purchase = {
    out_trade_no: transaction.payment.username!,
    receipt_data: transaction.transactionReceipt,
    transaction_id: transaction.transactionIdentifier,
  }
  // "Try again later" would be bad advice to somebody who has paid.
  const answer = await quietly(() => videoMemberApi.completePurchase(purchase))
  if (answer.errcode === 0) {
    await appleIap.finish(transaction)
    cache.remove(transaction)
  }
  return answer
}

/** The purchases that the server hasn't confirmed. They outlive pages, runs and sessions of the app. */
export const cache = {
  key: 'lumora-appleiap-order',
  all: () => storage.get<AppleTransaction[]>(cache.key) ?? [],
  find: (one: AppleTransaction) =>
    cache
      .all()
      .findIndex(
        ({ transactionIdentifier, transactionDate }) =>
          transactionIdentifier === one.transactionIdentifier && transactionDate === one.transactionDate,
      ),
  cachedOrderNumber: (one: AppleTransaction) => cache.all()[cache.find(one)]?.payment.username,
  add(one: AppleTransaction) {
    if (cache.find(one) < 0) storage.set(cache.key, [...cache.all(), one])
  },
  remove(one: AppleTransaction) {
    const found = cache.find(one)
    storage.set(
      cache.key,
      cache.all().filter((_, index) => index !== found),
    )
  },
}
