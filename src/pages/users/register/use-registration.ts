import { ref } from 'vue'
import { appConfig } from '@/config/app'
import { backPastLogin } from '@/hooks/account/back-past-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useConsent } from '@/hooks/account/use-consent'
import { useMobile } from '@/hooks/account/use-mobile'
import { phone, toast, usePage } from '@/shell'
import { ums } from '@/ums'
import { usePartner } from '../use-partner'
import { usePhoneCode } from '../use-phone-code'

/** Makes an account of a phone number, a code and a nickname, and logs its member in. */
export function useRegistration() {
  const page = usePage()
  const partner = usePartner()
  const mobile = useMobile()
  const code = usePhoneCode('signup', mobile, 'both')
  const name = ref('')
  const consent = useConsent()
  const [busy, once] = useBusy()

  /** What is still wrong with the form; empty when nothing is. */
  function problem() {
    if (mobile.problem) return mobile.problem
    if (!code.typed) return '请输入验证码'
    if (!name.value) return '请输入昵称'
    return consent.given ? '' : '请勾选用户协议与隐私政策'
  }

  function submit() {
    if (problem()) return toast(problem())
    return once(async () => {
      const isIn = await ums.authService.register({
        mobile: mobile.number,
        area_code: mobile.areaCode,
        // Always this one, whatever the area code.
        countryCode: '86',
        sms_code: code.typed,
        sms_token: code.token,
        name: name.value,
        grant_type: 'sms_code',
        action: 'applogin',
        source: phone.os,
        client_id: appConfig.clientId,
        client_secret: appConfig.clientSecret,
        ...partner,
      })
      if (isIn && page.alive) await backPastLogin()
    })
  }

  return { mobile, code, name, consent, busy, submit }
}
