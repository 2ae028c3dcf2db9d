/*
 * Answers what members ask about private coaches: the list, one coach, their courses, possible
 * starts and venues. Offers come from `coursesOf`, which joins the course catalogue with the
 * roster's prices for one mode. Routes about a single course go through `find`, which refuses a
 * course that the coach doesn't give in the mode asked for. Starts come from the diary, and no
 * state is kept here.
 */
import { classModes, type ClassMode } from '../../src/api/records/coaching.ts'
import type {
  CoachAvailability,
  CoachVenue,
  PrivateCoach,
  PrivateCoachDetail,
  PrivateCourseDetail,
  PrivateCourseInfo,
} from '../../src/api/records/private-classes.ts'
import { picture } from '../account/members.ts'
import { paged, refuse } from '../answers.ts'
import { hallOf } from '../booking/data/halls.ts'
import type { Studio } from '../core.ts'
import { serverTime, yuan } from '../formats.ts'
import { pictureOf } from '../media/library.ts'
import { payments } from '../trade/payments.ts'
import { privateCourses } from './data/private-courses.ts'
import { diary, type Span } from './diary.ts'
import { distanceBetween } from './distance.ts'
import { modeOf, type PrivateFields } from './private-wishes.ts'
import { directionNamesOf, priceOf, privateOrgId, roster, type RosterCoach } from './roster.ts'

const homeVisitKilometres = 10
/** What Apple sells costs more than at the studio. */
const appleRate = 1.1

const intervalOf = ({ start, end }: Span) => ({ start_at: serverTime(start), end_at: serverTime(end) })

/**
 * Four numbers in a row for each coach, without overlap: coach 2 gets 8 to 11, coach 3 gets 12 to
 * 15. A coach without a description has no pictures.
 */
const effectPicturesOf = ({ id, description }: RosterCoach) =>
  description ? [0, 1, 2, 3].map((number) => pictureOf('pair', id * 4 + number)) : []

