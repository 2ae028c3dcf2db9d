import type {
  Activity,
  ActivityProcess,
  ActivityStage,
  BatchClass,
  StageType,
} from '@/api/records/activities'
import { isCamp } from '@/utils/activity-texts'
import { isPast, isToCome } from '@/utils/time'
import { hasForm } from '../form/fields'

/** Names the registration in each request of its steps. */
export type FlowIds = { activity_id: string; user_id?: string }

/** Only the sub-step of a group is named: any other request is about the step that is current. */
export const aboutStep = (ids: FlowIds, step: ActivityStage) => ({
  ...ids,
  stage_id: step._isGroup ? step.stage_id : undefined,
})

export const isOfType = (step: { type: StageType } | undefined, ...types: StageType[]) =>
  step !== undefined && types.includes(step.type)

export const classesOf = (step: ActivityStage | undefined): BatchClass[] =>
  Array.isArray(step?.check_set) ? step.check_set : []

/** Of these there is nothing to say before the member has come to them. */
const drawnWhenReached: StageType[] = [
  'read_clock',
  'group',
  'upload_work',
  'review',
  'work-vote',
  'award-assessment',
]

/** What the server's flow means for the page at this moment. */
export function readFlow(activity: Activity, answer: ActivityProcess) {
  const entries = answer.process ?? []
  const current = answer.current ?? undefined
  const place = entries.findIndex(({ stage_id }) => stage_id === current?.stage_id)
  /** Those that have something to show. */
  const steps = entries.flatMap(({ stage_id, type, status, info, actives }, index): ActivityStage[] => {
    const step = info ?? (index === place ? current : undefined)
    const isAhead = place >= 0 && index > place && !status
    if (!step || (isAhead && drawnWhenReached.includes(type))) return []
    return [{ ...step, stage_id, type, actives: actives ?? step.actives }]
  })
  const subStep = isOfType(current, 'group')
    ? steps.find(({ stage_id }) => stage_id === current?.stage_id)?.actives?.[0]
    : undefined
  const fee = entries.find(({ type }) => type === 'payment')
  const refundHours = Number(fee?.info?.options?.refund_time) || 0

  return {
    steps,
    current,
    /** The current step, or the first of its group. */
    shown: subStep ? { ...subStep, _isGroup: true } : current,
    isEnded: Boolean(answer.user_ended),
    isFree: !fee,
    isSettled: !fee || fee.info?.payment?.status === 1,
    isPaid: current?.type === 'payment' && current.payment?.status === 1,
    mayCancel: Boolean(fee) && !isPast(activity.participation_start_time, -refundHours * 3600_000),
    classes: classesOf(steps.find(({ type }) => type === 'batch_attend_class')),
  }
}

export type Flow = ReturnType<typeof readFlow>

/**
 * Whether a vote, a clock-in or a group is only there to be read: the server takes what is done in it for the step
 * that is current.
 */
export const isStepSwitch = ({ current, isEnded }: Flow, { stage_id }: ActivityStage) =>
  isEnded || (current !== undefined && stage_id !== current.stage_id)

function mainLabel({ shown, isFree, isPaid }: Flow): string | undefined {
  if (shown?.type === 'answer') return shown.answers?.length ? undefined : '开始答题'
  if (!isOfType(shown, 'register', 'payment')) return undefined
  if (isFree) return '确认报名'
  if (hasForm(shown!)) return '提交报名'
  return isPaid ? '下一步' : '确认报名并支付'
}

/** The one button at the foot of the page. */
export function flowButton(
  flow: Flow,
  activity: Activity,
  isRegistered: boolean,
): { label: string; action?: 'submit' | 'cancel' } | undefined {
  const { shown, current, isEnded } = flow
  const label = mainLabel(flow)
  if (label && !shown?._isGroup && !isEnded) {
    const isQuiz = shown?.type === 'answer'
    // Its quiz may still run.
    if (activity.status === 13) return { label: '已结束', action: isQuiz ? 'submit' : undefined }
    const isOwed = shown?.type === 'payment' && !flow.isPaid
    return isOwed || isQuiz || !isRegistered ? { label, action: 'submit' } : undefined
  }
  const isWaiting = isOfType(current, 'batch_attend_class') || (isOfType(current, 'check_in') && !isEnded)
  return isWaiting && flow.mayCancel ? { label: '取消报名', action: 'cancel' } : undefined
}

/** Whether "报名信息" stands on the page as something to read. `answers`: none before the registration has come. */
export function showsRegistration({ shown }: Flow, activity: Activity, answers: unknown[] | undefined) {
  if (!shown && !answers) return false
  if (shown?.type === 'payment') return true
  if (answers?.length) return !isCamp(activity)
  if (shown?.type === 'register' && !hasForm(shown)) return true
  return !isCamp(activity) && (answers !== undefined || shown?.type !== 'register')
}

/** The steps at which the member signs in, at a place or to a class: all of the kind that is due. */
export const signInSteps = ({ steps, shown }: Flow) =>
  isOfType(shown, 'check_in', 'attend_class', 'batch_attend_class')
    ? steps.filter(({ type }) => type === shown?.type)
    : []

export function refundRemark({ shown }: Flow) {
  if (shown?.type === 'register') return shown.payment?.options?.refund_remark
  return shown?.type === 'payment' ? shown.options?.refund_remark : undefined
}

export const showsCamp = ({ classes, current, isPaid }: Flow, activity: Activity) =>
  isCamp(activity) && classes.length > 0 && (isOfType(current, 'batch_attend_class') || isPaid)

export function classState({ start_time, end_time }: BatchClass) {
  if (isPast(end_time)) return '已结束'
  return isPast(start_time) ? '上课中' : '待开课'
}

export const hasPlayback = ({ is_playback, playback_time }: BatchClass) =>
  Boolean(is_playback) && isToCome(playback_time)
