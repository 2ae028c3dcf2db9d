import { watch } from 'vue'
import type { Id } from '@/api/types'
import { usePoll } from '../asking/use-poll'
import { doubts, type OrderKind } from './doubts'

/** Asks what became of an order. Once the member reads it here, the next order is another wish. */
export function useOrderPoll<Answer>(
  kind: OrderKind,
  orderId: Id,
  ...how: Parameters<typeof usePoll<Answer>>
) {
  const poll = usePoll<Answer>(...how)
  watch(
    () => poll.settled,
    () => doubts.settle(kind, orderId),
    { flush: 'sync' },
  )
  return poll
}
