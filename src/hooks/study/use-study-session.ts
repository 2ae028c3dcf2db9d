import { onScopeDispose } from 'vue'
import type { LeaveAnswer, StudyLeave, StudyReport, StudySession, UploadAnswer } from '@/api/records/studies'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { shortVideoMemberApi } from '@/api/ShortVideoMemberApi'
import type { Id } from '@/api/types'
import { quietly } from '@/ums'
import { noteFailure, tellRefusal } from '../asking/failures'
import { createReporter } from './reporter'
import { currentMember, mayStillArrive, unsentReports } from './unsent-reports'
import { untilAnswered } from './until-answered'

export const studyApi = {
  config: shortVideoApi.noticeConfig,
  stash: shortVideoApi.studyStash,
  create: shortVideoApi.getStudyStart,
  upload: shortVideoApi.studyUpload,
  leave: shortVideoMemberApi.getStudyLeave,
  leavePractice: shortVideoMemberApi.leave,
}

export type StudyApi = typeof studyApi

export interface SessionOptions {
  /** What goes out even while no study is open. */
  withoutKey?: ('upload' | 'leave')[]
  /** Whether a leave asks for the next lesson to be opened. */
  asksUnlock?: () => boolean
  onScore?: (score?: number) => void
  onUpload?: (answer: UploadAnswer) => void
  /** Study and practice are left. The page may be gone by then. */
  onLeft?: () => void
}

type LastReport = StudyReport & Pick<StudyLeave, 'isFinish' | 'is_settle'>

/** After all but `left` the study is still open. */
export type LeaveOutcome = 'left' | 'refused' | 'failed'

export type StudyContent = Pick<StudySession, 'course_id' | 'course_node_id' | 'practice_id'>

/** What the server hears of a study: it is taken up or created, reported on, and left. */
export function useStudySession(api: StudyApi, { withoutKey, asksUnlock, ...tell }: SessionOptions) {
  /** An answer counts only while the session that it was asked for is still this one. */
  let session: StudySession = { course_id: '' }
  /** The course as its record has it, which is how a stash is found and a practice is left. */
  let recordId: Id
  let creating: Promise<boolean> | undefined
  /** The call that creates the study was lost, or lacked a login. Without it the practice would count for nothing. */
  let isCreateLost = false
  /** Whose study it is: the first who is logged in on its page. Nobody else may report on it. */
  let memberId = currentMember()
  let isGone = false
  onScopeDispose(() => (isGone = true))

  const report = createReporter()
  const isSent = (call: 'upload' | 'leave') =>
    !!session.study_key || (!!session.course_id && !!withoutKey?.includes(call))

  function isForeign() {
    const current = currentMember()
    memberId ??= current
    return !!current && current !== memberId
  }

  /** Takes up today's stashed study, if there is one. `unknown`: the question was refused or overtaken. */
  async function resume() {
    const asked = session
    const isWanted = () => asked === session && !isGone
    const question = { course_id: recordId, course_node_id: asked.course_node_id }
    try {
      const stash = await untilAnswered(() => api.stash(question), isWanted)
      if (!isWanted()) return 'unknown'
      if (!stash?.practice_id) return 'none'
      session = { ...session, ...stash, study_key: stash.study_key ?? '' }
      unsentReports.drop(session.study_key!)
      return stash
    } catch (error) {
      noteFailure(error)
      return 'unknown'
    }
  }

  /** Opens a new study, also in the place of a stashed one. True when it is open. */
  function create(): Promise<boolean> {
    const asked = (session = { ...session, study_key: '', isFinish: false })
    isCreateLost = false
    return (creating = api.create({ ...asked, platform: 'app' }).then(
      (answer) => {
        if (asked !== session || !answer?.study_key) return false
        session.study_key = answer.study_key
        session.practice_id ||= answer.practice_id
        return true
      },
      (error) => {
        noteFailure(error)
        if (asked === session) isCreateLost = mayStillArrive(error)
        return false
      },
    ))
  }

  async function upload(totals: StudyReport, isLast = false) {
    if (isForeign()) return
    if (isCreateLost) quietly(create)
    if (!isSent('upload')) return
    const { study_key } = session
    const lastOf = isLast ? study_key : undefined
    const answer = await report(() => api.upload({ ...totals, study_key }), { lastOf, memberId })
    if (!answer) return
    tell.onScore?.(answer.score)
    if (study_key === session.study_key) tell.onUpload?.(answer)
  }

  /**
   * Ends the study, then the practice. After a failure its page tries again at the next occasion. A closed page has
   * none, and the study of what has played to its end needs none: it is sent until there is an answer.
   */
  async function leave(last: LastReport): Promise<LeaveOutcome> {
    await creating
    const left = session
    const { study_key = '' } = left
    if (!isSent('leave')) return 'left'
    if (isForeign()) return 'failed'
    const send = () => deliverLeave(left, last)
    try {
      const outcome = await (last.isFinish && !isGone
        ? untilAnswered(send, () => session === left && !isGone)
        : send())
      unsentReports.drop(study_key)
      return outcome
    } catch (error) {
      if (isGone) noteFailure(error)
      else tellRefusal(error)
      if (isGone && study_key) unsentReports.add(study_key, send, error, memberId)
      return 'failed'
    }
  }

  async function deliverLeave(left: StudySession, last: LastReport): Promise<LeaveOutcome> {
    const answer = await api.leave({ ...left, ...last, ...(asksUnlock?.() && { is_messge: true }) })
    tell.onScore?.(answer?.score)
    if (asksUnlock && isRefusal(answer)) return 'refused'
    left.study_key = left.practice_id = ''
    api.leavePractice({ course_id: recordId }).then(() => tell.onLeft?.(), noteFailure)
    return 'left'
  }

  return {
    resume,
    create,
    upload,
    leave,
    isOpen: () => !!session.study_key,
    /** Starts over with a piece of content: no study is open. */
    prepare(content: StudyContent, asRecorded = content.course_id) {
      session = { ...content }
      recordId = asRecorded
      creating = undefined
      isCreateLost = false
    },
  }
}

const isRefusal = (answer?: LeaveAnswer) => answer?.message === 'error' && !answer.unlock
