import { scanner } from '@/platform/scanner'
import { push } from '@/shell'
import { parseSignCode } from '@/utils/codes'
import { needLogin } from './need-login'

/** The classes that a studio's code signs in today. */
export const openSignIn = (code: string) => push('/pages/users/sign/index', { id: parseSignCode(code).id })

/** For a member who stands in the studio, before the code on its wall. */
export async function scanSignIn() {
  if (!needLogin()) return
  const code = await scanner.scan()
  if (code) await openSignIn(code)
}
