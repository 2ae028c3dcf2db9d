/*
 * Builds the courses of several lessons from their rows at the start, adds them to the catalogue
 * and serves the list, the details, the films and the notes. A detail is put together for the
 * viewer from what the other areas know: locks, progress, offer, order, collection and right. The
 * list and detail routes refuse no one for lack of a right, while film and note both pass through
 * `openLesson`, which admits the member first. Ids come from the position of a row, and the detail
 * route counts on that to get back from an id to its course.
 */
import type {
  CourseNode,
  LessonNote,
  NodeVideo,
  ShortVideoCourse,
  ShortVideoDetail,
  ShortVideoListRequest,
} from '../../../src/api/ShortVideoApi.ts'
import type { Member } from '../../account/data/members.ts'
import { paged } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { yuan } from '../../formats.ts'
import { films, pictureOf, type FilmName } from '../../media/library.ts'
import { payments } from '../../trade/payments.ts'
import { catalogue, type Course, type Lesson } from './catalogue.ts'
import { collections } from './collections.ts'
import { courseCoach } from './course-coach.ts'
import { difficulties } from './data/follow-courses.ts'
import { lessonNote, purchaseNotes, systemRows, type SystemRow } from './data/system-courses.ts'
import { enrolments } from './enrolments.ts'
import { hasLabels } from './labels.ts'
import { offers } from './offers.ts'
import { courseOrders } from './orders.ts'
import { practices } from './practices.ts'
import { renditionsOf } from './renditions.ts'
import { rights } from './rights.ts'
import { studies } from './studies.ts'

/**
 * The third row becomes course 103. Moving a row changes its course's id and those of its lessons,
 * so new rows belong at the end.
 */
export const firstSystemCourseId = 101

/** A course begins with the shortest film, so that its second lesson is soon open. */
const lessonFilms: FilmName[] = ['breathing', 'class', 'flow', 'upright', 'stretch']

function courseOf(row: SystemRow, position: number) {
  const id = firstSystemCourseId + position
  const lessons = row.lessons.map((name, index): Lesson => {
    // The films repeat, so a sixth lesson has the same one as the first.
    const film = lessonFilms[index % lessonFilms.length]!
    const cover = pictureOf(row.subject, id + index * 7, 'wide')
    // The first lessons are the trials: with 2 in the row, indexes 0 and 1 are. Without a number
    // there are none.
    const isTrial = index < (row.trials ?? 0)
    // The second lesson of course 101 is 101002. Ids stay apart as long as a course has fewer than
    // 1000 lessons.
    return { id: id * 1000 + index + 1, index, name, film, seconds: films[film].seconds, cover, isTrial }
  })
  // The length of the course is that of its lessons together, and a study of the whole course is
  // measured against it.
  const seconds = lessons.reduce((sum, lesson) => sum + lesson.seconds, 0)
  // VIP goes before a price: 2 is for VIPs or holders of a right, 1 has to be bought, 0 is free. A
  // price of 0 counts as free, too.
  const payType = row.vip ? 2 : Number(!!row.price)
  const cover = pictureOf(row.subject, id)
  const card = {
    id,
    name: row.name,
    cover_url: cover,
    thumb_url: cover,
    preview_cover_url: cover,
    pay_type: payType,
    difficulty: difficulties[row.level],
    node_total: lessons.length,
    tagNames: row.tags,
    course_duration: seconds,
  } satisfies ShortVideoCourse
  const { name, price, days } = row
  // The row stays with the course because sorting by plays and the details need fields that the
  // card lacks.
  return { row, id, kind: 0 as const, name, payType, price, days, seconds, lessons, card }
}

