/*
 * Checks what the page makes of the server's flow: the footer button, the registration, the
 * sign-ins, the camp's classes and which steps can be acted in. Most tests build steps with
 * `step`, pass them through `readFlow` by way of `flowOf`, and ask one of the helpers about the
 * result. Times are set relative to now, so the cases hold on any day.
 */
import { expect, test } from 'vitest'
import type { Activity, ActivityStage, BatchClass, StageType } from '@/api/records/activities'
import { activity, inDays, inMinutes } from '../../../../tests/activities'
import {
  classState,
  flowButton,
  hasPlayback,
  isStepSwitch,
  readFlow,
  showsCamp,
  showsRegistration,
  signInSteps,
} from './flow'

/**
 * The id is the length of the type's name, for instance 7 for "payment". `readFlow` finds the
 * current step by id, so two steps whose names are equally long, such as "register" and
 * "check_in", need ids of their own within one flow.
 */
const step = (type: StageType, some: Partial<ActivityStage> = {}): ActivityStage => ({
  stage_id: type.length,
  type,
  ...some,
})
const form = [{ key: 'name', name: '姓名' }]
/**
 * Refunds end 12 hours before the start, so with `tomorrow` there is still time to cancel.
 */
const unpaid = step('payment', { options: { refund_time: 12 }, payment: { status: 0 } })
const paid = { ...unpaid, payment: { status: 1 } }
const tomorrow = { participation_start_time: inDays(1) }

/** The first of the steps is the current one. */
const flowOf = (steps: ActivityStage[], some: Partial<Activity> = tomorrow, user_ended = false) =>
  readFlow(activity(some), {
    current: steps[0],
    user_ended,
    process: steps.map((info) => ({ ...info, info })),
  })

test.each<[string, ActivityStage[], boolean, string | undefined]>([
  ['a free sign-up', [step('register', { form })], false, '确认报名'],
  ['a sign-up with a fee', [step('register'), unpaid], false, '确认报名并支付'],
  ['a form before the fee', [step('register', { form }), unpaid], false, '提交报名'],
  ['a form that is a branch alone', [step('register', { form_branch: form[0] }), unpaid], false, '提交报名'],
  ['a sign-up that is done', [step('register')], true, undefined],
  ['the fee', [unpaid], true, '确认报名并支付'],
  ['the fee, paid', [paid], true, undefined],
  ['the fee, paid, before the registration has come', [paid], false, '下一步'],
  ['a quiz', [step('answer', { answers: [] })], true, '开始答题'],
  [
    'a quiz that was played',
    [step('answer', { answers: [{ round: 1, score: 0, result: 0, num: 5 }] })],
    true,
    undefined,
  ],
  ['a quiz inside a group', [step('group', { actives: [step('answer')] })], true, undefined],
  ['signing in after a fee', [step('check_in'), paid], true, '取消报名'],
  ['signing in for free', [step('check_in')], true, undefined],
])('the footer at %s', (_, steps, isRegistered, label) => {
  // A paid fee still gives "下一步" until the registration has come, so the member is not left
  // without a button. The quiz in a group gets no footer button because its step is marked
  // `_isGroup`, and signing in for free offers no cancelling because there is no fee.
  expect(flowButton(flowOf(steps), activity(), isRegistered)?.label).toBe(label)
})

test('the quiz of an activity that has ended can still be played', () => {
  expect(flowButton(flowOf([step('answer')]), activity({ status: 13 }), true)).toEqual({
    label: '已结束',
    action: 'submit',
  })
})

test('a registration can be cancelled until the refund hours begin', () => {
  const beginningIn = (minutes: number) =>
    flowOf([paid], { participation_start_time: inMinutes(minutes) }).mayCancel
  // With 12 hours of refund time the border lies at 720 minutes before the start: 721 is still
  // early enough, 719 is too late.
  expect([beginningIn(12 * 60 + 1), beginningIn(12 * 60 - 1)]).toEqual([true, false])
})

