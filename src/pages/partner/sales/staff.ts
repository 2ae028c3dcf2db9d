import { saysNothing } from '@/api/answers'
import { toast, withLoading } from '@/shell'
import { mobilePattern } from '@/utils/member'

/** Says what is wrong with a number that isn't one. */
export function checkMobile(mobile: string): boolean {
  const isValid = mobilePattern.test(mobile)
  if (!isValid) toast(mobile ? '请输入正确的手机号' : '请输入手机号')
  return isValid
}

/**
 * A change of the team has worked only when its answer holds something. Nothing can be opened meanwhile: the answer
 * would close it.
 */
export async function confirmed(request: Promise<unknown>, success: string): Promise<boolean> {
  const hasWorked = !saysNothing(await withLoading('', () => request))
  if (hasWorked) toast(success)
  return hasWorked
}

/** How a popup hands its change to the list. */
export type SendChange = (request: Promise<unknown>, success: string) => Promise<void>
