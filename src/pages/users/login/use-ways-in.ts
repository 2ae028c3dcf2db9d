/*
 * Offers WeChat, Apple, a visitor's account and the phone as ways to log in. The first three share
 * wayIn, which asks for consent, runs one login at a time, leaves the page and then refreshes the
 * member's rights. The phone only gets consent here and goes on to a page of its own.
 */
import { leaveLogin } from '@/hooks/account/back-past-login'
import { noteFailure } from '@/hooks/asking/failures'
import { logIn } from '@/hooks/account/log-in'
import { refreshRights } from '@/hooks/account/refresh-rights'
import { socialLogin } from '@/hooks/account/social-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useConsent } from '@/hooks/account/use-consent'
import { login } from '@/platform/login'
import { push, usePage, withLoading } from '@/shell'
import { readVisitorCode } from '@/ums'
import { usePartner } from '../use-partner'

/** The ways to log in that the first page offers. Each needs the member's consent. */
export function useWaysIn() {
  const page = usePage()
  const partner = usePartner()
  const consent = useConsent()
  const [busy, once] = useBusy()

  // Wraps a login into a tap's handler. Consent is asked before once, so an open question doesn't
  // make the page busy, and a run that yields false ends the tap.
  const wayIn = (run: () => Promise<boolean>) => async () => {
    if (!(await consent.ask()) || !(await once(run))) return
    // A member who has left the page meanwhile stays where they are.
    if (page.alive) void leaveLogin({ delta: 2 })
    // Runs even if the page is gone, as the rights belong to the member. A failure is only noted,
    // since the login has already succeeded.
    await refreshRights().catch(noteFailure)
  }

  return {
    consent,
    busy,
    byWechat: wayIn(() => socialLogin('wechat')),
    byApple: wayIn(() => {
      // Not waited for, and its failure is ignored, so the login goes ahead whether or not there
      // was anything to sign out of.
      login.signOut('apple').catch(() => {})
      return socialLogin('apple', partner)
    }),
    asVisitor: wayIn(async () => {
      // An empty code becomes undefined, so it is not sent as if it named a visitor.
      const visitor_code = (await readVisitorCode()) || undefined
      return withLoading('登录中...', () => logIn({ grant_type: 'visitor', visitor_code }), { mask: false })
    }),
    async byPhone() {
      if (!(await consent.ask())) return
      // agreed tells the next page that consent was given, so it starts out with it.
      await push('/pages/users/login/accountLogin', { login_type: 'sms_code', agreed: 1 })
    },
  }
}
