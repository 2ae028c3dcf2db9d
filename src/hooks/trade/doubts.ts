import type { Id } from '@/api/types'
import { storage } from '@/shell'
import { useAppStore } from '@/store'
import { sameId } from '@/utils/ids'

/** The studio may number each kind of order apart. */
export type OrderKind = 'booking' | 'card' | 'vip' | 'activity'

/** Something was sent or paid, and the app never heard whether money moved. */
export interface Doubt<Before = unknown> {
  at: number
  /** The order's payment was begun. Without it, the order itself got no answer. */
  isBegun?: boolean
  /** Missing when the studio's answer gave it no number. */
  orderId?: Id
  kind?: OrderKind
  /** What the member held before. */
  before?: Before
  /** The member cancelled its payment: worth a look, but no question. */
  isCancelled?: boolean
  /** WeChat has the money, and the studio may not know yet. */
  isPaid?: boolean
  /** Still open when the member had another order sent all the same. */
  earlier?: Doubt<Before>
}

const key = 'open_charges'
/** By then the member's lists have long told the truth, and another tap is another wish. */
const lifetime = 60 * 60_000
/** A slow server, or WeChat's word to it, may still bring about what a look doesn't find yet. */
const settling = 10 * 60_000

const age = ({ at }: Doubt) => Date.now() - at

/** Names the wish of whoever is logged in now: an answer may come when somebody else is. */
export const ownWish = (wish: string) => `${useAppStore().userInfo.id} ${wish}`

function fresh() {
  const all = Object.entries(storage.get<Record<string, Doubt>>(key) ?? {})
  return Object.fromEntries(all.filter(([, doubt]) => age(doubt) < lifetime))
}

/** By `ownWish`. They are stored, since whoever saw a failure leaves the page, or the app, and tries anew. */
export const doubts = {
  about: <Before>(wish: string) => fresh()[wish] as Doubt<Before> | undefined,
  raise: (wish: string, doubt: Omit<Doubt, 'at'>) => doubts.put(wish, { ...doubt, at: Date.now() }),
  /** None: nothing is open any more. */
  put: (wish: string, doubt?: Doubt) => storage.set(key, { ...fresh(), [wish]: doubt }),
  /** For whatever shows an order as done or paid: the next is another wish. */
  settle(kind: OrderKind, orderId: Id) {
    const isSettled = (doubt: Doubt) => doubt.kind === kind && sameId(doubt.orderId, orderId)
    const open = Object.entries(fresh()).filter(([, doubt]) => !isSettled(doubt))
    storage.set(key, Object.fromEntries(open))
  },
  /** Whether a look that finds nothing proves nothing. */
  isUnsettled: (doubt: Doubt) => !doubt.isCancelled && age(doubt) < settling,
}