test.each<[string, ActivityStage, number, unknown[] | undefined, boolean]>([
  ['a form to fill in', step('register', { form }), 1, undefined, false],
  ['a sign-up without a form', step('register'), 3, undefined, true],
  ['the fee of a camp', unpaid, 3, [{}], true],
  ['the classes of a camp', step('batch_attend_class'), 3, [{}], false],
  ['a later step, the registration lost', step('check_in'), 1, undefined, true],
])('the registration is shown at %s', (_, current, type, answers, isShown) => {
  // The fee shows the registration even in a camp, as that step is looked at before the kind of
  // activity. A form still to be filled in hides it, while a later step shows it even without
  // answers.
  expect(showsRegistration(flowOf([current]), activity({ type }), answers)).toBe(isShown)
})

test('a flow that says nothing shows no registration of somebody who has none', () => {
  expect(showsRegistration(flowOf([]), activity(), undefined)).toBe(false)
})

test('every sign-in of the kind that is due stands on the page', () => {
  const days = [1, 2].map((stage_id) => step('check_in', { stage_id }))
  // Both days are returned though only the first is current, since the steps are chosen by type.
  // They carry ids 1 and 2 to stay apart.
  expect(signInSteps(flowOf([...days, step('attend_class')]))).toMatchObject(days)
  expect(signInSteps(flowOf([unpaid, ...days]))).toEqual([])
})

const competition = (['register', 'upload_work', 'work-vote', 'award-assessment'] as const).map((type) =>
  step(type),
)

// `place` is the index of the current step, and `due` the type of the only step in which something
// can still be done.
test.each([
  ['signing up', 0, false, 'register'],
  ['voting', 2, false, 'work-vote'],
  ['the end', 3, true, undefined],
])(
  '%s: nothing of the steps to come is shown, and nothing can be done in those that are over',
  (_, place, user_ended, due) => {
    const flow = readFlow(activity(), {
      current: competition[place],
      user_ended,
      process: competition.map((info, index) => ({
        ...info,
        info,
        status: Number(index < place || user_ended),
      })),
    })
    // At place 0 only the registration is left, for the other three are of types drawn when
    // reached and have no status yet. At place 2 the first three remain.
    expect(flow.steps).toMatchObject(competition.slice(0, place + 1))
    // Once the flow has ended even the current step is only there to be read, so none is found.
    expect(flow.steps.find((one) => !isStepSwitch(flow, one))?.type).toBe(due)
  },
)

test('a flow that names no current step hides nothing', () => {
  const process = competition.map((info) => ({ ...info, info }))
  // Without a current step its place is -1, so no step counts as ahead and all four stay, though
  // none has a status.
  const flow = readFlow(activity(), { process })
  expect(flow.steps.map((one) => isStepSwitch(flow, one))).toEqual([false, false, false, false])
})

const lesson = (from: number, some: Partial<BatchClass> = {}): BatchClass => ({
  id: 1,
  title: '',
  start_time: inMinutes(from),
  end_time: inMinutes(from + 60),
  ...some,
})

test('a camp shows its classes once it is paid for, each as it stands', () => {
  const classes = step('batch_attend_class', { check_set: [lesson(5), lesson(-5), lesson(-65)] })
  const camp = activity({ type: 3 })
  // The fee is the current step in both flows, so it is the payment alone that brings the classes
  // out.
  expect([unpaid, paid].map((fee) => showsCamp(flowOf([fee, classes]), camp))).toEqual([false, true])
  // Each lesson lasts 60 minutes: the first begins in 5, the second has 55 left, and the third
  // ended 5 minutes ago.
  expect(flowOf([classes]).classes.map(classState)).toEqual(['待开课', '上课中', '已结束'])
  const keptFor = (days: number) =>
    hasPlayback(lesson(-65, { is_playback: true, playback_time: inDays(days) }))
  // `playback_time` is the end of the playback, so a day ahead still offers it and a day ago does
  // not.
  expect([keptFor(1), keptFor(-1)]).toEqual([true, false])
})
