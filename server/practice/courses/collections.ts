/*
 * Keeps one list of marks for all members and answers whether, what and how much of it a member
 * has collected. A mark holds only member, kind and id; its card is looked up afresh whenever a
 * list is asked for. Areas with things outside the catalogue have to `offer` their cards before
 * marks of that kind can be added.
 */
import type { CollectedCourse, CollectKind } from '../../../src/api/FollowCourseApi.ts'
import type { Member } from '../../account/data/members.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { catalogue } from './catalogue.ts'

/**
 * Undefined says that there is no such thing, and sends the search on to the catalogue.
 */
type CardOf = (id: number) => object | undefined

/** Albums stand among the audios. */
const listedAs = (kind: CollectKind) => (kind === 4 ? 3 : kind)

/** What members have marked to find again: courses of the catalogue, and whatever else an area `offer`s. */
export function collections(studio: Studio) {
  const { get, post } = studio
  const courses = studio.use(catalogue)
  const offered = new Map<CollectKind, CardOf>()
  /** The latest first. */
  let marks: { member: Member; kind: CollectKind; id: number }[] = []
  const base = 'shortvideo/course-collect/member'

  // What an area offers goes before the catalogue, where kind and id must both fit.
  const cardOf = (kind: CollectKind, id: number) =>
    offered.get(kind)?.(id) ?? courses.all().find((one) => one.kind === kind && one.id === id)?.card

  // Kind and id may come as text from a request, hence the conversion. Without a member nothing is
  // found, as each mark has one.
  const find = (member: Member | undefined, kind: unknown, id: unknown) =>
    marks.find((mark) => mark.member === member && mark.kind === Number(kind) && mark.id === Number(id))

  const marksOf = (member: Member, kind: unknown) =>
    marks.filter((mark) => mark.member === member && mark.kind === Number(kind))

  function add(member: Member, kind: CollectKind, id: number) {
    // A kind or id that is missing from the request is NaN by now, matches no card and is refused
    // here too.
    if (!cardOf(kind, id)) refuse(400, 'COURSE_NOT_FOUND', '课程不存在')
    // Marking something twice keeps the first mark, in its old place.
    if (!find(member, kind, id)) marks.unshift({ member, kind, id })
  }

  post<CollectedCourse>(`${base}/create`, ({ member, body }) => {
    add(member, Number(body.course_type) as CollectKind, Number(body.course_id))
    return { success: true }
  })

  post<CollectedCourse>(`${base}/delete`, ({ member, body }) => {
    const taken = find(member, body.course_type, body.course_id)
    // Without such a mark `taken` is undefined and all marks stay, so deleting twice succeeds as
    // well.
    marks = marks.filter((mark) => mark !== taken)
    return { success: true }
  })

  post<CollectedCourse>(`${base}/status`, ({ member, body }) => ({
    status: !!find(member, body.course_type, body.course_id),
  }))

  /** Asked without a size, it answers them all. */
  get(`${base}/list`, ({ member, query }) => {
    const asked = Number(query.course_type)
    // Asking for 3 brings the marks of kinds 3 and 4; each entry still tells its own kind in
    // `course_type`.
    const own = marks.filter((mark) => mark.member === member && listedAs(mark.kind) === asked)
    // The spread comes first, so that the entry's own id replaces that of the card: course 204 is
    // listed as 9204, with 204 in `course_id`.
    const entries = own.map(({ kind, id }) => ({
      ...cardOf(kind, id),
      id: 9000 + id,
      course_id: id,
      course_type: kind,
    }))
    // The size of the query, where it has one, overrides the full length.
    return paged(entries, { size: entries.length, ...query })
  })

  return {
    add,
    has: (member: Member | undefined, kind: CollectKind, id: number) => !!find(member, kind, id),
    idsOf: (member: Member, kind: CollectKind) => marksOf(member, kind).map(({ id }) => id),
    offer: (kind: CollectKind, cards: CardOf) => void offered.set(kind, cards),
  }
}
