import { reactive } from 'vue'
import type { LeaveAnswer, StudyReport, StudySession, UploadAnswer } from '@/api/records/studies'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { shortVideoMemberApi } from '@/api/ShortVideoMemberApi'
import type { Id } from '@/api/types'
import type { PlayTime } from '@/platform/video/use-video-player'
import { quietly } from '@/ums'
import { noteFailure } from '../asking/failures'
import { askLastPlace } from './last-place'
import { mayStillArrive } from './unsent-reports'
import { useStudyConfig } from './use-study-config'
import { useStudyReports } from './use-study-reports'

const studyApi = {
  config: shortVideoApi.noticeConfig,
  stash: shortVideoApi.studyStash,
  create: shortVideoApi.getStudyStart,
  upload: shortVideoApi.studyUpload,
  leave: shortVideoMemberApi.getStudyLeave,
  leavePractice: shortVideoMemberApi.leave,
}
export type StudyApi = typeof studyApi

export interface StudyOptions {
  api?: StudyApi
  /** The clock, in ms. */
  now?: () => number
  /** A leave tells the furthest place that was reached, not the last. */
  leavesAtFurthest?: boolean
  /** Reports and leave go out even while no study is open. */
  reportsWithoutKey?: boolean
  /** Whether a leave asks for the next lesson to be opened. */
  asksUnlock?: () => boolean
  onScore?: (score?: number) => void
  onUpload?: (answer: UploadAnswer) => void
  /** Study and practice are left. The page may be gone by then. */
  onLeft?: () => void
}

/** After all but `left` the study is still open. */
export type LeaveOutcome = 'left' | 'refused' | 'failed'

/**
 * Tells the server how long a member practises and where they stop. A player says which content it has (`prepare`),
 * takes up the stashed study or creates one, and feeds in its events. When its page is gone the study leaves by
 * itself, unless the member chose to `keep` it for later.
 */
export function useStudy({ api = studyApi, now, ...options }: StudyOptions = {}) {
  const config = useStudyConfig(api.config)

  /** An answer counts only while the session that it was asked for is still this one. */
  let session: StudySession = { course_id: '' }
  /** The course as its record has it, which is how a stash is found and a practice is left. */
  let recordId: Id
  let position = 0
  let furthest = 0
  let creating: Promise<unknown> | undefined
  let leaving: Promise<LeaveOutcome> | undefined
  /** The call that creates the study was lost, or lacked a login. Without it the practice would count for nothing. */
  let isCreateLost = false

  const reports = useStudyReports({
    api,
    now,
    standing: () => (isReported() ? { schedule_time: position, study_key: session.study_key } : undefined),
    onUpload(answer, studyKey) {
      options.onScore?.(answer.score)
      if (studyKey === session.study_key) options.onUpload?.(answer)
    },
    onDue() {
      if (isCreateLost) quietly(create)
    },
    async onGone() {
      await leaving
      await sendLeave()
    },
  })
  const { clock } = reports

  const state = reactive({
    /** Practised for long enough to count as complete. */
    isEnough: false,
    /** Played to its end. */
    isFinished: false,
  })

  const isReported = () => !!session.study_key || (!!options.reportsWithoutKey && !!session.course_id)

  /** Starts over with a piece of content: no study is open, nothing is counted. */
  function prepare(
    content: Pick<StudySession, 'course_id' | 'course_node_id' | 'practice_id'>,
    asRecorded = content.course_id,
  ) {
    clock.stop()
    clock.set(0)
    session = { ...content }
    recordId = asRecorded
    position = furthest = 0
    creating = undefined
    isCreateLost = false
    Object.assign(state, { isEnough: false, isFinished: false })
  }

  /** Takes up today's stashed study. Answers where to go on, `none`, or `unknown` when refused or overtaken. */
  async function resume(): Promise<{ position: number } | 'none' | 'unknown'> {
    const asked = session
    const isOver = () => asked !== session || reports.isGone()
    try {
      const stash = await askLastPlace(
        () => api.stash({ course_id: recordId, course_node_id: asked.course_node_id }),
        () => !isOver(),
      )
      if (isOver()) return 'unknown'
      if (!stash?.practice_id) return 'none'
      session = { ...session, ...stash, study_key: stash.study_key ?? '' }
      const place = reports.takeUp(stash)
      // Nobody is thrown back who has practised on meanwhile.
      position = Math.max(position, place)
      furthest = Math.max(furthest, place)
      return { position: place && position }
    } catch (error) {
      noteFailure(error)
      return 'unknown'
    }
  }

  /** Opens a new study, also in the place of a stashed one. True when it is open. */
  function create(): Promise<boolean> {
    const asked = (session = { ...session, study_key: '', isFinish: false })
    isCreateLost = false
    const created = api.create({ ...asked, platform: 'app' }).then(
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
    )
    creating = created
    return created
  }

  /** Ends the study, then the practice. A study that is still being created is waited for. */
  function leave(): Promise<LeaveOutcome> {
    clock.stop()
    return (leaving ??= sendLeave().finally(() => (leaving = undefined)))
  }

  async function sendLeave(): Promise<LeaveOutcome> {
    const report = { time: clock.seconds, schedule_time: options.leavesAtFurthest ? furthest : position }
    await creating
    const left = session
    if (!isReported()) return 'left'
    return reports.leave(left.study_key, (marks) => deliverLeave(left, { ...report, ...marks }))
  }

  async function deliverLeave(left: StudySession, report: StudyReport): Promise<LeaveOutcome> {
    const answer = await api.leave({
      ...left,
      ...report,
      ...(options.asksUnlock?.() && { is_messge: true }),
    })
    options.onScore?.(answer?.score)
    if (options.asksUnlock && isRefusal(answer)) return 'refused'
    left.study_key = ''
    api.leavePractice({ course_id: recordId }).then(() => options.onLeft?.(), noteFailure)
    return 'left'
  }

  return {
    ...reports.controls,
    prepare,
    resume,
    create,
    leave,
    isOpen: () => !!session.study_key,

    /** What `StudyProgress` asks by. */
    progress: () => ({ watchTime: clock.seconds, noticeTime: config.noticeTime, isEnd: state.isEnough }),
    isOver: () => state.isEnough && state.isFinished,

    onTime({ currentTime, duration }: PlayTime) {
      position = Math.round(currentTime)
      furthest = Math.max(furthest, position)
      state.isEnough = state.isFinished || config.isEnough(clock.seconds, duration)
    },
    /** The content has played to its end: the leave says so. */
    finish() {
      clock.stop()
      session.isFinish = state.isEnough = state.isFinished = true
    },
  }
}

export type Study = ReturnType<typeof useStudy>

const isRefusal = (answer?: LeaveAnswer) => answer?.message === 'error' && !answer.unlock
