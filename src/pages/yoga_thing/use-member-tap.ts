import { needLogin } from '@/hooks/account/need-login'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'

/** A count after its flag was turned over. */
export const countAfter = (wasSet: unknown, count?: number | null) =>
  Math.max(0, Number(count ?? 0) + (wasSet ? -1 : 1))

/** A tap that needs a login. It is ignored while it runs, since a second praise would undo the first. */
export function useMemberTap(act: () => Promise<unknown>) {
  const [, once] = useBusy()
  return async () => {
    if (needLogin()) await once(act).catch(tellRefusal)
  }
}
