/*
 * Keeps the cards that members hold and lets classes be paid for with them. They sit in one list,
 * which begins with the demo cards and grows through hold; the routes read from it what belongs to
 * the member who asks. For a class, usableFor offers the choice of cards and payWith pays with one
 * of them. Taking and giving back both go through change, so that uses, classes left and log stay
 * in step.
 */
import { channels } from '../../../src/api/records/orders.ts'
import dayjs from 'dayjs'
import type { CardUseLog } from '../../../src/api/CourseCardApi.ts'
import type { CourseCard, CourseCardDetail, CourseCardFilter } from '../../../src/api/records/course-cards.ts'
import type { UsableCard } from '../../../src/api/records/classes.ts'
import { paged, refuse } from '../../answers.ts'
import { describeRules, objection, usesFor, type RuledCard } from './card-rules.ts'
import type { Studio } from '../../core.ts'
import { demoCards, type SoldCard } from '../data/cards.ts'
import { hallOf, isOnline, organizations } from '../../booking/data/halls.ts'
import type { Member } from '../../account/data/members.ts'
import { serverTime } from '../../formats.ts'
import type { Means } from '../../booking/means.ts'
import { members } from '../../account/members.ts'
import type { ScheduledClass } from '../../booking/timetable.ts'

/**
 * This is the live record: change edits left, uses and log in place, and hold hands its caller the
 * same object, not a copy.
 */
export interface HeldCard extends RuledCard {
  id: number
  owner: Member
  log: CardUseLog[]
  /** Of a card that is paid in instalments. */
  contract?: () => Partial<CourseCardDetail>
}

const logTypes = { booked: 80, cancelled: -80, queued: 90, left: -90 }

