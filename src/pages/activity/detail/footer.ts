/*
 * Works out an activity's footer buttons and the reason why a sign-up can't begin. `factsOf`
 * gathers status, own registrations and limits once, and the label and button functions choose
 * from these facts in a fixed order of checks. `signUpRefusal` stands apart, for the moment of the
 * tap, and reads the clock again.
 */
import type { Activity, ActivityProcess } from '@/api/records/activities'
import { deriveActivityStatus, limitOf, oneDayEnd } from '@/utils/activity-status'
import { wholeSeconds } from '@/utils/time'

export interface FooterButton {
  label: string
  /** Without one it is there to be read. */
  action?: 'continue' | 'signUp'
}

/** An invitation lets its holder in after sign-up has closed, unless the activity is paused or over. */
const comesLate = (activity: Activity, isInvited: boolean) => isInvited && activity.status === 11
const secondsLeft = (activity: Activity) => wholeSeconds(Date.now(), activity.signup_end_time)

/**
 * Without a limit `limitOf` gives Infinity, so such an activity is never full.
 */
export const isFull = ({ participants, participation_limit }: Activity) =>
  (participants ?? 0) >= limitOf(participation_limit)

function factsOf(activity: Activity, flow: ActivityProcess | undefined, isInvited: boolean) {
  // A missing `users` and an empty one both count 0 here; `signUpButton` still tells them apart.
  const own = activity.users?.length ?? 0
  const isRegistered = flow?.process?.some(({ type, status }) => type === 'register' && status)
  return {
    activity,
    status: deriveActivityStatus(activity),
    own,
    mayHoldMore: own < limitOf(activity.max_participation),
    isClosed: (isRegistered || secondsLeft(activity) < 10) && !comesLate(activity, isInvited),
  }
}
type Facts = ReturnType<typeof factsOf>

/** The continue button has the footer to itself. */
function isWide({ activity, status, own, mayHoldMore, isClosed }: Facts): boolean {
  // The answer only chooses between the long and the short label of an ended flow.
  const places = limitOf(activity.participation_limit)
  const isLimited = places < Infinity
  if (status === 13 || status === 14) return true
  if (status === 15) return false
  if (status === 12) return !isFull(activity)
  if (status !== 11) return !(isLimited && activity.participants)
  if (isLimited && !activity.participants) return true
  // With 1 of 3 registrations and the register step done, `isClosed` holds, so the button is wide.
  return !mayHoldMore || isClosed || (!isFull(activity) && own >= places)
}

/**
 * An unpaid payment step bars the way, unless the flow has ended for the member.
 */
function isEnterable({ process, user_ended }: ActivityProcess) {
  const fee = process?.find(({ type }) => type === 'payment')
  return Boolean(!fee || fee.info?.payment || user_ended)
}

function continueLabel({ current, user_ended }: ActivityProcess, facts: Facts) {
  // Comes before the title, as an ended flow may still have a current step.
  if (user_ended) return isWide(facts) ? '查看我的报名' : '我的报名'
  if (!current?.title) return '我的报名'
  return ['attend_class', 'batch_attend_class'].includes(current.type) ? '去上课' : `去${current.title}`
}

/**
 * Undefined means no button at all; a label without an action is only a notice. The order of the
 * checks decides which reason is shown when several hold.
 */
function signUpButton({ activity, status, own, mayHoldMore, isClosed }: Facts): FooterButton | undefined {
  if (status === 15) return { label: '未到报名时间' }
  // A visitor, whose `users` is missing, passes this check and can still tap to sign up.
  if (status === 11 && isFull(activity) && activity.users && mayHoldMore) return { label: '已满员' }
  // The member has a registration and can't add another now, so nothing is said about signing up.
  if (own && (isClosed || !mayHoldMore)) return undefined
  if (isClosed) return { label: status === 13 ? '活动已结束' : '报名已结束' }
  return activity.status === 12 ? { label: '暂停报名' } : { label: '立即报名', action: 'signUp' }
}

/** The buttons at the foot of an activity, left to right. `flow` is that of the member's first registration. */
export function footerButtons(
  activity: Activity,
  flow: ActivityProcess | undefined,
  isInvited: boolean,
): FooterButton[] {
  const facts = factsOf(activity, flow, isInvited)
  // From here on the continue button is gone, and a registered member gets the notice at the end
  // of the list instead.
  const isLongOver = oneDayEnd(activity)
  const buttons: (FooterButton | false | undefined)[] = [
    facts.own > 0 &&
      !isLongOver &&
      flow &&
      isEnterable(flow) && { label: continueLabel(flow, facts), action: 'continue' },
    signUpButton(facts),
    facts.own > 0 && isLongOver && facts.status === 13 && { label: '活动已结束' },
  ]
  return buttons.filter((button) => !!button)
}

/** Why a sign-up can't begin at this moment: the page may have been open for long. */
export function signUpRefusal(activity: Activity, isInvited: boolean) {
  // The order sets the message: a start still to come goes before an invalid code, and that before
  // a closed sign-up.
  if (wholeSeconds(Date.now(), activity.signup_start_time) >= 1) return '活动未开始'
  if (isInvited && activity.privilege_code_available === false) return '特邀二维码已失效'
  // Refuses at 0 seconds, while the footer drops its button below 10. A page drawn earlier can
  // thus still sign up with 6 seconds left.
  if (secondsLeft(activity) <= 0 && !comesLate(activity, isInvited)) return '报名已结束'
}
