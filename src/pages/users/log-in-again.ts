import { relaunch, toast, type Page } from '@/shell'
import { ums } from '@/ums'

/** After a new password: the server has ended the session, so this phone forgets it too. */
export async function logInAgain(page: Page) {
  toast('密码修改成功,请重新登录')
  ums.authService.endSession()
  await page.wait(1000)
  await relaunch('/pages/users/login/index')
}
