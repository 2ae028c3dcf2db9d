import type { Id } from '@/api/types'
import { storage } from '@/shell'
import { useAppStore } from '@/store'

/** Something was sent or paid, and the app never heard whether money moved. */
export interface Doubt<Before = unknown> {
  at: number
  /** The order whose payment was begun; none when the order itself got no answer. */
  orderId?: Id
  /** What the member held before. */
  before?: Before
}

const key = 'open_charges'
/** By then the member's lists have long told the truth, and another tap is another wish. */
const lifetime = 60 * 60_000

const ownName = (wish: string) => `${useAppStore().userInfo.id} ${wish}`

function fresh() {
  const all = Object.entries(storage.get<Record<string, Doubt>>(key) ?? {})
  return Object.fromEntries(all.filter(([, { at }]) => Date.now() - at < lifetime))
}

/** By wish. They are stored, since whoever saw a failure leaves the page, or the app, and tries anew. */
export const doubts = {
  about: <Before>(wish: string) => fresh()[ownName(wish)] as Doubt<Before> | undefined,
  raise: (wish: string, doubt: Omit<Doubt, 'at'>) =>
    storage.set(key, { ...fresh(), [ownName(wish)]: { ...doubt, at: Date.now() } }),
  clear: (wish: string) => storage.set(key, { ...fresh(), [ownName(wish)]: undefined }),
}
