/*
 * Keeps the members' course cards in memory, lists them, and decides whether one may pay for a
 * class. Requests find cards by owner, and statusOf and balanceOf work out what depends on today.
 * A booking goes through payWith, which asks objection first and then hands back a Means; its take
 * and giveBack change the card's uses, balance and log together. The limits on later bookings are
 * counted from those uses, so all changes should go through there.
 */
import dayjs from 'dayjs'
import type {
  CardUseLog,
  CourseCard,
  CourseCardDetail,
  CourseCardFilter,
  TimeLimit,
} from '../src/api/CourseCardApi.ts'
import type { UsableCard } from '../src/api/HallCourseApi.ts'
import { paged, refuse } from './answers.ts'
import { classes } from './classes.ts'
import type { Studio } from './core.ts'
import { demoCards, type CardTerms } from './data/cards.ts'
import { halls, isOnline } from './data/halls.ts'
import type { Member } from './data/members.ts'
import { members } from './members.ts'
import type { Means } from './means.ts'
import { serverTime } from './time.ts'
import type { ScheduledClass } from './timetable.ts'

interface HeldCard {
  id: number
  owner: Member
  terms: CardTerms
  /**
   * The status as stored: 10 is usable, -30 is on leave. Expiry is never written here, so read it
   * through statusOf unless the stored value is what matters.
   */
  status: number
  /**
   * Counts down only on cards of type 1; the others are limited by their dates.
   */
  left: number
  /** First and last day, "2030-01-31". */
  from: string
  until: string
  /** What it pays for, by class. */
  uses: Map<number, { start: number; places: number }>
  /**
   * Newest entry first.
   */
  log: CardUseLog[]
}

/**
 * The type that a log entry carries for each event. The keys are also the events that change
 * accepts, and "left" here is an event, not the card's balance.
 */
const logTypes = { booked: 80, cancelled: -80, queued: 90, left: -90 }
const cycles = { day: '每天', week: '每周', month: '每月' }

