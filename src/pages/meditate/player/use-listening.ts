import { meditationApi } from '@/api/MeditationApi'
import { shortVideoApi } from '@/api/ShortVideoApi'
import type { Id } from '@/api/types'
import { noteFailure } from '@/hooks/asking/failures'
import { askLastPlace } from '@/hooks/study/last-place'
import { useStudyReports } from '@/hooks/study/use-study-reports'

const listeningApi = {
  stash: shortVideoApi.studyStash,
  open: meditationApi.addListening,
  upload: shortVideoApi.studyUpload,
  leave: meditationApi.leave,
  leavePractice: meditationApi.leaves,
}

export interface ListeningOptions {
  /** As the page's address has it, which is how a study is left. */
  audioId: Id
  /** As the audio's record has it, which is how one is found and opened. */
  recordId?: () => Id | undefined
  api?: typeof listeningApi
  /** The clock, in ms. */
  now?: () => number
  onScore?: (score?: number) => void
  /** A study has been opened: by the member, or by the loop after the one before. */
  onOpened?: (by: 'member' | 'loop') => void
  /** Study and practice are left. The page may be gone by then. */
  onLeft?: () => void
}

/**
 * What the server hears of a player: one study for each time through the track, with the seconds listened and the
 * place reached. When its page is gone the study is left, unless the member chose to `keep` it for later.
 */
export function useListening(
  playback: { position: number; isPlaying: boolean },
  { audioId: course_id, recordId, api = listeningApi, now, ...tell }: ListeningOptions,
) {
  let study: { practice_id: Id; study_key: string } | undefined
  let opening: Promise<void> | undefined
  let leaving: Promise<void> | undefined
  /** The question for a stashed study, whose place a new one would take. */
  let asking: symbol | undefined
  /** Where the track ended, until the study has been left. */
  let endedAt: number | undefined

  const reports = useStudyReports({
    api,
    now,
    standing: () => ({ schedule_time: playback.position, study_key: study?.study_key }),
    onUpload: (answer) => tell.onScore?.(answer.score),
    async onGone() {
      await Promise.all([opening, leaving])
      await leave()
    },
  })
  const { clock } = reports
  const record = () => ({ course_id: recordId?.() ?? course_id })

  /** Takes up the study that was stashed today, and answers where it stopped. */
  async function resume(): Promise<number | undefined> {
    const mine = (asking = Symbol())
    const isWanted = () => asking === mine && !reports.isGone()
    const stash = await askLastPlace(() => api.stash(record()), isWanted).catch(noteFailure)
    if (!isWanted()) return
    asking = undefined
    const { practice_id, study_key } = stash ?? {}
    if (practice_id && study_key) study = { practice_id, study_key }
    if (playback.isPlaying) open('member')
    if (stash && practice_id) return reports.takeUp(stash)
  }

  function open(by: 'member' | 'loop') {
    if (study || opening || asking) return
    opening = api
      .open({ ...record(), is_study: true })
      .then((answer) => {
        if (!answer?.study_key) return
        study = { practice_id: answer.practice_id, study_key: answer.study_key }
        tell.onOpened?.(by)
      }, noteFailure)
      .finally(() => (opening = undefined))
  }

  async function leave() {
    if (!study) return
    const report = { ...study, time: clock.seconds, schedule_time: endedAt ?? playback.position }
    const outcome = await reports.leave(report.study_key, async (marks) => {
      const answer = await api.leave({ course_id, ...report, ...marks })
      tell.onScore?.(answer?.score)
      onLeaveAnswered(report.time)
    })
    if (outcome !== 'failed' || !playback.isPlaying) return
    endedAt = undefined
    await goOn(report)
  }

  /** The same study goes on into the next round, unless the server has closed it and only its answer was lost. */
  async function goOn({ study_key, time }: { study_key: string; time: number }) {
    const isUnsure = () => study?.study_key === study_key && !reports.isGone()
    await askLastPlace(() => api.stash(record()), isUnsure).then((stash) => {
      if (isUnsure() && stash?.study_key !== study_key) onLeaveAnswered(time)
    }, noteFailure)
  }

  function onLeaveAnswered(reportedSeconds: number) {
    study = endedAt = undefined
    // What has played while the answer was on its way belongs to the next study.
    clock.set(clock.seconds - reportedSeconds)
    if (playback.isPlaying) open('loop')
    api.leavePractice({ course_id }).then(() => tell.onLeft?.(), noteFailure)
  }

  /** The track has reached its end. */
  function finish(position: number) {
    if (!study || leaving) return
    endedAt = position
    leaving = leave().finally(() => (leaving = undefined))
  }

  return {
    ...reports.controls,
    resume,
    seconds: () => clock.seconds,
    /** There is a study, and its track hasn't ended. */
    isOpen: () => !!study && endedAt === undefined,

    /** The member wants to hear. A track's end that was told in vain is told again. */
    begin() {
      if (endedAt !== undefined) finish(endedAt)
      open('member')
    },
    finish,

    /** Its member is gone, and nobody else may report on it. */
    forget() {
      study = asking = endedAt = undefined
      clock.stop()
      clock.set(0)
    },
  }
}
