import type { Id } from '@/api/types'
import { storage } from '@/shell'
import { useAppStore } from '@/store'
import { sameId } from '@/utils/ids'

/** The studio may number each kind of order apart. */
export type OrderKind = 'booking' | 'card' | 'vip' | 'course' | 'activity'

/** Something was sent or paid, and nobody knows what became of it. */
export interface Doubt {
  at: number
  kind?: OrderKind
  /** Missing when the order itself got no answer. */
  orderId?: Id
}

const key = 'open_charges'
/** After that the member's lists are surely right. */
const lifetime = 60 * 60_000

/** Adds who is logged in now: when the answer comes, it may be somebody else. */
export const ownWish = (wish: string) => `${useAppStore().userInfo.id} ${wish}`

function fresh() {
  const all = Object.entries(storage.get<Record<string, Doubt>>(key) ?? {})
  return Object.fromEntries(all.filter(([, { at }]) => Date.now() - at < lifetime))
}

/** Each under its `ownWish`, and stored: a member who saw a failure may close the app before they try again. */
export const doubts = {
  about: (wish: string): Doubt | undefined => fresh()[wish],
  raise: (wish: string, order?: Omit<Doubt, 'at'>) => doubts.put(wish, { ...order, at: Date.now() }),
  /** Without a doubt, nothing is open any more. */
  put: (wish: string, doubt?: Doubt) => storage.set(key, { ...fresh(), [wish]: doubt }),
  /** For whatever tells the member what became of an order: the next is another wish. */
  settle(kind: OrderKind, orderId: Id) {
    for (const [wish, doubt] of Object.entries(fresh()))
      if (doubt.kind === kind && sameId(doubt.orderId, orderId)) doubts.put(wish)
  },
}
