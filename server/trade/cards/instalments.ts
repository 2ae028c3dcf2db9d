/*
 * Keeps the contracts of cards that are paid period by period. Signing puts a card in the member's
 * hands with the first period's classes and days, and every later payment adds the next period to
 * that same card. The length of paidAt is the contract's progress: it picks the next period and
 * shows when all are paid. A renewal is quoted first, then placed as an order, and the card
 * changes only when that order delivers.
 */
import dayjs from 'dayjs'
import type { RenewalRequest } from '../../../src/api/CourseCardApi.ts'
import type { CourseCardDetail, RenewalInfo } from '../../../src/api/records/course-cards.ts'
import type { CreatedOrder, PriceCalculation } from '../../../src/api/records/orders.ts'
import type { Member } from '../../account/data/members.ts'
import { members } from '../../account/members.ts'
import { refuse } from '../../answers.ts'
import type { Call, Studio } from '../../core.ts'
import { serverTime, yuan } from '../../formats.ts'
import { cardOrders } from './card-orders.ts'
import { cardOffer, installmentItems, partOf, periodsOf } from './card-shop.ts'
import { courseCards, type HeldCard } from './course-cards.ts'
import type { CardOffer } from '../data/card-offers.ts'
import { welfareShares } from '../welfare-shares.ts'

interface Terms {
  offer: CardOffer
  periods: number
  /** Cents, like what a coupon or welfare cards took off the whole price at the signing. */
  deposit: number
  /**
   * Spread over the periods by partOf, so each period owes its price less its own part of this.
   */
  off: number
  /**
   * Decides which kind of discount a renewal shows, and bars welfare cards from paying for later
   * periods.
   */
  isOffByWelfare: boolean
}

interface Contract extends Terms {
  card: HeldCard
  /** When each period was paid. */
  paidAt: string[]
}

const base = 'hallcore/member/member/member-course-card-installments'
/** Days after a period's end in which the next can still be paid. */
const grace = 3

const daysAfter = (date: string, days: number) => dayjs(date).add(days, 'day').format('YYYY-MM-DD')

/**
 * The index counts from 0 and must stay below the number of periods, or there is no period to read
 * and this fails. The id joins card and period: card 12 with period number 2 gives 1202.
 */
function periodOf({ card, offer, periods, off }: Contract, index: number) {
  const period = periodsOf(offer, periods)[index]!
  const discount = partOf(off, periods, index)
  return { ...period, id: card.id * 100 + period.period, discount, owed: period.cents - discount }
}
/**
 * With two payments made this reads index 2, the third period. Ask only while a period is still
 * unpaid.
 */
const nextPeriod = (contract: Contract) => periodOf(contract, contract.paidAt.length)

