/*
 * Reads from activity records whether a vote is open, whom a work is credited to and which files
 * it shows, taking absent lists as empty.
 */
import type { ActivityProcess } from '@/api/records/activities'
import type { ActivityWork, WorkCredits } from '@/api/records/activity-works'
import { fullSized } from '@/utils/pictures'
import { webAddress } from '@/utils/web-address'
import { getFileType, isDocument } from '../files'
import { answerText } from '../words'

export function isVotingOpen({ current, process }: ActivityProcess): boolean {
  // Outside a group the first unfinished step decides: a vote behind an open review is still
  // closed.
  if (current?.type !== 'group') return process?.find(({ status }) => !status)?.type === 'work-vote'
  const group = process?.find(({ stage_id }) => stage_id === current.stage_id)
  return Boolean(group?.actives?.some(({ type }) => type === 'work-vote'))
}

/**
 * An answer that wasn't given becomes an empty text.
 */
export function creditsOf({ signup_info }: ActivityWork): WorkCredits {
  const valueOf = (wanted: string) => answerText(signup_info?.find(({ key }) => key === wanted)?.value)
  return { instructor: valueOf('instructor'), school: valueOf('school'), award_level: valueOf('award_level') }
}

/** Another member named them: only those on the web are shown or opened. */
export function filesOf({ content }: ActivityWork) {
  // The kind is judged by the path alone, so a query behind the name doesn't hide the extension.
  return [content || []].flat().flatMap((address) => {
    const url = webAddress(fullSized(address))
    if (!url) return []
    const name = url.pathname
    return { url: url.href, fileType: getFileType(name), isDocument: isDocument(name) }
  })
}