/** What members see of the coaches: who there is, what they teach, when and where. */
export function coachFinder({ get, post, use, now }: Studio) {
  const coaches = use(roster)
  const { startsOn } = use(diary)
  const { appleProduct } = use(payments)

  /** The courses that a coach gives in a mode, at the coach's prices. */
  function coursesOf(coach: RosterCoach, mode: ClassMode): PrivateCourseInfo[] {
    return privateCourses.flatMap(({ id, name, minutes, rates, strength, introduction }) => {
      // No price means that the coach doesn't give the course in this mode, so it drops out of the
      // result.
      const cents = priceOf(coach, id, mode)
      if (cents === undefined) return []
      // Rounded because the factor can leave a fraction of a cent: 19900 becomes 21890. Only
      // online courses carry this price.
      const appleCents = Math.round(cents * appleRate)
      return {
        course_id: id,
        course_name: name,
        duration: minutes,
        duration_rate: rates,
        strength,
        introduction,
        price: yuan(cents),
        current_status: 1,
        onsite_distance_limit: homeVisitKilometres,
        ...(mode === classModes.online && {
          apple_price: yuan(appleCents),
          apple_product_id: appleProduct(`lumora.private.${coach.id}.${id}`, appleCents),
        }),
      }
    })
  }

  // A difference of calendar years: 0 throughout the first year, whatever the month.
  const yearsOf = ({ since }: RosterCoach) => new Date(now()).getFullYear() - since

  function find(asked: PrivateFields) {
    const coach = coaches.find(asked.coach_id)
    // Ids from a query are text, hence `Number`. A missing id becomes NaN, equals no course and is
    // refused.
    const course =
      coursesOf(coach, modeOf(asked)).find(({ course_id }) => course_id === Number(asked.course_id)) ??
      refuse(400, 'COURSE_NOT_FOUND', '教练暂未开设该课程')
    return { coach, course }
  }

  /** With the member's place, the nearest come first. */
  get('hall/course/index/coach/private-coach', ({ query }) => {
    const { hall_id, class_mode = '', keyword = '', gender, class_direction, province, member_point } = query
    // Several modes may come separated by commas. An empty `class_mode` still gives one entry, so
    // `modeOf` is asked once and can go by `hall_id`.
    const modes = class_mode.split(',').map((class_mode) => modeOf({ class_mode, hall_id }))
    // A course given in two of the modes appears twice, once at each price; the search and the
    // lowest price below can both work with that.
    const offersOf = (coach: RosterCoach) => modes.flatMap((mode) => coursesOf(coach, mode))
    const namesOf = (coach: RosterCoach) => [coach.name, ...offersOf(coach).map((one) => one.course_name)]
    // Without the member's place every distance is 0, and the stable sort keeps the roster's
    // order.
    const away = ({ address }: RosterCoach) => distanceBetween(member_point, address?.longitude_latitude) ?? 0

    // The first filter has a second use: it guarantees an offer, without which `Math.min` would
    // give Infinity as the price. It also makes a new array, so sorting leaves the roster's own
    // order alone.
    const rows = coaches.all
      .filter((coach) => offersOf(coach).length)
      .filter((coach) => namesOf(coach).some((name) => name.includes(keyword.trim())))
      .filter((coach) => !gender || coach.gender === Number(gender))
      .filter((coach) => !class_direction || coach.directionIds.includes(Number(class_direction)))
      .filter((coach) => !province || coach.address?.province_id === Number(province))
      .sort((a, b) => (modes.includes(classModes.online) ? 0 : away(a) - away(b)))
      .map((coach): PrivateCoach => ({
        coach_id: coach.id,
        coach_name: coach.name,
        avatar: picture(coach.avatar),
        gender: coach.gender,
        teaching_year: yearsOf(coach) ? `${yearsOf(coach)}年` : null,
        class_direction: directionNamesOf(coach).join('、'),
        price: Math.min(...offersOf(coach).map(({ price }) => Number(price))).toFixed(2),
        profile: coach.profile,
      }))
    return paged(rows, query)
  })

  get('hall/course/index/coach/detail', ({ query }): PrivateCoachDetail => {
    const coach = coaches.find(query.id)
    return {
      name: coach.name,
      avatar: picture(coach.avatar),
      coach_score: coach.score,
      coach_address: coach.address?.full_address,
      distance: distanceBetween(query.member_point, coach.address?.longitude_latitude),
      teaching_year: yearsOf(coach),
      class_directions: directionNamesOf(coach).join('、'),
      profile: coach.profile,
      description: coach.description,
      display_pics_url: coach.photos.map(picture),
      effect_pics_url: effectPicturesOf(coach),
    }
  })

  get('hall/course/index/coach/private-course', ({ query }) =>
    coursesOf(coaches.find(query.coach_id), modeOf(query)),
  )

  get('hall/course/index/coach/coach-course-detail', ({ query }): PrivateCourseDetail => {
    const { coach, course } = find(query)
    return {
      course_info: course,
      coach_info: {
        id: coach.id,
        name: coach.name,
        avatar: picture(coach.avatar),
        organization_id: hallOf(query.hall_id)?.organization_id ?? privateOrgId,
        effect_pics: effectPicturesOf(coach),
      },
    }
  })

  get('hall/course/index/coach/coach-unavailable-time', ({ query }): CoachAvailability => {
    const { coach, course } = find(query)
    // In ms, from whole minutes: 60 minutes at 1.5 are 90, and 45 at 1.5 are 67.5, rounded to 68.
    // Without a rate the course has its plain length.
    const length = Math.round(course.duration * Number(query.duration_rate ?? 1)) * 60_000
    const { hours, first, last, taken, isClosed } = startsOn(coach, query.date ?? '', modeOf(query), length)
    // A closed day still names its hours, all of them taken: in person the app lists them, and has no other word for it.
    const wholeDay = { start: hours.start - length, end: hours.end }
    // On a closed day `first` may lie after `last`, so the interval begins at the opening hour
    // instead. `wholeDay` begins one length before that, as the diary's taken spans do, because a
    // start on the edge of a span counts as free. For 60 minutes it runs from 06:00 to 22:00 and
    // so covers 07:00 itself.
    return {
      ...intervalOf({ start: isClosed ? hours.start : first, end: last }),
      unavailable_time: (isClosed ? [wholeDay] : taken).map(intervalOf),
      order_time_limit: isClosed,
    }
  })

  post<{ coach_id: number; member_point: string }>(
    'hall/course/index/coach/coach-store-address',
    ({ body }): CoachVenue[] =>
      coaches.find(body.coach_id).venues.map((venue) => ({
        ...venue,
        distance: distanceBetween(body.member_point, venue.longitude_latitude),
      })),
  )
}
