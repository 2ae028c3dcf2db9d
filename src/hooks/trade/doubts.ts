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
  /** The member cancelled its payment: the next tap looks for it, but asks them nothing. */
  isCancelled?: boolean
  /** WeChat has the money, and the studio may not know yet. */
  isPaid?: boolean
  /** Still open when the member had another order sent all the same. */
  earlier?: Doubt<Before>
}

const key = 'open_charges'
/** After that the member's lists are surely right, and another tap means another purchase. */
const lifetime = 60 * 60_000
/** For so long an order that isn't in the lists may still appear: the server is slow, or hears late from WeChat. */
const settling = 10 * 60_000

const age = ({ at }: Doubt) => Date.now() - at

/** Adds who is logged in now: when the answer comes, it may be somebody else. */
export const ownWish = (wish: string) => `${useAppStore().userInfo.id} ${wish}`

function fresh() {
  const all = Object.entries(storage.get<Record<string, Doubt>>(key) ?? {})
  return Object.fromEntries(all.filter(([, doubt]) => age(doubt) < lifetime))
}

/** Each under its `ownWish`, and stored: a member who saw a failure may close the app before they try again. */
export const doubts = {
  about: <Before>(wish: string) => fresh()[wish] as Doubt<Before> | undefined,
  raise: (wish: string, doubt: Omit<Doubt, 'at'>) => doubts.put(wish, { ...doubt, at: Date.now() }),
  /** Without a doubt, nothing is open any more. */
  put: (wish: string, doubt?: Doubt) => storage.set(key, { ...fresh(), [wish]: doubt }),
  /** For whatever shows an order as done or paid: the next is another wish. */
  settle(kind: OrderKind, orderId: Id) {
    // Each row of a list says so, and there is seldom a doubt: only then is anything written.
    for (const [wish, doubt] of Object.entries(fresh()))
      if (doubt.kind === kind && sameId(doubt.orderId, orderId)) doubts.put(wish)
  },
  /** The order may still appear, though a look hasn't found it. */
  isUnsettled: (doubt: Doubt) => !doubt.isCancelled && age(doubt) < settling,
}
