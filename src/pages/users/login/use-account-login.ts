/*
 * Logs a member in with a phone number and either a code or a password. The tab in front decides
 * the kind, and proof gathers that kind's problem and fields under one shape, so submit needn't
 * tell them apart. A tap passes the checks of the input, then consent, then the login itself, and
 * each step can end it.
 */
import { computed, ref } from 'vue'
import { leaveLogin } from '@/hooks/account/back-past-login'
import { logIn } from '@/hooks/account/log-in'
import { useBusy } from '@/hooks/asking/use-busy'
import { useConsent } from '@/hooks/account/use-consent'
import { useMobile } from '@/hooks/account/use-mobile'
import { push as pushService } from '@/platform/push'
import { storage, toast, usePage } from '@/shell'
import { usePartner } from '../use-partner'
import { usePhoneCode } from '../use-phone-code'

/**
 * The order fixes the numbers that current holds, and each type is sent to the server as
 * grant_type.
 */
export const navList = [
  { title: '验证码登录', type: 'sms_code' },
  { title: '密码登录', type: 'password' },
] as const

/** Logging in with a phone number and a code or a password. */
export function useAccountLogin() {
  const page = usePage()
  const partner = usePartner()
  // A missing login_type means the code; any other value than sms_code opens the password tab.
  const current = ref((page.query.login_type ?? 'sms_code') === 'sms_code' ? 0 : 1)
  const kind = computed(() => navList[current.value]!.type)
  const mobile = useMobile()
  const code = usePhoneCode('signin', mobile)
  const password = ref('')
  // Consent given on the first login page arrives in the address, so the member isn't asked twice.
  const consent = useConsent({ given: page.query.agreed === '1' })
  const [busy, once] = useBusy()

  // The phone may have got it only after the app's start; every login names it.
  pushService.clientId().then(
    (id) => storage.set('push_client_id', id),
    () => {},
  )

  // An empty problem means that the input may be sent.
  const proof = computed(() =>
    kind.value === 'password'
      ? { problem: password.value ? '' : '请输入密码', fields: { password: password.value } }
      : { problem: code.problem, fields: code.proof },
  )

  async function submit() {
    // The number's problem is told before that of the code or password, one message per tap.
    const problem = mobile.problem || proof.value.problem
    if (problem) return toast(problem)
    if (!(await consent.ask())) return
    const isIn = await once(() =>
      logIn({
        grant_type: kind.value,
        action: 'applogin',
        username: mobile.number,
        area_code: mobile.areaCode,
        ...proof.value.fields,
        ...partner,
      }),
    )
    // After a failed login the page stays for another try, and whoever has left it meanwhile isn't
    // moved.
    if (isIn && page.alive) await leaveLogin({ delta: 3 })
  }

  return { current, kind, mobile, code, password, consent, busy, submit }
}
