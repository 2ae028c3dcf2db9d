/*
 * Flattens the series into one list of videos, finds them by id under the staff rule, and shapes
 * them for the app. The `Video` objects are shared and change: reports raise `plays`, members join
 * `collectors`, and `describeVideo` works out its figures from them at each call. `entryOf` cuts
 * that description down for lists.
 */
import type { RecordedVideo, VideoComment, VideoEntry } from '../../../src/api/records/videos.ts'
import type { Member } from '../../account/data/members.ts'
import { refuse } from '../../answers.ts'
import { chanceOf } from '../../chance.ts'
import { coaches } from '../../coaching/data/coaches.ts'
import type { Studio } from '../../core.ts'
import { filmOf, pictureOf, type FilmName } from '../../media/library.ts'
import { tags, videoSeries, type VideoSeries } from './data/videos.ts'

/** A recorded class as the server keeps it. */
export interface Video extends Omit<VideoSeries, 'classes'> {
  id: number
  title: string
  points: number
  film: FilmName
  createdAt: string
  plays: number
  /** The members of the demo who have collected it, beside the `admirers` who aren't. */
  collectors: Set<Member>
  admirers: number
  /** Those that have passed the review, the latest first. */
  comments: VideoComment[]
}

const isInternal = ({ category }: Video) => tags.staff.children.some(({ name }) => name === category)
/**
 * Without a viewer an internal video stays hidden, as it does for a member who isn't staff.
 */
export const maySee = (video: Video, viewer?: Member) => !isInternal(video) || !!viewer?.isStaff

/** The recorded classes, for all areas that list, sell or play them. */
export function videos({ day }: Studio) {
  // Ids count on across the series: if the first has 3 classes, the second starts at 4. A class
  // inserted earlier therefore shifts the ids of all that follow.
  const all = videoSeries
    .flatMap(({ classes, ...series }) => classes.map((row) => ({ series, row })))
    .map(({ series, row: [title, points, film, daysAgo] }, index): Video => {
      // Squaring pulls a draw between 0 and 1 downwards: 0.5 gives 300 + 0.25 * 48,000 = 12,300
      // plays, and from these 308 admirers.
      const plays = Math.round(300 + chanceOf(title)() ** 2 * 48_000)
      return {
        ...series,
        id: index + 1,
        title,
        points,
        film,
        createdAt: day(-daysAgo, '10:00'),
        plays,
        collectors: new Set(),
        admirers: Math.round(plays / 40),
        comments: [],
      }
    })

  // `Number` lets an id from a query or body match as text. An unknown id and a forbidden video
  // are refused with different codes.
  function find(id: unknown, viewer?: Member): Video {
    const video =
      all.find((one) => one.id === Number(id)) ?? refuse(400, 'VIDEO_NOT_FOUND', '视频不存在或已下架')
    return maySee(video, viewer) ? video : refuse(400, 'VIDEO_FORBIDDEN', '没有此视频的观看权限')
  }
  return { all, find }
}

export function describeVideo(video: Video, viewer?: Member): RecordedVideo {
  const { id, title, points, coachId } = video
  // Views are split off from the plays, so the two counts add up to `plays`: 12,300 plays with 308
  // admirers show as 924 views and 11,376 plays.
  const views = video.admirers * 3
  return {
    id,
    title,
    points,
    image: pictureOf(video.picture, id, 'wide'),
    duration: new Date(filmOf(video.film).seconds * 1000).toISOString().slice(11, 19),
    play_count: video.plays - views,
    view_count: views,
    comments_count: video.comments.length,
    is_free: points === 0,
    is_internal: isInternal(video),
    coach_id: coachId,
    coach_name: coaches.find((coach) => coach.id === coachId)?.name,
    coach_avatar: `oss://coach/${coachId}.jpg`,
    content: `<p>${video.about}</p><p>请准备一张瑜伽垫，饭后一小时再练习。</p>`,
    is_collection: !!viewer && video.collectors.has(viewer),
    collection_number: video.admirers + video.collectors.size,
    created_at: video.createdAt,
  }
}

/**
 * A list of tickets or sittings passes its own row's id here, while `video_id` still names the
 * video.
 */
export function entryOf(video: Video, id = video.id): VideoEntry {
  const { title, image, duration } = describeVideo(video)
  return { id, video_id: video.id, video_info: { title, image, duration } }
}
