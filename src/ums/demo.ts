import { toast } from '@/shell'
import { request } from '@/shell/http'
import { createLogger } from '@/utils/log'
import { ums } from './ums'

/** Opens the app as a member of the demo. Only the local studio server lets people in like that. */
export async function enterAs(name: string) {
  const { statusCode, data } = await request({ url: '/api/demo/login', method: 'POST', data: { as: name } })
  if (statusCode === 200) {
    await ums.authService.setTokenAndSync((data as { data: { access_token: string } }).data)
  } else {
    // Nobody has this name, or the account was removed.
    const { message } = data as { message: string }
    createLogger('Demo').warn(message)
    toast(message)
  }
}
