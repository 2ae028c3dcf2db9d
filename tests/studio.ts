import { onTestFinished } from 'vitest'
import { memberApi } from '@/api/MemberApi'
import { storage } from '@/shell'
import { replaceTransport } from '@/shell/http'
import { startSession, ums } from '@/ums'
import { demoPassword } from '../server/account/data/members.ts'
import { createStudio } from '../server/studio.ts'
import { clearNotices } from './notices'

startSession(memberApi.memberInfo)
// What a page still asks when its test is over meets no network.
replaceTransport(() => Promise.reject(new TypeError('No test is running')))

/** How a demo member logs in, 1 to 4. */
export const member = (id: number) =>
  ({ grant_type: 'password', username: `1380000000${id}`, password: demoPassword }) as const

/** A fresh studio with its demo data, wired in as the server of the app for the length of one test. */
export function useStudio(...options: Parameters<typeof createStudio>) {
  const studio = createStudio(...options)
  ums.authService.endSession()
  storage.clear()
  onTestFinished(clearNotices)
  onTestFinished(replaceTransport(async (url, init) => studio.app.request(url, init)))
  return studio
}
