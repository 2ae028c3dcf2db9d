import { mayPass } from '@/client/errors'
import { quietly } from '@/ums'
import { wait } from '@/utils/wait'
import { unsentReports } from './unsent-reports'

const pause = 2000
/** After that the member begins anew: better that than a practice which counts for nothing. */
const patience = 10_000

/**
 * Asks where the member stopped earlier today. What begins without the answer takes that place, so each player waits
 * for it, and a question that is lost on the way is asked again.
 */
export async function askLastPlace<Answer>(question: () => Promise<Answer>): Promise<Answer> {
  const giveUpAt = Date.now() + patience
  const isAskedAgain = (error: unknown) => mayPass(error) && Date.now() < giveUpAt
  for (;;) {
    try {
      return await unsentReports.thenAsk(() => quietly(question, isAskedAgain))
    } catch (error) {
      if (!isAskedAgain(error)) throw error
    }
    await wait(pause)
  }
}
