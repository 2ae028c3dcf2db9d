import { mayPass } from '@/client/errors'
import { useAppStore } from '@/store'
import { quietly } from '@/ums'
import { wait } from '@/utils/wait'
import { lacksLogin } from '../asking/failures'
import { unsentReports } from './unsent-reports'

const pause = 2000
/** The one failure that the member is told of, after some ten seconds: nothing that they practise counts yet. */
const toldFailure = 5

/**
 * Asks again after a lost answer or a missing login, for as long as it `isWanted`. A new study that begins without the
 * answer would take the place of the one that is asked about.
 */
export async function untilAnswered<Answer>(
  question: () => Promise<Answer>,
  isWanted: () => boolean,
): Promise<Answer> {
  for (let failures = 1; ; failures++) {
    const isQuiet = (error: unknown) => mayPass(error) && failures !== toldFailure
    try {
      return await unsentReports.thenAsk(() => quietly(question, isQuiet))
    } catch (error) {
      const needsLogin = lacksLogin(error)
      if (!needsLogin && !mayPass(error)) throw error
      do await wait(pause)
      while (needsLogin && !useAppStore().isLogin && isWanted())
      if (!isWanted()) throw error
    }
  }
}