/** Cards that are paid period by period: their contracts, and the renewal. */
export function instalments(studio: Studio) {
  const { post, day, now } = studio
  const { hold } = studio.use(courseCards)
  const { place } = studio.use(cardOrders)
  const shareOf = studio.use(welfareShares)
  const contracts: Contract[] = []

  // 2 is paid in full, 1 can be renewed, -1 has lapsed. Full payment is tested first, so a
  // finished contract stays 2 after its card runs out. A card that ended three days ago still
  // gives 1, one that ended four days ago gives -1.
  function statusOf({ card, periods, paidAt }: Contract) {
    if (paidAt.length === periods) return 2
    return card.until < day(-grace) ? -1 : 1
  }

  function renewalOf(contract: Contract): RenewalInfo {
    const { id, period, number, days, cents, discount, owed } = nextPeriod(contract)
    return {
      id,
      period,
      ...(number ? { number } : { days }),
      amount: yuan(cents),
      extends: discount ? [{ type: contract.isOffByWelfare ? 40 : 10 }] : [],
      discount_amount: yuan(discount),
      actual_amount: yuan(owed),
      end_date: daysAfter(contract.card.until, days),
      is_consume_card: contract.isOffByWelfare ? 0 : 1,
    }
  }

  function describe(contract: Contract): Partial<CourseCardDetail> {
    const { card, offer, periods, deposit, off, paidAt } = contract
    // The position of a payment in paidAt is the index of its period, so payments must stay in the
    // order they were made.
    const paid = paidAt.map((payment_at, index) => ({ ...periodOf(contract, index), payment_at }))
    const rest = paid.reduce((sum, { owed }) => sum - owed, offer.price - off)
    return {
      course_card_spec_id: offer.id,
      contract_status: statusOf(contract),
      contract_info: {
        period: paid.length,
        surplus_installment: periods - paid.length,
        end_date: card.until,
      },
      installments: periods,
      installment_list: installmentItems(offer, periods),
      performance_price: deposit ? yuan(deposit) : undefined,
      installment_info: {
        amount: yuan(offer.price),
        installments: periods,
        amount_paid: yuan(rest),
        created_at: paidAt[0]!,
      },
      renewal_info: statusOf(contract) === 1 ? renewalOf(contract) : undefined,
      renewal_records: paid.map(({ id, period, owed, payment_at }) => ({
        id,
        period,
        amount: yuan(owed),
        payment_at,
      })),
    }
  }

  /** The first period is paid: the card holds what that brings. */
  function sign(member: Member, terms: Terms, daysAgo = 0) {
    const { number, days } = periodsOf(terms.offer, terms.periods)[0]!
    // Both ends count as days of the card, hence the 1 taken off: 60 days begun 58 days ago end at
    // 60 - 1 - 58 = 1, tomorrow.
    const card = hold(member, {
      ...terms.offer.terms,
      bought: number,
      left: number ?? 0,
      days: [-daysAgo, days - 1 - daysAgo],
    })
    const contract = { ...terms, card, paidAt: [card.log.at(-1)!.created_at] }
    // A function, not a finished object, so that each reading reflects the payments made by then.
    card.contract = () => describe(contract)
    contracts.push(contract)
  }

  function renew(contract: Contract) {
    const { card } = contract
    // Must be read before the push to paidAt below, which moves the contract on to the following
    // period. Cards that run for a time have no number and add 0 classes.
    const { number = 0, days } = nextPeriod(contract)
    const created_at = serverTime(now())
    card.left += number
    // Counts from the card's old last day, not from the payment, so paying late within the grace
    // days wins no extra time.
    card.until = daysAfter(card.until, days)
    card.log.unshift({ type: 100, created_at, amount: number })
    contract.paidAt.push(created_at)
  }

  function quote({ member, body }: Call<RenewalRequest>) {
    // The status filter comes first because nextPeriod fails on a contract that is paid in full.
    // Only the id of the period now due matches, so the id of a paid period is refused.
    const contract =
      contracts
        .filter((one) => one.card.owner === member && statusOf(one) === 1)
        .find((one) => nextPeriod(one).id === Number(body.installments_id)) ??
      refuse(400, 'PERIOD_NOT_DUE', '该期已结清或签约已结束')
    if (contract.isOffByWelfare && body.consume_cards?.length) refuse(400, 'CARD_LIMIT', '本期已使用耗卡抵扣')
    const { owed: price } = nextPeriod(contract)
    const welfare = shareOf(member, contract.offer.terms, price, body)
    return { contract, welfare, price, owed: price - welfare.cents }
  }

  post<RenewalRequest>(`${base}/renew-price-calculate`, (asked): PriceCalculation => {
    const { welfare, price, owed } = quote(asked)
    const { cents, privileges } = welfare
    return { price: yuan(price), actual_total: yuan(owed), privilege_total: yuan(cents), privileges }
  })

  post<RenewalRequest>(`${base}/renew`, (asked): CreatedOrder => {
    const { contract, welfare, price, owed } = quote(asked)
    const { name, hall } = contract.offer.terms
    const order = place({
      member: asked.member,
      buys: 'period',
      name,
      hallId: hall,
      cents: owed,
      deliver() {
        welfare.take()
        // Looked at again on delivery: if the last period has been paid since the quote, renew
        // would find no period to add.
        if (statusOf(contract) !== 2) renew(contract)
      },
    })
    return { ...order, price: yuan(price), actual_total: yuan(owed) }
  })

  // The demo's contract: its first period ends tomorrow.
  const demoTerms = { offer: cardOffer(203), periods: 6, deposit: 30000, off: 0, isOffByWelfare: false }
  sign(studio.use(members).demo.plain, demoTerms, 58)

  return { sign }
}
