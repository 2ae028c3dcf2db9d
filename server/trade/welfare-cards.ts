/*
 * Lets members pay for classes with cards of one outside provider, either a fixed share of the
 * price or the whole of a welfare place. The terms depend on the class, the places left and what
 * the member has already had that day and month; they are worked out for the offer and again for
 * the order. Payment comes back as a means with check, take and giveBack, which change the card
 * balances and the list of places held in memory.
 */
import dayjs from 'dayjs'
import {
  channels,
  type CardProvider,
  type ConsumeCard,
  type ConsumeCardList,
} from '../../src/api/records/orders.ts'
import { refuse } from '../answers.ts'
import { classes } from '../booking/classes.ts'
import type { Studio } from '../core.ts'
import type { Member } from '../account/data/members.ts'
import {
  consumeRatio,
  demoWelfareCards,
  provider,
  welfarePlace,
  type WelfareCard,
} from './data/welfare-cards.ts'
import { yuan } from '../formats.ts'
import type { Means } from '../booking/means.ts'
import { members } from '../account/members.ts'
import { smsCodes } from '../account/sms-codes.ts'
import type { ScheduledClass } from '../booking/timetable.ts'

interface WelfarePayment {
  card_id: unknown
  order_type?: unknown
  verify_code?: string
}

/** Cards of an outside provider: they pay a part of a class, or all of one of its welfare places. */
export function welfareCards(studio: Studio) {
  const { get, post, now } = studio
  const { demo } = studio.use(members)
  const codes = studio.use(smsCodes)
  const timetable = studio.use(classes)

  // Copies, so that spending lowers the balance in this studio and leaves the demo data as it was.
  const cards = demoWelfareCards.map((card) => ({ ...card, owner: demo[card.of] }))
  /** The welfare places that members hold or had this month. */
  const places = cards.flatMap(({ owner, spent }) =>
    spent ? [{ member: owner, start: dayjs(now()).startOf('month').valueOf(), cents: spent }] : [],
  )
  // A new code replaces the member's earlier token, so the latest one is what gets checked.
  const sentCodes = new Map<Member, string>()

  const cardsOf = (member: Member | undefined) => cards.filter(({ owner }) => owner === member)

  /** `cents`: what it would pay. */
  const describe = ({ id, name, number, balance, codeFrom }: WelfareCard, cents: number): ConsumeCard => ({
    id,
    provider_id: provider.id,
    set_name: name,
    original_id: number,
    balance: yuan(balance),
    consume_amount: yuan(cents),
    exemption_amount: codeFrom && yuan(codeFrom),
  })

  get('card/member/card/can-consume', ({ member, query }): CardProvider & { can: boolean } => {
    const can = cardsOf(member).length > 0
    // A request that names no organisation counts as one that takes part.
    const takesPart = !query.org_id || Number(query.org_id) === provider.org
    return { biz_id: can && takesPart ? provider.biz_id : '', can, authorizable: !can && !!member.mobile }
  })

  /** One welfare place a day, and so much a month; after that cards pay a part like everywhere else. */
  function limitOf(member: Member, { start }: ScheduledClass): Pick<ConsumeCardList, 'error' | 'error_info'> {
    const held = places.filter((place) => place.member === member)
    // The month is that of the class, not of the booking, so a class next month draws on next
    // month's allowance.
    const month = held.filter((place) => dayjs(place.start).isSame(start, 'month'))
    // Reaching the limit exactly is allowed: with a price of 3000 and a limit of 9000, 6000
    // already held passes and 6001 doesn't. The month is tested before the day, so it is the one
    // reported when both are used up.
    if (month.reduce((sum, { cents }) => sum + cents, 0) + welfarePlace.price > welfarePlace.monthly) {
      return { error: 'consume_limited' }
    }
    const today = held.some((place) => dayjs(place.start).isSame(start, 'day'))
    return today ? { error: 'frequency_limited', error_info: { duration: '天' } } : {}
  }

  // Order type 2 is a welfare place at its own price, type 1 a share of the normal price: at a
  // ratio of 0.5, a class of 8800 gives 4400. A limit turns type 2 into type 1 but keeps its
  // error, so that the reason can be shown.
  function termsFor(member: Member, plan: ScheduledClass) {
    const limit = plan.welfare ? limitOf(member, plan) : {}
    const order_type = timetable.welfareLeft(plan) && !limit.error ? 2 : 1
    const single = order_type === 2 ? welfarePlace.price : Math.round(plan.course.price * consumeRatio)
    return { ...limit, order_type, single } as const
  }

  // Another provider or organisation, or a class that costs nothing, gets an empty list. Where a
  // card should pay 4400 and holds 3000, it pays 3000 and 1400 remain.
  function offeredFor(member: Member, plan: ScheduledClass, bizId?: string): ConsumeCardList {
    const takesPart = bizId === provider.biz_id && plan.hall.organization_id === provider.org
    if (!takesPart || !plan.course.price) return { cards: [] }
    const { single, ...terms } = termsFor(member, plan)
    return {
      ...terms,
      consume_ratio: consumeRatio * 100,
      cards: cardsOf(member).map((card) => ({
        ...describe(card, single),
        actual_consume_amount: yuan(Math.min(card.balance, single)),
        need_pay_amount: yuan(Math.max(0, single - card.balance)),
      })),
    }
  }

  post<{ card_id: number; provider_id: number }>('card/member/card/consume-vcode', ({ member, body }) => {
    const known = cardsOf(member).some(
      ({ id }) => id === Number(body.card_id) || provider.id === Number(body.provider_id),
    )
    if (!known) refuse(400, 'CARD_NOT_FOUND', '耗卡不存在')
    // The token stays on the server, and the member later sends just the code.
    sentCodes.set(member, codes.send('card_consume', member).sms_token)
    return { success: true }
  })

  const checkCode = (member: Member, code?: string) =>
    codes.check('card_consume', { sms_token: sentCodes.get(member), sms_code: code })

  return {
    cardsOf,
    offeredFor,
    describe,
    checkCode,
    /** What the places cost in cents, and the card as a way to pay a part of it. */
    payWith(member: Member, plan: ScheduledClass, count: number, asked: WelfarePayment) {
      const card: WelfareCard =
        cardsOf(member).find(({ id }) => id === Number(asked.card_id)) ??
        refuse(400, 'CARD_NOT_FOUND', '耗卡不存在')
      const { order_type, single, error } = termsFor(member, plan)
      // The last welfare place may have gone since the offer was shown. The order is then refused
      // instead of being charged on terms the member didn't choose; a missing type is refused too.
      if (order_type !== Number(asked.order_type)) {
        refuse(422, 'CARD_LIMIT', `公益席位已${error ? '达上限' : '约满'}，请返回重新选择`)
      }
      const isWelfare = order_type === 2
      if (isWelfare && count > 1) refuse(422, 'CARD_LIMIT', '公益席位每次仅限预约1人')

      // `take` and `giveBack` share this one object, because the list finds it again by identity.
      const place = { member, start: plan.start, cents: single }
      const means: Means = {
        channel: channels.welfareCard,
        amount: Math.min(card.balance, single * count),
        name: card.name,
        // The threshold is inclusive: with 5000 set, 5000 needs a code and 4999 doesn't. A card
        // without a threshold asks for none.
        check() {
          if (card.codeFrom && means.amount >= card.codeFrom) checkCode(member, asked.verify_code)
        },
        take() {
          card.balance -= means.amount
          if (isWelfare) places.push(place)
        },
        // Has to follow `take`, which put the place in the list. A welfare order is for one
        // person, so one return frees its whole place.
        giveBack(_, part) {
          card.balance += part
          if (isWelfare) places.splice(places.indexOf(place), 1)
        },
      }
      return { price: isWelfare ? single : plan.course.price * count, means, isWelfare }
    },
  }
}
