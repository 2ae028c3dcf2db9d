import { onScopeDispose } from 'vue'
import type { Id } from '@/api/types'
import type { PlayTime } from '@/platform/video/use-video-player'
import { usePracticeClock } from './use-practice-clock'
import { useStudyConfig } from './use-study-config'
import {
  studyApi,
  useStudySession,
  type LeaveOutcome,
  type SessionOptions,
  type StudyApi,
  type StudyContent,
} from './use-study-session'

export interface StudyOptions extends SessionOptions {
  api?: StudyApi
  /** The clock, in ms. */
  now?: () => number
  /** A leave tells the furthest place that was reached, not the last. */
  leavesAtFurthest?: boolean
}

/**
 * Tells the server how long a member practises and where they stop. A player says which content it has (`prepare`),
 * takes up the stashed study or creates one, and feeds in its events. When its page is gone the study leaves by
 * itself, unless the member chose to `keep` it for later.
 */
export function useStudy({ api = studyApi, now, leavesAtFurthest, ...options }: StudyOptions = {}) {
  const config = useStudyConfig(api.config)
  const session = useStudySession(api, options)
  const clock = usePracticeClock(upload, now)
  let position = 0
  let furthest = 0
  let duration = 0
  /** The place where the content has ended. Its study only waits to be left, even while the content plays anew. */
  let endedAt: number | undefined
  let leaving: Promise<LeaveOutcome> | undefined
  /** The member's word on how the study ends. */
  let choice: 'keep' | 'settle' | undefined

  const isOver = () => endedAt !== undefined

  function upload(isLast = false) {
    // What plays on belongs to the next study, or goes out with a leave.
    if (isOver()) return
    void session.upload({ time: clock.seconds, schedule_time: position }, isLast)
  }

  /** Starts over with a piece of content: no study is open, nothing is counted. */
  function prepare(content: StudyContent, asRecorded?: Id) {
    session.prepare(content, asRecorded)
    clock.stop()
    clock.set(0)
    position = furthest = duration = 0
    endedAt = undefined
  }

  /** Takes up today's stashed study. Answers where to go on, `none`, or `unknown` when refused or overtaken. */
  async function resume(): Promise<{ position: number } | 'none' | 'unknown'> {
    const stash = await session.resume()
    if (typeof stash === 'string') return stash
    // What was practised while it was asked for counts on top, and nobody is thrown back.
    clock.set((Number(stash.time) || 0) + clock.seconds)
    const place = Number(stash.schedule_time) || 0
    position = Math.max(position, place)
    furthest = Math.max(furthest, place)
    return { position: place && position }
  }

  async function sendLeave(): Promise<LeaveOutcome> {
    const time = clock.seconds
    const outcome = await session.leave({
      time,
      schedule_time: endedAt ?? (leavesAtFurthest ? furthest : position),
      ...(isOver() && { isFinish: true }),
      ...(choice === 'settle' && { is_settle: true }),
    })
    if (outcome === 'left') {
      endedAt = undefined
      // What has played meanwhile belongs to the next study.
      clock.set(Math.max(0, clock.seconds - time))
    }
    return outcome
  }

  /** Ends the study, then the practice. A study that is still being created is waited for. */
  const leave = () => (leaving ??= sendLeave().finally(() => (leaving = undefined)))

  onScopeDispose(async () => {
    if (choice === 'keep') return
    await leaving
    await sendLeave()
  })

  return {
    prepare,
    resume,
    create: session.create,
    leave,
    /** There is a study, and its content hasn't ended. */
    isOpen: () => session.isOpen() && !isOver(),
    isOver,

    /** What `StudyProgress` asks by. */
    progress: () => ({
      watchTime: clock.seconds,
      noticeTime: config.noticeTime,
      isEnd: isOver() || config.isEnough(clock.seconds, duration),
    }),

    onPlay: clock.start,
    onPause() {
      clock.stop()
      upload()
    },
    onTime(time: PlayTime) {
      position = Math.round(time.currentTime)
      furthest = Math.max(furthest, position)
      duration = time.duration
    },
    /** The content has played to its end. */
    finish(place = position) {
      endedAt = place
    },

    /** Stops counting without a report. */
    hold: clock.stop,
    /** The member goes on with it later today: a last report, and no leave. */
    keep() {
      choice = 'keep'
      upload(true)
    },
    /** The member doesn't want to go on with it later. */
    settle() {
      choice = 'settle'
    },
  }
}

export type Study = ReturnType<typeof useStudy>
