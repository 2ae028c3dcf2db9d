/*
 * Lets a recently joined member claim one learning pack and opens its courses and videos until one
 * common end. A claim passes through the checks, is noted in a map in memory, and then hands
 * rights to the course and video areas. Status and course list read that map afterwards, while the
 * contents are built anew on each request from the catalogue, the videos and the member's
 * progress.
 */
import type { GiftPackCourse, GiftPackKey, GiftPackStatus } from '../../src/api/MemberApi.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { filmOf } from '../media/library.ts'
import { catalogue, type Course } from '../practice/courses/catalogue.ts'
import { enrolments } from '../practice/courses/enrolments.ts'
import { rights } from '../practice/courses/rights.ts'
import { practiceLog } from '../practice/practice-log.ts'
import { describeVideo, videos } from '../practice/video/videos.ts'
import { viewing } from '../practice/video/viewing.ts'
import { giftPacks, packDays } from './data/gift-packs.ts'

const base = 'activity/member/gift'

/** The practice log's kind of a recorded class, and its status of one that was watched to the end. */
const recorded = 12
const completed = 1

/**
 * Own keys alone count, so an inherited name such as "toString" is refused like an unknown pack,
 * and so is a missing key.
 */
const packOf = (key: unknown) =>
  Object.hasOwn(giftPacks, String(key)) ? giftPacks[key as GiftPackKey] : refuse(400, 'NO_PACK', '礼包不存在')

/**
 * Rounded and capped at 100: 1 of 3 gives 33, and 130 of 120 gives 100. The whole must not be
 * zero, as 0 of 0 would give NaN.
 */
const percent = (part: number, whole: number) => Math.min(100, Math.round((100 * part) / whole))

/** The learning packs for new members, and who follows the official account that gives them out. */
export function gifts(studio: Studio) {
  const { get, post, use, now, day } = studio
  const { demo } = use(members)
  // Entries stay after `until` has passed, so a pack that has run out still bars its member from a
  // second one.
  const held = new Map<Member, { key: GiftPackKey; from: number; until: number }>()

  const isInvited = (member: Member) => member === demo.plain || member.created_at >= day(-30)

  // One completion keeps the progress at 100, whatever a later round has reached. Otherwise 3 of 8
  // lessons give 38, and no enrolment gives 0.
  function giftCourse(course: Course, member?: Member): GiftPackCourse {
    const { id, name, seconds, lessons, card } = course
    const enrolment = use(enrolments).find(member, course)
    const learn_progress = enrolment?.completeCount
      ? 100
      : percent(enrolment?.reached ?? 0, lessons.length || 1)
    const cover_url = card.cover_url ?? (card.preview_cover_url as string | undefined)
    return { id, name, cover_url, difficulty: card.difficulty, course_duration: seconds, learn_progress }
  }

  function giftVideo(id: number, member?: Member): GiftPackCourse {
    const video = use(videos).find(id)
    const { seconds } = filmOf(video.film)
    // The furthest single viewing counts, not the sum: 150 and 300 seconds of a 600-second film
    // give 50. A viewing to the end counts as the full length.
    const reached = (member ? use(practiceLog).of(member) : [])
      .filter(
        ({ course_type, properties }) => course_type === recorded && Number(properties?.video_id) === id,
      )
      .map(({ status, properties }) => (status === completed ? seconds : Number(properties?.play_time) || 0))
    const learn_progress = percent(Math.max(0, ...reached), seconds)
    return {
      id,
      name: video.title,
      cover_url: describeVideo(video).image,
      course_duration: seconds,
      learn_progress,
    }
  }

  const coursesOf = (key: unknown, member?: Member) =>
    Object.fromEntries(
      Object.entries(packOf(key)).map(([kind, ids]) => {
        if (kind === 'video') return [kind, ids.map((id) => giftVideo(id, member))]
        // Filtering the catalogue puts courses in its order, not the pack's, and drops ids it
        // doesn't know.
        const courses = use(catalogue)
          .all()
          .filter(({ id }) => ids.includes(id))
        return [kind, courses.map((course) => giftCourse(course, member))]
      }),
    )

  get('crm/member/member/subscribes', ({ member }) => (member === demo.plain ? [] : ['wechat_service']))

  /** Answers nothing where there is no pack to come. */
  post(`${base}/auto-receive-all`, ({ member }) => (isInvited(member) ? { key: 'newbie_pack' } : undefined))

  post(`${base}/pack-status`, ({ member }): GiftPackStatus | undefined => {
    const pack = held.get(member)
    if (!pack) return isInvited(member) ? { status: 0 } : undefined
    return {
      key: pack.key,
      status: 1,
      receive_time: serverTime(pack.from),
      expire_time: serverTime(pack.until),
    }
  })

  get(`${base}/detail-all`, ({ query }) => ({ items: coursesOf(query.key) }))

  // Every check comes before the first write, so a refused claim leaves neither an entry nor a
  // right behind.
  post<{ key: GiftPackKey }>(`${base}/receive-all`, ({ member, body: { key } }) => {
    const { video, ...courses } = packOf(key)
    if (held.has(member)) refuse(400, 'PACK_HELD', '每位会员只能解锁一个礼包')
    if (!isInvited(member)) refuse(400, 'NOT_NEW', '学习礼包仅限新会员领取')
    const until = now() + packDays * 24 * 3600_000
    held.set(member, { key: key!, from: now(), until })
    // All lists but `video` are taken for course ids, so a new kind of content has to be split off
    // above as well.
    for (const id of Object.values(courses).flat()) use(rights).grant(member, id, until)
    for (const id of video) use(viewing).give(member, id, until)
    return { success: true }
  })

  post(`${base}/course-list`, ({ member, body }) =>
    held.get(member)?.key === body.key ? coursesOf(body.key, member) : undefined,
  )
}
