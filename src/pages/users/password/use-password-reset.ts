/*
 * Holds the state of the reset form and sends it. submit checks the fields, asks for a
 * confirmation, posts number, password and code proof, and then either reports an unconfirmed
 * result or waits a second and leaves the page. What rejects on the way ends in explain, which
 * fills passwordError or hands the error to tellRefusal.
 */
import { ref } from 'vue'
import { saysNothing } from '@/api/answers'
import { memberApi } from '@/api/MemberApi'
import type { ApiError } from '@/client'
import { tellRefusal } from '@/hooks/asking/failures'
import { whyRefused } from '@/hooks/account/log-in'
import { useBusy } from '@/hooks/asking/use-busy'
import { useConsent } from '@/hooks/account/use-consent'
import { useMobile } from '@/hooks/account/use-mobile'
import { backOrHome, dialog, toast, usePage } from '@/shell'
import { usePhoneCode } from '../use-phone-code'

/** A new password for a member who has forgotten the old one: a code proves the phone number. */
export function usePasswordReset() {
  const page = usePage()
  const mobile = useMobile(page.query.username)
  const code = usePhoneCode('find_pwd', mobile, 'both')
  const password = ref('')
  const passwordError = ref('')
  const consent = useConsent()
  const [busy, once] = useBusy()

  /** What is still wrong with the form; empty when nothing is. */
  function problem() {
    if (mobile.problem) return mobile.problem
    if (!code.typed) return '请输入验证码'
    if (!password.value) return '请输入密码'
    // Only the length is checked here: seven characters fail, eight pass. The rule on capitals and
    // symbols shows up in explain, once the server refuses the password.
    if (password.value.length < 8) return '请输入8位以上的密码'
    return consent.given ? '' : '请勾选用户协议与隐私政策'
  }

  function submit() {
    if (problem()) return toast(problem())
    return once(async () => {
      // Declining ends the run with nothing sent and the form as it was.
      if (!(await dialog({ title: '提示', content: '是否确认修改' }))) return
      const answer = await memberApi.resetPassword({
        mobile: mobile.number,
        password: password.value,
        ...code.proof,
      })
      // No refusal came, so an earlier complaint about the password no longer holds.
      passwordError.value = ''
      if (saysNothing(answer)) return toast('未能确认修改结果，请重试')
      toast('修改成功，请重新登录')
      await page.wait(1000)
      await backOrHome()
    }).catch(explain)
  }

  function explain(error: ApiError) {
    const { password: isRefused } = (error.errors ?? {}) as { password?: unknown }
    if (isRefused) passwordError.value = '必须包含大写字母与特殊符号'
    // The server's own words for a 401 don't come through.
    else tellRefusal(error, error.isUnauthorized ? whyRefused(error) : undefined)
  }

  return { mobile, code, password, passwordError, consent, busy, submit }
}
