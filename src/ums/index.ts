/** The session library as this app uses it: its server, its user, and what happens around a login. */
import { followMember } from '@/shell'
import { useAppStore } from '@/store'
import { viewerId } from '@/utils/member'
import { forgetFormerMember } from './former-member'
import { ums } from './ums'
import { useIm } from './use-im'

export { memberRequest, quietly } from './member-request'
export { hasOwnWords } from './quiet'
export { socialCodes } from './social-codes'
export { startSession, ums } from './ums'
export { useIm } from './use-im'
export { readVisitorCode } from './visitor-code'

// The store and chat follow whoever is logged in.
ums.authService.onUserChange((user) => {
  const userId = user ? viewerId(user) : undefined
  if (userId && ums.tokenService.isStored()) forgetFormerMember(userId)

  const store = useAppStore()
  store.setUserInfo(user)
  store.changeLoginStatus(user !== null)
  void followMember(userId)

  const { loginIm, logoutIm } = useIm()
  if (userId) loginIm({ userId })
  else logoutIm().catch(() => {})
})