/** Courses of several lessons, each of which opens the next. */
export function systemCourses(studio: Studio) {
  const { get, post, day, use } = studio
  const courses = use(catalogue)
  const { isLocked } = use(enrolments)
  const { admit } = use(studies)
  const practised = use(practices)
  const collected = use(collections)
  const offered = use(offers)
  const { orderOf } = use(courseOrders)
  const { appleProduct } = use(payments)

  // `map` passes the index as position, which sets the id.
  const all = systemRows.map(courseOf)
  // Makes the courses known to the other areas, which look them up in the catalogue. `add` is
  // passed on its own and so runs without a `this`.
  all.forEach(courses.add)

  post<ShortVideoListRequest>('shortvideo/course/list', ({ body }) => {
    // An absent keyword becomes empty text, which every name includes. `filter` also makes a new
    // array, so the sorting below leaves `all` in the order of its ids.
    const found = all
      .filter(({ name }) => name.includes(body.keyword ?? ''))
      .filter(({ card }) => hasLabels(card, body.tag))
    // Without `sort` the courses stay in the order of their rows.
    if (body.sort) found.sort((a, b) => b.row.plays - a.row.plays)
    const cards = found.map(({ card }) => card)
    return paged(cards, body)
  })

  get('shortvideo/member/member/signin-info', ({ member }) => ({ id: member.id }))

  // Works without a member as well, so that a visitor sees the lessons and their locks. Minutes
  // are rounded to the nearest: 100 seconds say 2, and fewer than 30 say 0.
  const nodeOf = (viewer: Member | undefined, course: Course, lesson: Lesson): CourseNode => ({
    id: lesson.id,
    name: lesson.name,
    cover_url: lesson.cover,
    is_trial: Number(lesson.isTrial),
    lock: isLocked(viewer, course, lesson),
    stime: lesson.seconds,
    time: Math.round(lesson.seconds / 60),
    study: practised.lessonStudy(viewer, course, lesson),
  })

  get('shortvideo/course/detail', ({ viewer, query }): ShortVideoDetail => {
    // Course 103 is at index 2. The entry is taken from `all` rather than from the catalogue
    // because the answer needs its row.
    const course = all[courses.find(query.id, 0).id - firstSystemCourseId]!
    const { id, row, card } = course
    // The card is spread first and the details are added to it. Offer, practice, order and right
    // are each null if the viewer has none, so the app can tell by them what to show.
    return {
      ...card,
      banner_urls: [
        card.cover_url,
        ...(row.price ? [pictureOf('studio', id), pictureOf('group', id + 1)] : []),
      ],
      introduce_url: [pictureOf('props', id), pictureOf(row.subject, id + 50)],
      coach: row.coaches.map(courseCoach),
      nodes: course.lessons.map((lesson) => nodeOf(viewer, course, lesson)),
      cash_price: yuan(row.price ?? 0),
      discount_single: offered.describe(course, query.discount_single_id),
      apple_purchase_id: appleProduct(`lumora.course.${id}`, row.price ?? 0),
      effective_time: row.days,
      expiration_date: row.days ? day(row.days) : undefined,
      purchase_illustration: purchaseNotes,
      isCollect: collected.has(viewer, 0, id),
      practice: practised.describe(viewer, course),
      order: orderOf(viewer, course),
      user_course: use(rights).describe(viewer, course),
    }
  })

  /** Film and note are for those who may study the lesson. */
  function openLesson(member: Member, id: unknown) {
    const { course, lesson } = courses.findLesson(id)
    // Throws before any film or note is put together, for want of a right as well as for a lesson
    // that is still locked.
    admit(member, course, lesson)
    const note: LessonNote = { name: lesson.name, cover_url: lesson.cover, note: lessonNote(lesson.name) }
    return { course, lesson, note }
  }

  get('shortvideo/course/video', ({ member, query }): NodeVideo => {
    const { course, lesson, note } = openLesson(member, query.id)
    const { id, index, seconds, film } = lesson
    // The lesson's index starts at 0, while the number shown starts at 1.
    return { ...note, id, course_id: course.id, num: index + 1, stime: seconds, videos: renditionsOf(film) }
  })

  // A note needs the same access as the film, although it shows nothing of it.
  post<{ id: number }>('shortvideo/course/note', ({ member, body }) => openLesson(member, body.id).note)
}
