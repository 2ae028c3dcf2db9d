import { onScopeDispose } from 'vue'
import { meditationApi } from '@/api/MeditationApi'
import { shortVideoApi } from '@/api/ShortVideoApi'
import type { Id } from '@/api/types'
import { noteFailure } from '@/hooks/asking/failures'
import { unsentReports } from '@/hooks/study/unsent-reports'
import { usePracticeClock } from '@/hooks/study/use-practice-clock'
import { quietly } from '@/ums'

const listeningApi = {
  stash: shortVideoApi.studyStash,
  open: meditationApi.addListening,
  upload: shortVideoApi.studyUpload,
  leave: meditationApi.leave,
  leavePractice: meditationApi.leaves,
}

export interface ListeningOptions {
  audioId: Id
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
  { audioId: course_id, api = listeningApi, now, ...tell }: ListeningOptions,
) {
  const clock = usePracticeClock(upload, now)

  let study: { practice_id: Id; study_key: string } | undefined
  let opening: Promise<void> | undefined
  let leaving: Promise<void> | undefined
  /** Where the track ended, until the study has been left. */
  let endedAt: number | undefined
  let isKept = false
  let isSettled = false
  /** The last upload has failed, and the member has been told. */
  let isCutOff = false

  /** Takes up the study that was stashed today, and answers where it stopped. */
  async function resume(): Promise<number | undefined> {
    // Else the stash would offer a study that is over, or lack its last seconds.
    if (!unsentReports.isEmpty()) await unsentReports.resend()
    const stash = await api.stash({ course_id }).catch(noteFailure)
    if (!stash?.practice_id || !stash.study_key) return
    study = { practice_id: stash.practice_id, study_key: stash.study_key }
    unsentReports.drop(study.study_key)
    clock.set(Number(stash.time) || 0)
    return Number(stash.schedule_time) || 0
  }

  function open(by: 'member' | 'loop') {
    if (study || opening) return
    opening = api
      .open({ course_id, is_study: true })
      .then((answer) => {
        if (!answer?.study_key) return
        study = { practice_id: answer.practice_id, study_key: answer.study_key }
        tell.onOpened?.(by)
      }, noteFailure)
      .finally(() => (opening = undefined))
  }

  /** Of failures in a row only the first is told: whoever is falling asleep gets no dialog every ten seconds. */
  async function upload({ isLast = false } = {}) {
    const body = { time: clock.seconds, schedule_time: playback.position, study_key: study?.study_key }
    const send = () => api.upload(body)
    try {
      const answer = await (isCutOff ? quietly(send) : send())
      isCutOff = false
      tell.onScore?.(answer?.score)
    } catch (error) {
      isCutOff = true
      noteFailure(error)
      if (isLast && body.study_key) unsentReports.add(body.study_key, send, error)
    }
  }

  /** A study whose leave got no answer stays open, and is left at the next occasion. */
  async function leave({ isLast = false } = {}) {
    if (!study) return
    const report = { ...study, time: clock.seconds, schedule_time: endedAt ?? playback.position }
    async function send() {
      const answer = await api.leave({ course_id, ...report, ...(isSettled && { is_settle: true }) })
      tell.onScore?.(answer?.score)
      onLeaveAnswered(report.time)
    }
    await send().catch((error) => {
      noteFailure(error)
      if (playback.isPlaying) endedAt = undefined
      if (isLast) unsentReports.add(report.study_key, send, error)
    })
  }

  function onLeaveAnswered(reportedSeconds: number) {
    study = endedAt = undefined
    // What has played while the answer was on its way belongs to the next study.
    clock.set(clock.seconds - reportedSeconds)
    if (playback.isPlaying) open('loop')
    api.leavePractice({ course_id }).then(() => tell.onLeft?.(), noteFailure)
  }

  onScopeDispose(async () => {
    await Promise.all([opening, leaving])
    if (!isKept) await leave({ isLast: true })
  })

  return {
    resume,
    seconds: () => clock.seconds,
    /** There is a study, and its track hasn't ended. */
    isOpen: () => !!study && endedAt === undefined,

    /** The member wants to hear. */
    begin() {
      if (!leaving) endedAt = undefined
      open('member')
    },
    onPlay: clock.start,
    onPause() {
      clock.stop()
      void upload()
    },
    /** Stops counting without a report. */
    hold: clock.stop,
    /** The track has reached its end. */
    finish(position: number) {
      if (!study || leaving) return
      endedAt = position
      leaving = leave().finally(() => (leaving = undefined))
    },

    /** The member goes on with it later today: a last report, and no leave. */
    keep() {
      isKept = true
      void upload({ isLast: true })
    },
    /** The member doesn't want to go on with it later. */
    settle() {
      isSettled = true
    },
    /** Its member is gone, and nobody else may report on it. */
    forget() {
      study = endedAt = undefined
      clock.stop()
      clock.set(0)
    },
  }
}
