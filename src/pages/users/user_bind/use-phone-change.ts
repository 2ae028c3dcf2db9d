import { reactive } from 'vue'
import { recordOf } from '@/api/answers'
import { memberApi, type TokenAnswer } from '@/api/MemberApi'
import { useBusy } from '@/hooks/asking/use-busy'
import { useMobile } from '@/hooks/account/use-mobile'
import { useSmsCode } from '@/hooks/account/use-sms-code'
import { back, pages, push, replace, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { ums } from '@/ums'
import { phonePattern } from '@/utils/member'
import { wait } from '@/utils/wait'

const settings = 'pages/users/user_setting/index'

/**
 * First the member proves the phone that the account has; the answer is a code that lets another one take its
 * place. An account without a phone begins with the second step.
 */
export function usePhoneChange() {
  const page = usePage()
  const { phone = '' } = page.query

  const mobile = useMobile(phone)
  const [busy, once] = useBusy()
  let action_code: string | undefined

  const code = useSmsCode(
    () =>
      memberApi.sendCode({
        ...(change.isProving
          ? { scene: 'change_phone', mobile: phone }
          : { scene: 'bind_phone', mobile: mobile.number }),
        area_code: mobile.areaCode,
      }),
    { check: () => (change.isProving ? '' : mobile.problem) },
  )

  async function prove() {
    const answer = await memberApi.bindPhone(code.proof)
    if (!recordOf(answer)) return
    action_code = answer as string
    code.reset()
    mobile.number = ''
    change.isProving = false
  }

  async function bind() {
    const answer = await memberApi.bindPhone({
      ...code.proof,
      mobile: mobile.number,
      area_code: mobile.areaCode,
      action_code,
    })
    toast('绑定成功')
    const token = answer as TokenAnswer | null
    if (!token?.access_token || !(await ums.authService.setTokenAndSync(token))) return
    // A phone that has an account leads on to that one, for which every page has closed, the settings too.
    await wait(1000)
    await (page.alive ? returnToSettings() : push(settings))
  }

  /** A number that was bound unheard can't be bound again: its proof is spent. */
  async function isStillDue() {
    if (change.isProving) return true
    if (!(await ums.authService.fetchUserInfo())) return
    if (useAppStore().userInfo.contact !== mobile.number) return true
    toast('绑定成功')
    await returnToSettings()
  }

  const change = reactive({
    mobile,
    code,
    busy,
    isProving: phonePattern.test(phone || useAppStore().userInfo.contact || ''),
    /** What is still wrong with the form; empty when nothing is. */
    get problem() {
      if (change.isProving) return ''
      return mobile.problem || (code.typed ? '' : '请输入验证码')
    },
    /** Only the button's look hangs on it. */
    get isReady() {
      return code.isCounting && Boolean(code.typed && (change.isProving || mobile.number))
    },
    submit() {
      if (change.problem) return toast(change.problem)
      return once(change.isProving ? prove : bind, isStillDue)
    },
  })
  return change
}

/** Back to the settings, past every page of the change. */
async function returnToSettings() {
  const at = pages().findIndex(({ route }) => route === settings)
  await (at < 0 ? replace(settings) : back(pages().length - 1 - at))
}
