import {
  watchStatuses,
  type PausedWatch,
  type PlayHistory,
  type WatchRecord,
} from '../../../src/api/records/videos.ts'
import type { AudioHistory } from '../../../src/api/MixVideoApi.ts'
import type { Member } from '../../account/data/members.ts'
import { refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { serverTime } from '../../formats.ts'
import { audioType, listeners } from '../meditation/listeners.ts'
import { practiceLog } from '../practice-log.ts'
import { entryOf, videos, type Video } from './videos.ts'

const settings: Record<string, string> = {
  /** Per cent of a video after which it counts as watched. */
  watch_reach_progress: '80',
  /** Minutes below which a sitting is too short to be kept. */
  practice_push_rate: '0.25',
}

/** For the first video of a day that a member watches to its end. */
const reward = 5

const practiceStatuses = ['stashed', 'completed', 'unfinished'] as const

/** One time that a member watched a video, however often it was reported and resumed. */
interface Sitting extends PausedWatch, Pick<WatchRecord, 'status'> {
  member: Member
  video: Video
  /** The day of its last report. */
  day: string
  /** Taken out of the play history. */
  isCleared?: boolean
}

type Report = Omit<WatchRecord, 'video_id' | 'watch_channel'>

/** What players report, and what follows from it: the history, the place to resume at, the practice log. */
export function watchRecords({ get, post, use, now, day }: Studio) {
  const { find } = use(videos)
  /** The one reported last stands first. */
  let sittings: Sitting[] = []
  const sittingsOf = (member: Member) => sittings.filter((one) => one.member === member)

  function keep(member: Member, video: Video, report: Report, at = now()) {
    const known = sittingsOf(member).find(
      (one) => one.video === video && one.start_watch_time === report.start_watch_time,
    )
    // A report that was overtaken by the last one doesn't open the sitting again.
    if (known && known.status !== watchStatuses.watching) return
    if (!known) video.plays++
    const id = known?.id ?? sittings.length + 1
    const sitting = { ...report, id, member, video, day: serverTime(at).slice(0, 10) }
    sittings = [sitting, ...sittings.filter((one) => one !== known)]
  }

  const hasCompletedToday = (member: Member) =>
    sittingsOf(member).some((one) => one.status === watchStatuses.completed && one.day === day(0))

  post<WatchRecord>('mix/video/member/view/watch-record', ({ member, body }) => {
    const hadCompleted = hasCompletedToday(member)
    keep(member, find(body.video_id, member), readReport(body))
    if (hadCompleted || !hasCompletedToday(member)) return {}
    member.points += reward
    return { score: reward }
  })

  post('mix/video/member/view/watch-pauses', ({ member, body }): PausedWatch | undefined => {
    const last = sittingsOf(member).find(({ video }) => video.id === Number(body.video_id))
    if (last?.status !== watchStatuses.watching || last.day !== day(0)) return
    const { id, start_watch_time, schedule_time, watch_time } = last
    return { id, start_watch_time, schedule_time, watch_time }
  })

  get('mix/video/member/system-config/detail', ({ query: { label = '' } }) => ({ value: settings[label] }))

  get('mix/video/member/view/log', ({ member, query }): PlayHistory | AudioHistory => {
    if (query.type === audioType) return use(listeners).historyOf(member)
    const kept = sittingsOf(member).filter(({ isCleared }) => !isCleared)
    const latest = kept.filter((one) => one === kept.find(({ video }) => video === one.video))
    const watchedOn = (isInGroup: (date: string) => boolean) =>
      latest.filter((one) => isInGroup(one.day)).map(({ video, id }) => entryOf(video, id))
    return {
      today: watchedOn((date) => date === day(0)),
      week: watchedOn((date) => date < day(0) && date >= day(-7)),
      earlier: watchedOn((date) => date < day(-7)),
    }
  })

  post('mix/video/member/view/log-clear', ({ member }) => {
    for (const sitting of sittingsOf(member)) sitting.isCleared = true
  })

  use(practiceLog).include((member) =>
    sittingsOf(member)
      .filter(({ watch_time }) => Number(watch_time) > 0)
      .map(({ video, status, start_watch_time, watch_time, schedule_time }) => ({
        type: 'recorded',
        name: video.title,
        seconds: Number(watch_time),
        status: practiceStatuses[status],
        startedAt: new Date(start_watch_time).getTime(),
        properties: { video_id: video.id, course_name: video.title, play_time: Number(schedule_time) },
      })),
  )

  return { keep }
}

function readReport({
  start_watch_time = '',
  status = 0,
  schedule_time,
  watch_time,
}: Partial<WatchRecord>): Report {
  if (isNaN(Date.parse(start_watch_time)) || !Object.values(watchStatuses).includes(status)) {
    refuse(422, 'INVALID_RECORD', '观看记录不完整')
  }
  return {
    start_watch_time,
    status,
    schedule_time: Number(schedule_time) || 0,
    watch_time: Number(watch_time) || 0,
  }
}
