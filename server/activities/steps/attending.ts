/*
 * Holds the rules for being present: signing in at a place, joining live classes and uploading a
 * daily picture. Handlers write times and pictures onto the registration, and `describe` and
 * `endsAt` read them back, so a step's state follows from the registration, the plan and the
 * current time. Showing a code is the exception, as merely asking about the step records an
 * arrival, set a little in the future.
 */
import dayjs from 'dayjs'
import type { BatchClass } from '../../../src/api/records/activities.ts'
import { refuse } from '../../answers.ts'
import { serverTime } from '../../formats.ts'
import { certificateFor } from '../../media/library.ts'
import { describeLesson, isSignInOpen } from '../lessons.ts'
import type { Registration } from '../registration.ts'
import { day, hour, stageIdOf, type LiveClass, type StepOf } from '../plan.ts'
import type { StepRules, Visit } from './rules.ts'

/** Demo only: so long after a member begins to show their code, somebody has scanned it. */
const staffScansAfter = 3000
const recordingKept = 7 * day
export const coursewareId = 1

const checkInfo = ({ plan, step, registration }: Visit, at: number | undefined, roomId?: number) =>
  at
    ? {
        check_time: serverTime(at),
        class_room_id: roomId,
        activity_id: plan.id,
        stage_id: stageIdOf(plan, step),
        activity_user_id: registration.id,
      }
    : undefined

/** Whoever asks after this step is holding their code up. */
export function showCode({ step, registration, now }: Visit) {
  // Asking again must not push the scan further off, so the first time stands. Until it comes,
  // `arrivedAt` lies ahead of now, and readers have to compare the two.
  if (step.type === 'check_in' && step.by === 'show_code') registration.arrivedAt ??= now + staffScansAfter
}

export const checkIn: StepRules<'check_in'> = {
  endsAt: ({ registration }) => registration.arrivedAt,
  describe(visit) {
    // Infinity makes a missing arrival fail the comparison below just as a scan still to come
    // does, so `check_info` stays undefined in both cases.
    const { arrivedAt = Infinity } = visit.registration
    return {
      check_set: { type: visit.step.by },
      check_info: checkInfo(visit, arrivedAt <= visit.now ? arrivedAt : undefined),
    }
  },
  handle({ plan, step, registration, now }) {
    if (step.by === 'show_code') refuse(400, 'SHOW_CODE', '请向工作人员出示二维码')
    // For an activity that starts at 14:00, signing in opens at 12:00.
    if (now < plan.held[0] - 2 * hour) refuse(400, 'TOO_EARLY', '活动开始前2小时才能签到')
    registration.arrivedAt = now
  },
}

type ClassVisit = Visit<StepOf<'attend_class' | 'batch_attend_class'>>

/**
 * Takes the last in the list, not the latest end, so classes have to be listed in order of time.
 */
const lastEnd = ({ step }: ClassVisit) => step.classes.at(-1)!.end

function attend({ step, registration, now }: ClassVisit, { course_id }: Record<string, unknown>) {
  // The comparison is strict: class ids are numbers, so the same id sent as a string finds no
  // class.
  const held = step.classes.find(({ id }) => id === course_id) ?? refuse(400, 'NO_CLASS', '课程不存在')
  if (!isSignInOpen(held, now)) refuse(400, 'NOT_NOW', '不在签到时间内')
  // Signing in twice keeps the first time.
  if (!registration.attended.has(held.id)) registration.attended.set(held.id, now)
}

/**
 * The outer times span the whole step, from the first class to the last; those in `course_info`
 * belong to the one class given.
 */
function describeClass(visit: ClassVisit, held: LiveClass) {
  const { coach_name, start_time, end_time } = describeLesson(held)
  return {
    start_time: serverTime(visit.step.classes[0]!.start),
    end_time: serverTime(lastEnd(visit)),
    check_info: checkInfo(visit, visit.registration.attended.get(held.id), held.id),
    course_info: {
      course_name: held.title,
      coach_name,
      start_time,
      end_time,
      is_course_over: held.end < visit.now,
    },
  }
}

const checkSet = ({ id, notice }: LiveClass) => ({
  course_id: id,
  courseware_id: coursewareId,
  description: notice,
})

export const attendClass: StepRules<'attend_class'> = {
  endsAt: lastEnd,
  describe(visit) {
    const [held] = visit.step.classes
    return { ...describeClass(visit, held), check_set: checkSet(held) }
  },
  handle: attend,
}

export const attendCamp: StepRules<'batch_attend_class'> = {
  endsAt: lastEnd,
  // With A over and B and C still to end, the list is B, C, A, and B is the class described at the
  // top. Once all are over, the original order returns.
  describe(visit) {
    const { step, registration, now } = visit
    // The app signs in to the first of the list, and opens the chat of the last: those that are over go behind.
    const classes = [
      ...step.classes.filter(({ end }) => end >= now),
      ...step.classes.filter(({ end }) => end < now),
    ]
    const check_set = classes.map((held): BatchClass => ({
      ...describeLesson(held),
      ...checkSet(held),
      class_room_id: held.id,
      is_check: registration.attended.has(held.id),
      ...(held.end < now && {
        is_playback: true,
        playback_time: serverTime(held.end + recordingKept),
        ali_video_id: 'class',
      }),
    }))
    return { ...describeClass(visit, classes[0]!), check_set }
  },
  handle: attend,
}

/**
 * Days are cut in the server's local time zone. Writing and looking up both go through here, so
 * that the keys of `clockIns` match.
 */
const dayOf = (ms: number, daysBefore = 0) => dayjs(ms).subtract(daysBefore, 'day').format('YYYY-MM-DD')

/** Up to today, or up to yesterday while today's is still to come. */
function daysInARow({ registration: { clockIns }, now }: Visit) {
  // On the 10th, pictures for the 8th and 9th give 2, counted back from yesterday; one more for
  // the 10th gives 3, counted from today. The first missing day stops the count.
  const from = clockIns.has(dayOf(now)) ? 0 : 1
  let days = 0
  while (clockIns.has(dayOf(now, from + days))) days++
  return days
}

export const certificateOf = ({ id, member }: Registration) => certificateFor(member.nickname, id)

export const readClock: StepRules<'read_clock'> = {
  endsAt: ({ plan }) => plan.held[1],
  describe(visit) {
    const { registration } = visit
    const { id, clockIns, clockPrizeAt } = registration
    return {
      count: daysInARow(visit),
      list: Object.fromEntries([...clockIns].map(([date, file]) => [date, { file }])),
      clock_set: { award_condition: visit.step.days },
      prize: clockPrizeAt ? { id, file_path: certificateOf(registration) } : undefined,
    }
  },
  handle(visit, { file }) {
    const { step, registration, now } = visit
    if (!file) refuse(400, 'NO_FILE', '请上传打卡图片')
    if (registration.clockIns.has(dayOf(now))) refuse(400, 'CLOCKED_IN', '今天已经打过卡了')
    registration.clockIns.set(dayOf(now), `oss://${file}`)
    // The picture is stored before counting, so today's helps to earn the prize. The time of the
    // first win is kept, and a later gap in the days doesn't take the prize away.
    if (daysInARow(visit) >= step.days) registration.clockPrizeAt ??= now
  },
}
