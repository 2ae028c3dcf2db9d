import { coachApi } from '@/api/CoachApi'
import type { Id } from '@/api/types'
import { scanner } from '@/platform/codes/scanner'
import { dialog, toast } from '@/shell'
import { parseSignCode } from '@/utils/codes'

export const tellInvalidCode = () => toast('无效的签到码')

/** The code that the coach scans, a member's or a studio's; nothing when they leave the scanner without. */
export async function scanSignCode() {
  const text = await scanner.scan().catch(() => null)
  return text ? parseSignCode(text) : undefined
}

/** Signs the coach in for a class, on their word. False when they don't give it. */
export async function signInCoach(id: Id, orgId: Id) {
  const isSure = await dialog({ title: '提示', content: '确认签到？' })
  if (isSure) await coachApi.singIn({ id }, orgId)
  return isSure
}
