/*
 * Lets the app browse recorded classes in lists, look one up, and fetch the choices to filter by.
 * Lists start from the classes the viewer may see, are narrowed and sorted, and are then described
 * and cut into pages. Staff compartments are handled separately: asking for one without being
 * staff is refused, while the tags mark it as not authorised.
 */
import type { HotVideo } from '../../../src/api/HomeApi.ts'
import type { VideoSubject, VideoTags } from '../../../src/api/records/videos.ts'
import type { Member } from '../../account/data/members.ts'
import { paged, refuse } from '../../answers.ts'
import { coaches } from '../../coaching/data/coaches.ts'
import type { Call, Studio } from '../../core.ts'
import { genres, positions, tags } from './data/videos.ts'
import { describeVideo, maySee, videos, type Video } from './videos.ts'

type Query = Call<unknown>['query']

/**
 * Compares the dates as text, which follows time only while createdAt is written year first with
 * fixed widths.
 */
const newestFirst = (a: Video, b: Video) => b.createdAt.localeCompare(a.createdAt)
const mostPlayedFirst = (a: Video, b: Video) => b.plays - a.plays

/** Finding recorded classes: by genre, coach, shelf, year and word. */
export function videoCatalogue({ get, use }: Studio) {
  const { all, find } = use(videos)
  // Filtering makes a new array each time, so callers may sort the result in place without
  // disturbing the shared list.
  const openTo = (viewer?: Member) => all.filter((video) => maySee(video, viewer))

  // The query is spread last, so a size sent by the app replaces the 20.
  const pageOf = (found: Video[], { query, viewer }: Call<unknown>) =>
    paged(
      found.map((video) => describeVideo(video, viewer)),
      { size: 20, ...query },
    )

  get('mix/video/index/list', (call) => {
    const { query, viewer } = call
    // Ids 50, the staff shelf, and 51, its compartment, are both refused. Without a category_id
    // the number is NaN, which matches no id, so the check passes.
    if (!viewer?.isStaff && categoriesOf(query.category_id).some(isForStaff)) {
      refuse(403, 'CATEGORY_FORBIDDEN', '没有此分类的观看权限')
    }
    const found = openTo(viewer).filter((video) => fits(video, query))
    return pageOf(found.sort(query.sort === '2' ? mostPlayedFirst : newestFirst), call)
  })

  get('mix/video/index/recommend-list', (call) => pageOf(openTo(call.viewer).sort(mostPlayedFirst), call))

  get('mix/video/index/hot-list', ({ query }) => {
    // Called without a viewer, so the hot list does not depend on who asks.
    const hottest = openTo().sort(mostPlayedFirst)
    return paged(hottest.map(asHotVideo), query)
  })

  get('mix/video/index/detail', ({ query, viewer }) => describeVideo(find(query.id, viewer), viewer))
  get('mix/video/index/genre/list', (): VideoSubject[] => genres)
  // Coaches without a recorded class are left out, as choosing them would find nothing.
  get('mix/video/index/coach/list', (): VideoSubject[] =>
    coaches
      .filter(({ id }) => all.some(({ coachId }) => coachId === id))
      .map(({ id, name }) => ({ id, name })),
  )

  // A position in the query wins over a category tag. An unknown tag leaves categoryTag undefined.
  get('mix/video/index/tags', ({ query, viewer }): VideoTags => {
    if (query.position) return { position: positions }
    const [, tag] = Object.entries(tags).find(([name]) => name === query.category_tag) ?? []
    const children = tag?.children.map((child) => ({
      ...child,
      authorization: !isForStaff(child) || !!viewer?.isStaff,
    }))
    return { categoryTag: tag && { id: tag.id, children } }
  })
}

function asHotVideo(video: Video): HotVideo {
  const { id, title, image } = describeVideo(video)
  return { id, title, cover: image ?? '', video_count: video.plays }
}

const isForStaff = (category: VideoSubject) => tags.staff.children.some(({ id }) => id === category.id)

/** The id of a shelf stands for all its compartments. */
const categoriesOf = (id?: string): VideoSubject[] =>
  Object.values(tags).flatMap((tag) =>
    (tag.children as VideoSubject[]).filter((child) => [tag.id, child.id].includes(Number(id))),
  )

/**
 * An unknown id gives undefined, which equals no genre or position, so that filter finds nothing.
 */
const nameIn = (subjects: VideoSubject[], id: string) => subjects.find((one) => one.id === Number(id))?.name

function fits(video: Video, query: Query) {
  const year = video.createdAt.slice(0, 4)
  const filters: Record<string, (value: string) => boolean> = {
    // Any value other than 1 asks for classes that cost points.
    is_free: (value) => (value === '1') === (video.points === 0),
    coach_id: (id) => Number(id) === video.coachId,
    video_genre_id: (id) => nameIn(genres, id) === video.genre,
    video_position_id: (id) => nameIn(positions, id) === video.position,
    // Shelf 10 finds the classes of compartments 11 and 12, while 11 finds its own only. The
    // comparison is by name, so names must not repeat across shelves.
    category_id: (id) => categoriesOf(id).some(({ name }) => name === video.category),
    // Four-digit years compare correctly as text: 2029 with the operator < finds 2028 and before,
    // but not 2029.
    year: (value) => (query.year_operator === '<' ? year < value : year === value),
    keyword: (word) =>
      `${video.title} ${video.genre} ${describeVideo(video).coach_name}`.includes(word.trim()),
  }
  // A class must pass each filter that is set; absent or empty ones are skipped. Query keys not
  // listed above, such as sort, have no effect here.
  return Object.entries(filters).every(([key, passes]) => !query[key] || passes(query[key]))
}
