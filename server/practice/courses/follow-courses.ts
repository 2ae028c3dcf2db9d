/*
 * Turns the rows of follow-along films into course cards, adds them to the catalogue and answers
 * lists and details of the films and of the series made from them. Ids come from positions: a
 * course is `firstId` plus its index, a series its index plus one, and the handlers count back the
 * same way. Lists work on the cards alone, while a detail also gathers what the viewer has
 * collected, may study and has practised. Setting it up fills the catalogue, so it has to run
 * before anything looks these courses up.
 */
import type {
  CourseSection,
  FollowCourse,
  FollowDetail,
  FollowSeries,
  SeriesDetail,
} from '../../../src/api/FollowCourseApi.ts'
import { hms } from '../../../src/utils/time.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { countText } from '../../formats.ts'
import { films, pictureOf } from '../../media/library.ts'
import { catalogue } from './catalogue.ts'
import { collections } from './collections.ts'
import { courseCoach } from './course-coach.ts'
import { difficulties, followRows, introductions, sectionRows, seriesRows } from './data/follow-courses.ts'
import { hasLabels } from './labels.ts'
import { offers } from './offers.ts'
import { practices } from './practices.ts'
import { rights } from './rights.ts'
import { studies } from './studies.ts'

/**
 * Courses take the ids from here upwards: 205 is the fifth row, at index 4.
 */
const firstId = 201

const series = seriesRows.map(({ name, vip, subject, courses, content }, index) => {
  const id = index + 1
  const card: FollowSeries = {
    id,
    name,
    introduction_url: pictureOf(subject, 30 + id),
    course_count: courses.length,
    vip,
    pay_type: vip ? 2 : 0,
  }
  return { card, courses, content }
})

/** Films of a class to be followed at home, and their series. */
export function followCourses(studio: Studio) {
  const { get, post, day, use } = studio
  const collected = use(collections)
  const offered = use(offers)
  const practised = use(practices)
  const { lastOf } = use(studies)

  // New rows belong at the end. One put in between would shift the ids behind it, which series,
  // offers and the demo's studies name by number.
  const all = followRows.map(([name, level, film, vip, plays, age, tagNames, subject], index) => {
    const id = firstId + index
    const { seconds } = films[film]
    const card = {
      id,
      course_type: 1,
      name,
      preview_cover_url: pictureOf(subject, index),
      pay_type: vip ? 2 : 0,
      difficulty: difficulties[level],
      course_duration: seconds,
      tagNames,
      create_time: day(-age, '10:00'),
      play_count_text: countText(plays),
    } satisfies FollowCourse
    // The catalogue gets the same card object that the lists here show. `lessons` stays empty, as
    // a film is studied as a whole.
    use(catalogue).add({ id, kind: 1, name, payType: card.pay_type, seconds, lessons: [], card })
    return { card, film, plays }
  })
  // Series aren't in the catalogue, so collections get their cards from here; an id without a
  // series gives undefined and can't be marked.
  collected.offer(2, (id) => series[id - 1]?.card)

  get('shortvideo/follow-course/list', ({ query }) => {
    const { sort, tag, pay_type, start_time = '', keyword = '', is_avatars } = query
    // A filter that isn't given lets everything through. Free courses can be asked for because the
    // text "0" is truthy. Dates are compared as text, so `start_time` has to be written like
    // `create_time`.
    const found = all.filter(
      ({ card }) =>
        hasLabels(card, tag) &&
        (!pay_type || card.pay_type === Number(pay_type)) &&
        card.create_time >= start_time &&
        card.name.includes(keyword),
    )
    // `filter` has made a new array, so sorting it doesn't disturb `all`, where the index stands
    // for the id. Any other sort keeps the order of the rows.
    if (sort === 'play_count_sum') found.sort((a, b) => b.plays - a.plays)
    const cards = found.map(({ card }) => (is_avatars ? { ...card, avatars: practisers(card.id) } : card))
    return paged(cards, query)
  })

  get('shortvideo/follow-course/get-detail', ({ viewer, query }): FollowDetail => {
    // Naming the kind refuses system courses and audios, so the index worked out below always
    // falls within `all`.
    const course = use(catalogue).find(query.id, 1)
    const { card, film } = all[course.id - firstId]!
    const ownSeries = series.filter(({ courses }) => courses.includes(course.id))
    // The coach follows from the id: 203 leaves 3 when divided by 5, which gives coach 4. A film
    // of a minute or less gets no sections.
    return {
      ...card,
      enable: true,
      coach: [courseCoach(1 + (course.id % 5))],
      column: ownSeries.map(({ card: { id, name } }) => ({ id, name })),
      introduces: introductions.map((part, index) => ({ id: index + 1, ...part })),
      nodes: course.seconds > 60 ? sectionsOf(course.seconds) : [],
      ali_video_id: film,
      isCollect: collected.has(viewer, 1, course.id),
      user_course: use(rights).describe(viewer, course),
      discount_single: offered.describe(course, query.discount_single_id),
      practice: practised.describe(viewer, course),
    }
  })

  get('shortvideo/serial-course/list', ({ query }) =>
    paged(
      series.map(({ card }) => card),
      query,
    ),
  )

  get('shortvideo/serial-course/detail', ({ viewer, query }): SeriesDetail => {
    const { card, courses, content } =
      series[Number(query.id) - 1] ?? refuse(400, 'SERIES_NOT_FOUND', '系列课程不存在')
    // In the order of the series, not of the ids: the second series begins with 210. Each id in
    // its row must belong to a follow-along course.
    const course = courses.map((id) => all[id - firstId]!.card)
    return { ...card, content, course, isCollect: collected.has(viewer, 2, card.id) }
  })

  post('shortvideo/follow-course/member/lastStudy', ({ member }) => lastOf(member, 1))
}

function sectionsOf(seconds: number): CourseSection[] {
  // A section starts at the share where the one before it ended, rounded the same way, so there
  // are no gaps or overlaps. A film of 300 seconds gives 0 to 60, 60 to 150, 150 to 240 and 240 to
  // 300.
  return sectionRows.map(([name, share], index) => {
    const start = Math.round(seconds * (sectionRows[index - 1]?.[1] ?? 0))
    const end = Math.round(seconds * share)
    const cover_url = pictureOf('woman', 40 + index)
    return {
      name,
      cover_url,
      start_time: `${hms(start)}.000`,
      end_time: `${hms(end)}.000`,
      time: end - start,
    }
  })
}

/**
 * Three faces for each course, the same at every call: 201 gets 603 to 605 and 202 goes on from
 * 606, so no two courses share one.
 */
const practisers = (id: number) => [0, 1, 2].map((number) => `oss://avatar/${id * 3 + number}.jpg`)
