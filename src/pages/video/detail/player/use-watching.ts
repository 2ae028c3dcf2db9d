import { watchStatuses, type PausedWatch, type WatchRecord, type WatchStatus } from '@/api/records/videos'
import { usePracticeClock } from '@/hooks/study/use-practice-clock'
import type { PlayTime } from '@/platform/video/use-video-player'
import { formatTime } from '@/utils/time'

export type WatchReport = Omit<WatchRecord, 'video_id'>

interface Surroundings {
  /** `isLast`: the sitting ends with this report. */
  send: (report: WatchReport, isLast: boolean) => unknown
  seek: (seconds: number) => void
  /** Per cent of the video that count as all of it. Without it only the end does. */
  reachPercent: () => number | undefined
  now?: () => number
}

const timePattern = 'YYYY-MM-DD HH:mm:ss'

/**
 * One visit to a video, told by the player's events: counts the seconds really played, and reports them at each
 * start, every ten seconds, at the end and when the page is left.
 */
export function useWatching({ send, seek, reachPercent, now = Date.now }: Surroundings) {
  const clock = usePracticeClock(report, now)
  /** Empty between sittings. */
  let startedAt = ''
  let schedule_time = 0
  let phase: 'new' | 'playing' | 'paused' = 'new'
  /** A paused record has come, and the player is yet to be moved to its place. */
  let havePractice = false
  let isEnd = false
  /** The start of the last sitting that came to its end. A record asked for meanwhile may still call it paused. */
  let endedSitting = ''
  /** While the paused record is asked for, a report would begin a new sitting in its place. So it waits. */
  let isRecordComing = false
  let isReportDue = false
  /** The start of the sitting that was last reported. Another report of it replaces no other. */
  let reported = ''

  const recordWith = (status: WatchStatus): WatchReport => ({
    start_watch_time: startedAt,
    watch_channel: 'app',
    status,
    schedule_time,
    watch_time: clock.seconds,
    ...(status !== watchStatuses.watching && { end_watch_time: formatTime(now(), timePattern) }),
  })

  function report(status: WatchStatus = watchStatuses.watching, isLast = false) {
    isReportDue = isRecordComing && !isLast
    if (!startedAt || isReportDue) return
    reported = startedAt
    send(recordWith(status), isLast)
  }

  function close(status?: WatchStatus) {
    report(status, true)
    forget()
  }

  function resume() {
    if (havePractice) seek(schedule_time)
    havePractice = false
  }

  /** The next start begins a new sitting. */
  function forget() {
    clock.stop()
    clock.set(0)
    startedAt = ''
    schedule_time = 0
    phase = 'new'
    havePractice = false
    isEnd = false
  }

  return {
    /** There is something to lose by leaving. */
    hasBegun: () => startedAt !== '',
    progress: () => ({ watchTime: clock.seconds, isEnd }),
    forget,

    /** Goes on where the member stopped earlier today. What this visit has reported itself is no news. */
    restore(paused?: PausedWatch) {
      const isOwn = phase !== 'new' && paused?.start_watch_time === startedAt
      const isNews = !isOwn || Number(paused.watch_time) > clock.seconds
      if (!isNews || paused?.start_watch_time === endedSitting) return
      if (!paused?.id) {
        if (phase === 'new') forget()
        return
      }
      startedAt = paused.start_watch_time
      schedule_time = Number(paused.schedule_time) || 0
      havePractice = true
      clock.set(Number(paused.watch_time) || 0)
      if (phase === 'playing') resume()
    },

    awaitRecord(isComing: boolean) {
      isRecordComing = isComing
      if (isReportDue) report()
    },

    play() {
      startedAt ||= formatTime(now(), timePattern)
      phase = 'playing'
      isEnd = false
      resume()
      report()
      clock.start()
    },

    pause() {
      if (phase === 'playing') phase = 'paused'
      clock.stop()
    },

    timeUpdate({ currentTime, duration }: PlayTime) {
      const percent = reachPercent()
      isEnd = percent !== undefined && clock.seconds >= (duration * percent) / 100
      if (!havePractice) schedule_time = Math.round(currentTime)
    },

    end() {
      endedSitting = startedAt
      close(watchStatuses.completed)
    },

    /** The member's choice travels with the last report, where no earlier answer can change it. */
    leave(status?: WatchStatus) {
      // Who goes before the paused record has come finds it there next time.
      if (isReportDue && startedAt !== reported) forget()
      else close(status)
    },
  }
}
