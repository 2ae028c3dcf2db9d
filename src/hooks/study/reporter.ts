import { quietly } from '@/ums'
import { noteFailure } from '../asking/failures'
import { currentMember, unsentReports } from './unsent-reports'

/**
 * Sends the progress reports of one player, and answers undefined for one that failed. Of failures in a row only
 * the first is told: a dialog every ten seconds would end the practice.
 */
export function createReporter() {
  let isCutOff = false

  /** `lastOf`: the study that this report is the last of. No later one makes up for it, so it isn't given up. */
  return async function report<Answer>(
    send: () => Promise<Answer>,
    { lastOf, memberId = currentMember() }: { lastOf?: string; memberId?: number } = {},
  ) {
    try {
      const answer = await (isCutOff ? quietly(send) : send())
      isCutOff = false
      return answer
    } catch (error) {
      isCutOff = true
      noteFailure(error)
      if (lastOf) unsentReports.add(lastOf, send, error, memberId)
    }
  }
}