/** The members' course cards, and what each may pay for. */
export function courseCards(studio: Studio) {
  const { get, post, now, day } = studio
  const { demo } = studio.use(members)
  const timetable = studio.use(classes)

  const held = demoCards.map(({ of, left, days: [from, until], status = 10, ...terms }, index): HeldCard => {
    const bought = { type: 10, created_at: day(from, '10:20'), amount: left }
    return {
      id: 3001 + index,
      owner: demo[of],
      terms,
      status,
      left,
      from: day(from),
      until: day(until),
      uses: new Map(),
      log: [bought],
    }
  })

  // Dates written year first compare correctly as text. The last day itself still counts, and only
  // a card with status 10 turns into -40 once that day is past.
  const statusOf = (card: HeldCard) => (card.status === 10 && card.until < day(0) ? -40 : card.status)
  // Places left for type 1, otherwise days left with today included: on 2030-01-30 a card until
  // 2030-01-31 has 1 + 1 = 2. After the last day it stays at 0.
  const balanceOf = ({ terms, left, until }: HeldCard) =>
    terms.type === 1 ? left : Math.max(0, dayjs(until).diff(day(0), 'day') + 1)

  /** Why a card can't pay for so many places of a class; nothing when it can. */
  function objection(card: HeldCard, { id, course, hall, start }: ScheduledClass, places: number) {
    const { org, courseType, type, persons, ahead = Infinity, classLimit, timeLimit } = card.terms
    // The class being booked is left out, so more places in it don't count as another class
    // against the limits below.
    const others = [...card.uses].filter(([planId]) => planId !== id).map(([, use]) => use.start)
    if (statusOf(card) !== 10) return '该课程卡当前不可用'
    if (org !== hall.organization_id || courseType !== course.type) return '该课程卡不适用于本课程'
    if (card.from > serverTime(start).slice(0, 10) || card.until < serverTime(start).slice(0, 10))
      return '上课日期不在该课程卡的有效期内'
    if (type === 1 && card.left < places) return '该课程卡剩余次数不足'
    if (places > persons) return `该课程卡每次最多预约${persons}人`
    // Only classes still to come count. With ahead at 3, three other upcoming classes refuse a
    // fourth; without a limit Infinity never does.
    if (others.filter((time) => time > now()).length >= ahead) return `该课程卡最多可提前预约${ahead}节课`
    if (timeLimit?.length && !timeLimit.some((limit) => covers(limit, start))) return '该课程卡不适用于本时段'
    const cycle = classLimit?.cycle_type
    if (cycle && others.filter((time) => sameCycle(time, start, cycle)).length >= classLimit.count)
      return `该课程卡${cycles[cycle]}最多可上${classLimit.count}节课`
  }

  const brief = (card: HeldCard): CourseCard => ({
    id: card.id,
    organization_id: card.terms.org,
    organization: halls.find(({ organization_id }) => organization_id === card.terms.org)!.organization,
    hall_id: card.terms.hall,
    name: card.terms.name,
    card_no: `LM${day(0).slice(0, 4)}${String(card.id).padStart(6, '0')}`,
    type: card.terms.type,
    balance: balanceOf(card),
    status: statusOf(card),
  })

  // Someone else's card is refused just like one that doesn't exist. Callers need no check for
  // undefined, as refuse ends the request.
  const ownCard = (member: Member, id: unknown) =>
    held.find((card) => card.owner === member && card.id === Number(id)) ??
    refuse(400, 'CARD_NOT_FOUND', '课程卡不存在')

  post<CourseCardFilter>('hall/member/member/course-card/list', ({ member, body }) => {
    const hall = halls.find(({ id }) => id === Number(body.hall_id))
    // Without is_available the list holds the cards that can't be used, not all of them.
    return held
      .filter(({ owner }) => owner === member)
      .filter((card) => (statusOf(card) === 10) === (body.is_available ?? false))
      .filter(({ terms }) => !body.mode || (String(body.mode) === '2') === isOnline(terms.hall))
      .filter(({ terms }) => !hall || terms.org === hall.organization_id)
      .filter(({ terms }) => !body.course_type || terms.courseType === Number(body.course_type))
      .map(brief)
  })

  get('hall/member/member/course-card/detail', ({ member, query }): CourseCardDetail => {
    const card = ownCard(member, query.id)
    const { terms, from, until } = card
    return {
      ...brief(card),
      course_card_type: terms.type,
      lost_effective: statusOf(card) !== 10,
      start_date: from,
      end_date: until,
      introduction: terms.introduction,
      course_type: terms.courseType,
      max_companion: terms.persons,
      max_order: terms.ahead,
      class_limit: terms.classLimit && JSON.stringify(terms.classLimit),
      time_limit: terms.timeLimit && JSON.stringify(terms.timeLimit),
      contract_status: 0,
      course_card_spec_id: 0,
    }
  })

  post<{ id: number; page: number; size: number }>(
    'hall/member/member/course-card/employ-log',
    ({ member, body }) => paged(ownCard(member, body.id).log, body),
  )

  get('hall/course/member/course-plan-order/member-course-cards-available', ({ member, query }) => {
    const plan = timetable.find(query.course_plan_id)
    const fits = ({ terms }: HeldCard) =>
      terms.org === plan.hall.organization_id && terms.courseType === plan.course.type
    // A card on leave would fail objection by its status, so it only has to fit the studio and
    // course type, and is then marked with leave.
    return held
      .filter((card) => card.owner === member)
      .filter((card) => (card.status === -30 ? fits(card) : !objection(card, plan, 1)))
      .map((card): UsableCard => ({
        id: card.id,
        name: card.terms.name,
        card_no: brief(card).card_no,
        type: card.terms.type,
        max_companion: card.terms.persons,
        leave: card.status === -30,
      }))
  })

  return {
    payWith(member: Member, id: unknown, plan: ScheduledClass, places: number): Means {
      const card = ownCard(member, id)
      // The only check: take and giveBack don't repeat it.
      const problem = objection(card, plan, places)
      if (problem) refuse(400, 'CARD_LIMIT', problem)

      // The difference is seen from the card, negative when places are taken. Taking 2 from 10
      // leaves 8 and records 2 places for the class; giving 1 back makes that 9 and 1. At 0 places
      // the use is deleted, so the class no longer counts towards the limits.
      function change(event: keyof typeof logTypes, difference: number) {
        const use = card.uses.get(plan.id) ?? { start: plan.start, places: 0 }
        use.places -= difference
        if (use.places) card.uses.set(plan.id, use)
        else card.uses.delete(plan.id)
        if (card.terms.type === 1) card.left += difference
        card.log.unshift({ type: logTypes[event], created_at: serverTime(now()), amount: difference })
      }
      return {
        channel: 10,
        amount: places,
        name: card.terms.name,
        take: (event) => change(event, -places),
        giveBack: (event, part) => change(event, part),
      }
    },
  }
}

/**
 * Only the start of a class is tested, and both ends of the span are included. Times compare as
 * text, so limits need the form "08:30". Sunday is 7 here, where dayjs says 0.
 */
function covers({ cycle_type, week_day, month_day, start_time, end_time }: TimeLimit, moment: number) {
  const at = dayjs(moment)
  const time = at.format('HH:mm')
  if (cycle_type === 'week' && (at.day() || 7) !== week_day) return false
  if (cycle_type === 'month' && at.date() !== month_day) return false
  return time >= start_time && time <= end_time
}

/** Weeks begin on Monday. */
function sameCycle(a: number, b: number, cycle: 'day' | 'week' | 'month') {
  // For weeks, goes back to the Monday: 0 days from a Monday, 6 from a Sunday. Two moments share a
  // week when their Mondays are the same day.
  const first = (moment: number) =>
    cycle === 'week' ? dayjs(moment).subtract((dayjs(moment).day() + 6) % 7, 'day') : dayjs(moment)
  return first(a).isSame(first(b), cycle === 'week' ? 'day' : cycle)
}