/** The members' course cards, and what each may pay for. */
export function courseCards(studio: Studio) {
  const { get, post, now, day } = studio
  const { demo } = studio.use(members)

  /** A card that has been used tells of it, the latest first. */
  function pastUses({ bought = 0, left, days: [from, until] }: SoldCard): CardUseLog[] {
    // Spreads past uses evenly from the first day to today, or to the last day if that is earlier.
    // From day -30 with 2 of 10 classes used, the step is 30 / 3 = 10, which puts them at -20 and
    // -10.
    const step = (Math.min(until, 0) - from) / (bought - left + 1)
    const used = Array.from({ length: bought - left }, (_, index) => ({
      type: logTypes.booked,
      created_at: day(from + Math.floor(step * (index + 1)), '18:05'),
      amount: -1,
    }))
    return [
      { type: 10, created_at: from ? day(from, '10:20') : serverTime(now()), amount: bought },
      ...used,
    ].reverse()
  }

  const held: HeldCard[] = []
  function hold(owner: Member, card: SoldCard) {
    const {
      left,
      days: [from, until],
      status = 10,
      ...terms
    } = card
    // Cards stay in the list even when they have run out, as the next id comes from its length.
    held.push({
      id: 3001 + held.length,
      owner,
      terms,
      // A card runs out by the clock.
      get status() {
        // Worked out at each reading, so a later change of until counts at once. The last day
        // itself is still valid, and a status other than 10, such as a leave, never turns into
        // -40.
        return status === 10 && this.until < day(0) ? -40 : status
      },
      left,
      from: day(from),
      until: day(until),
      uses: new Map(),
      log: pastUses(card),
    })
    return held.at(-1)!
  }
  // The owner's name is split off, or hold would keep it among the terms.
  demoCards.forEach(({ of, ...card }) => hold(demo[of], card))

  // Type 1 shows the classes left, other types the days left with today included: 1 on the last
  // day, 0 after it.
  const balanceOf = ({ terms, left, until }: HeldCard) =>
    terms.type === 1 ? left : Math.max(0, dayjs(until).diff(day(0), 'day') + 1)

  const brief = (card: HeldCard): CourseCard => ({
    id: card.id,
    organization_id: card.terms.org,
    organization: organizations[card.terms.org]!,
    hall_id: card.terms.hall,
    name: card.terms.name,
    card_no: `LM${card.from.slice(0, 4)}${card.id}`,
    type: card.terms.type,
    balance: balanceOf(card),
    status: card.status,
  })

  const ownCard = (member: Member, id: unknown) =>
    held.find((card) => card.owner === member && card.id === Number(id)) ??
    refuse(400, 'CARD_NOT_FOUND', '课程卡不存在')

  post<CourseCardFilter>('hall/member/member/course-card/list', ({ member, body }) => {
    const hall = hallOf(body.hall_id)
    // A card for private classes pays for them online and in person.
    const fitsMode = ({ terms }: HeldCard) =>
      !body.mode || terms.courseType === 2 || (String(body.mode) === '2') === isOnline(terms.hall)
    // A request without is_available gets the cards whose status isn't 10.
    return held
      .filter(({ owner }) => owner === member)
      .filter((card) => (card.status === 10) === (body.is_available ?? false))
      .filter(fitsMode)
      .filter(({ terms }) => !hall || terms.org === hall.organization_id)
      .filter(({ terms }) => !body.course_type || terms.courseType === Number(body.course_type))
      .map(brief)
  })

  get('hall/member/member/course-card/detail', ({ member, query }): CourseCardDetail => {
    const card = ownCard(member, query.id)
    const { terms, from, until } = card
    // The contract is spread last, so that its values replace the zeros above it.
    return {
      ...brief(card),
      course_card_type: terms.type,
      lost_effective: card.status !== 10,
      start_date: from,
      end_date: until,
      introduction: terms.introduction,
      ...describeRules(terms),
      contract_status: 0,
      course_card_spec_id: 0,
      ...card.contract?.(),
    }
  })

  post<{ id: number; page: number; size: number }>(
    'hall/member/member/course-card/employ-log',
    ({ member, body }) => paged(ownCard(member, body.id).log, body),
  )

  /** Those on leave too, so that nobody misses them. */
  function usableFor(member: Member, plan: ScheduledClass) {
    // A card on leave would fail objection by its status, so it is matched by organisation and
    // course type alone.
    const fits = ({ terms }: HeldCard) =>
      terms.org === plan.hall.organization_id && terms.courseType === plan.course.type
    return held
      .filter((card) => card.owner === member)
      .filter((card) => (card.status === -30 ? fits(card) : !objection(card, plan, 1, now())))
      .map((card): UsableCard => ({
        id: card.id,
        name: card.terms.name,
        card_no: brief(card).card_no!,
        type: card.terms.type,
        max_companion: card.terms.persons,
        leave: card.status === -30,
      }))
  }

  return {
    usableFor,
    /** The member has bought a card. */
    hold,
    payWith(member: Member, id: unknown, plan: ScheduledClass, places: number): Means {
      const card = ownCard(member, id)
      // The rules are checked here, when the means is made, and for the real number of places, as
      // usableFor asks about just one. Taking doesn't check them again.
      const problem = objection(card, plan, places, now())
      if (problem) refuse(422, 'CARD_LIMIT', problem)

      // The difference is negative on taking: 2 uses arrive as -2, so places goes from 0 to 2 and
      // left falls by 2. Giving 1 back leaves places at 1.
      function change(event: keyof typeof logTypes, difference: number) {
        const use = card.uses.get(plan.id) ?? { start: plan.start, places: 0 }
        use.places -= difference
        // A class with nothing left on it has to leave the map, or objection would still count it
        // towards the card's limits.
        if (use.places) card.uses.set(plan.id, use)
        else card.uses.delete(plan.id)
        if (card.terms.type === 1) card.left += difference
        card.log.unshift({ type: logTypes[event], created_at: serverTime(now()), amount: difference })
      }
      // Uses are charged, not places: 2 places at a rate of 1.5 take 2 * 2 = 4.
      const uses = usesFor(plan, places)
      return {
        channel: channels.courseCard,
        amount: uses,
        name: card.terms.name,
        take: (event) => change(event, -uses),
        giveBack: (event, part) => change(event, part),
      }
    },
  }
}
