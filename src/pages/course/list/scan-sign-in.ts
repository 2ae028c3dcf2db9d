import { needLogin } from '@/hooks/need-login'
import { scanner } from '@/platform/scanner'
import { onShow, push, storage } from '@/shell'
import { parseSignCode } from '@/utils/codes'

const signIn = (code: string) => push('/pages/users/sign/index', { id: parseSignCode(code).id })

/** Signs a member in to a class by the studio's code, scanned here or on the scan page. */
export function useSignInScan() {
  onShow(() => {
    const code = storage.get<{ result?: string }>('scanCode_Result')?.result
    if (!code) return
    storage.remove('scanCode_Result')
    return signIn(code)
  })

  return async function scan() {
    if (!needLogin()) return
    const code = await scanner.scan()
    if (code) await signIn(code)
  }
}
