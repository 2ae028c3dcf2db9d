import { agenda } from '../agenda.ts'
import { giveBack, type Booking } from './booking.ts'
import { classes } from './classes.ts'
import type { Studio } from '../core.ts'
import type { ScheduledClass } from './timetable.ts'
import { visits } from './visits.ts'

/** As long as members wait for a class, somebody outside the demo gives a place up this often. */
const queueMoves = 2 * 60_000

/** Who gets a place in a class, and who waits for one. */
export function places(studio: Studio) {
  const { now } = studio
  const { at } = studio.use(agenda)
  const { seats, free, welfareLeft } = studio.use(classes)
  const { add: addVisit, isNew } = studio.use(visits)
  /** By class, first come first. */
  const queues = new Map<number, Booking[]>()
  const queueOf = ({ id }: ScheduledClass) => queues.get(id) ?? []

  /** Gives a booking its places when the class still has them. */
  function allot(booking: Booking, time = now()) {
    const { plan, member, held, quote } = booking
    if (time >= plan.start || free(plan, member) < held) return false
    if (quote.isWelfare && !welfareLeft(plan)) return false
    const taken = seats(plan)
    booking.asNew = isNew(member, plan.hall.id) ? Math.min(held, plan.newcomers - taken.newcomers) : 0
    taken.taken += held
    taken.newcomers += booking.asNew
    if (quote.isWelfare) taken.welfare += 1
    booking.status = 20
    addVisit(member, plan.hall.id)
    return true
  }

  function release(booking: Booking, count: number) {
    const { plan, held, quote } = booking
    const taken = seats(plan)
    const asNew = Math.min(booking.asNew, held - count)
    taken.taken -= count
    taken.newcomers -= booking.asNew - asNew
    if (quote.isWelfare) taken.welfare -= 1
    booking.asNew = asNew
    giveBack(booking, 'cancelled', count)
    if (!booking.held) booking.status = -20
    moveUp(plan)
  }

  function queue(booking: Booking) {
    const { plan, held } = booking
    booking.status = 10
    seats(plan).waiting += held
    at(plan.start, () => leaveQueue(booking))
    if (!queues.has(plan.id)) at(now() + queueMoves, (time) => somebodyLeaves(plan, time))
    queues.set(plan.id, [...queueOf(plan), booking])
  }

  function somebodyLeaves(plan: ScheduledClass, time: number) {
    if (!queueOf(plan).length) return void queues.delete(plan.id)
    seats(plan).taken -= 1
    moveUp(plan, time)
    at(time + queueMoves, (next) => somebodyLeaves(plan, next))
  }

  function moveUp(plan: ScheduledClass, time?: number) {
    for (const booking of queueOf(plan)) if (allot(booking, time)) drop(booking)
  }

  function drop(booking: Booking) {
    const { plan, held } = booking
    seats(plan).waiting -= held
    queues.set(
      plan.id,
      queueOf(plan).filter((one) => one !== booking),
    )
  }

  /** Also when the class begins and nobody made room. */
  function leaveQueue(booking: Booking) {
    if (booking.status !== 10) return
    drop(booking)
    giveBack(booking, 'left')
    booking.status = -10
  }

  return {
    allot,
    release,
    queue,
    leaveQueue,
    /** 1 is next. */
    positionOf: (booking: Booking) => queueOf(booking.plan).indexOf(booking) + 1,
  }
}
