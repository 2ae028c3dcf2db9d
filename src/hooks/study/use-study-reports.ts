import { onScopeDispose } from 'vue'
import type { StudyReport, UploadAnswer } from '@/api/records/studies'
import type { shortVideoApi } from '@/api/ShortVideoApi'
import { noteFailure, tellRefusal } from '../asking/failures'
import { createReporter } from './reporter'
import { currentMember, unsentReports } from './unsent-reports'
import { usePracticeClock } from './use-practice-clock'

interface ReportOptions {
  api: { upload: typeof shortVideoApi.studyUpload }
  /** The clock, in ms. */
  now?: () => number
  /** What an upload tells beside the seconds. Undefined: there is nothing to upload. */
  standing: () => { study_key?: string; schedule_time: number } | undefined
  onUpload: (answer: UploadAnswer, studyKey?: string) => void
  /** Before each upload, also when there is nothing to upload. */
  onDue?: () => void
  /** The page is gone, and the member hasn't kept the study for later: it is to be left. */
  onGone: () => unknown
}

/**
 * What the studies of films and of sounds have in common: the seconds practised, their uploads, and the member's
 * word on how the study ends. When and with what a study is opened and left is the player's own.
 */
export function useStudyReports({ api, now, standing, onUpload, onDue, onGone }: ReportOptions) {
  const clock = usePracticeClock(upload, now)
  const report = createReporter()
  let isKept = false
  let isSettled = false
  let isGone = false
  /** Whose study it is: the first who is logged in on its page. Nobody else may report on it. */
  let memberId = currentMember()

  function isForeign() {
    const current = currentMember()
    memberId ??= current
    return !!current && current !== memberId
  }

  async function upload({ isLast = false } = {}) {
    if (isForeign()) return
    onDue?.()
    const place = standing()
    if (!place) return
    const body = { time: clock.seconds, ...place }
    const answer = await report(() => api.upload(body), {
      lastOf: isLast ? place.study_key : undefined,
      memberId,
    })
    if (answer) onUpload(answer, place.study_key)
  }

  /** Goes on with a stashed study. A film that starts by itself has been practised while the stash was asked for. */
  function takeUp(stash: Partial<StudyReport> & { study_key?: string }) {
    unsentReports.drop(stash.study_key ?? '')
    clock.set((Number(stash.time) || 0) + clock.seconds)
    return Number(stash.schedule_time) || 0
  }

  /** After a failure the study is still open. Its page leaves it at the next occasion; a closed one has none. */
  async function leave<Outcome>(studyKey = '', deliver: (marks: { is_settle?: true }) => Promise<Outcome>) {
    if (isForeign()) return 'failed' as const
    const send = () => deliver(isSettled ? { is_settle: true } : {})
    try {
      const outcome = await send()
      unsentReports.drop(studyKey)
      return outcome
    } catch (error) {
      if (isGone) noteFailure(error)
      else tellRefusal(error)
      if (isGone && studyKey) unsentReports.add(studyKey, send, error, memberId)
      return 'failed' as const
    }
  }

  onScopeDispose(() => {
    isGone = true
    if (!isKept) onGone()
  })

  /** What both kinds of study hand on to their players as it is. */
  const controls = {
    onPlay: clock.start,
    onPause() {
      clock.stop()
      void upload()
    },
    /** Stops counting without a report. */
    hold: clock.stop,
    /** The member goes on with it later today: a last report, and no leave. */
    keep() {
      isKept = true
      void upload({ isLast: true })
    },
    /** The member doesn't want to go on with it later. */
    settle() {
      isSettled = true
    },
  }

  return { clock, takeUp, leave, controls, isGone: () => isGone }
}
