import { scanner } from '@/platform/codes/scanner'
import { onShow, push, storage } from '@/shell'
import { parseSignCode } from '@/utils/codes'
import { needLogin } from './account/need-login'

/** Opens the classes that a studio's code signs in today. */
const openCode = (code: string) => push('/pages/users/sign/index', { id: parseSignCode(code).id })

/** For a member who stands before the code in the studio. */
export async function scanSignIn() {
  if (!needLogin()) return
  const code = await scanner.scan()
  if (code) await openCode(code)
}

/** Takes up, once, what was read on the scan page. */
export function useScannedCode() {
  onShow(() => {
    const code = storage.get<{ result?: string }>('scanCode_Result')?.result
    if (!code) return
    storage.remove('scanCode_Result')
    return openCode(code)
  })
}
