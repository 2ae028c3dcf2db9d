import { storage } from '@/shell'
import { useAppStore } from '@/store'

const ownerKey = 'stored_by'

/** What a member has stored outlives a session that runs out, for their next login. Nobody else gets it. */
export function forgetFormerMember(memberId: number) {
  const owner = storage.get<number>(ownerKey)
  if (owner === memberId) return
  // Without an owner it is the newcomer's own, from before the login.
  if (owner) storage.clearMember(['ums:token', 'ums:user'])
  storage.set(ownerKey, memberId)

  const store = useAppStore()
  store.setCoachMobile()
  store.setActivityUserId('')
}
