import { saysNothing } from '@/api/answers'
import { memberApi } from '@/api/MemberApi'
import { useBusy } from '@/hooks/asking/use-busy'
import { relaunch, toast, usePage } from '@/shell'
import { ums } from '@/ums'

/** Gives the member a new password, proven by the old one or by a code, and leads to a login with it. */
export function useNewPassword() {
  const page = usePage()
  const [busy, once] = useBusy()

  async function change(body: Parameters<typeof memberApi.changePaw>[0]) {
    if (saysNothing(await memberApi.changePaw(body))) {
      if (body.validate_type === 'sms_code') toast('未能确认修改结果，请重试')
      return
    }
    toast('密码修改成功,请重新登录')
    // The server has ended the session, so this phone forgets it too.
    ums.authService.expire()
    await page.wait(1000)
    await relaunch('/pages/users/login/index')
  }

  return {
    busy,
    changePaw: (body: Parameters<typeof change>[0]) => once(() => change(body)),
  }
}
