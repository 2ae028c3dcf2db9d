import { mayPass, type ApiError } from '@/client/errors'
import { useAppStore } from '@/store'
import { quietly } from '@/ums'
import { wait } from '@/utils/wait'
import { unsentReports } from './unsent-reports'

const pause = 2000
/** After some ten seconds. Only this one is told: the member practises on, and nothing of it counts yet. */
const toldFailure = 5

/**
 * Asks where the member stopped earlier today, for as long as somebody wants to know. What begins without the answer
 * takes that place, so a question that was lost on the way, or came before the login, is asked again.
 */
export async function askLastPlace<Answer>(
  question: () => Promise<Answer>,
  isWanted: () => boolean,
): Promise<Answer> {
  for (let failures = 1; ; failures++) {
    const isQuiet = (error: unknown) => mayPass(error) && failures !== toldFailure
    try {
      return await unsentReports.thenAsk(() => quietly(question, isQuiet))
    } catch (error) {
      const needsLogin = (error as ApiError).isUnauthorized
      if (!needsLogin && !mayPass(error)) throw error
      do await wait(pause)
      while (needsLogin && !useAppStore().isLogin && isWanted())
      if (!isWanted()) throw error
    }
  }
}
