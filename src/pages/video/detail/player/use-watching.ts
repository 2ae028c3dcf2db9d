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
  /** A paused record has come, and the player is yet to be moved to its place. */
  let havePractice = false
  let isEnd = false

  function report(status: WatchStatus = watchStatuses.watching, isLast = false) {
    if (!startedAt) return
    const end_watch_time = formatTime(now(), timePattern)
    const record: WatchReport = {
      start_watch_time: startedAt,
      watch_channel: 'app',
      status,
      schedule_time,
      watch_time: clock.seconds,
      ...(status !== watchStatuses.watching && { end_watch_time }),
    }
    send(record, isLast)
  }

  /** The next start begins a new sitting. */
  function forget() {
    clock.stop()
    clock.set(0)
    startedAt = ''
    schedule_time = 0
    havePractice = false
    isEnd = false
  }

  /** The member's choice travels with the last report, where no earlier answer can change it. */
  function leave(status?: WatchStatus) {
    report(status, true)
    forget()
  }

  return {
    /** There is something to lose by leaving. */
    hasBegun: () => startedAt !== '',
    progress: () => ({ watchTime: clock.seconds, isEnd }),
    forget,
    leave,

    /** Goes on where the member stopped earlier today, unless this visit has come further. */
    restore(paused?: PausedWatch) {
      if (!paused?.id || (startedAt && Number(paused.watch_time) <= clock.seconds)) return
      const place = Number(paused.schedule_time) || 0
      if (startedAt) seek(place)
      else havePractice = true
      startedAt = paused.start_watch_time
      schedule_time = place
      clock.set(Number(paused.watch_time) || 0)
    },

    play() {
      startedAt ||= formatTime(now(), timePattern)
      isEnd = false
      if (havePractice) seek(schedule_time)
      havePractice = false
      report()
      clock.start()
    },

    pause: clock.stop,

    timeUpdate({ currentTime, duration }: PlayTime) {
      const percent = reachPercent()
      isEnd = percent !== undefined && clock.seconds >= (duration * percent) / 100
      if (!havePractice) schedule_time = Math.round(currentTime)
    },

    end: () => leave(watchStatuses.completed),
  }
}
