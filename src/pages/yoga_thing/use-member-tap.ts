import { needLogin } from '@/hooks/account/need-login'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'

/** A count after its flag was turned over. */
export const countAfter = (wasSet: unknown, count?: number | null) =>
  Math.max(0, Number(count ?? 0) + (wasSet ? -1 : 1))

/**
 * A tap that needs a login. It is ignored while it runs, since a second praise would undo the first. After a lost
 * answer that may have happened already: `isAsShown` then asks, and brings the page up to date.
 */
export function useMemberTap(act: () => Promise<unknown>, isAsShown?: () => Promise<boolean>) {
  const [, once] = useBusy()
  return async () => {
    if (needLogin()) await once(act, isAsShown).catch(tellRefusal)
  }
}
