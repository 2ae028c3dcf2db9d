/*
 * Connects the requests about an activity to the registrations and to the rules of each step. A
 * member's request is first matched to their own registration, then to a step on the way worked
 * out for the current moment, and only then acted upon. Handlers change the registration alone,
 * and the next request works out from it where the member stands. Orders take over for paying and
 * cancelling.
 */
import type { ActivityProcess, ActivityUserDetail, StepAnswer } from '../../src/api/records/activities.ts'
import type { Member } from '../account/data/members.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { wallCodes } from '../wall-codes.ts'
import { describeStage, findVisit, flowOf, openFlow, outlineOf, rulesOf, wayOf } from './flow.ts'
import { activityOrders } from './orders.ts'
import { stageIdOf, stepOf, type Plan } from './plan.ts'
import { registrations } from './registrations.ts'
import { dealRound } from './steps/answering.ts'
import { showCode } from './steps/attending.ts'
import { readForm } from './steps/signing-up.ts'

/** Signing up, and everything that a member does on the steps that follow. */
export function takingPart({ get, post, use, now }: Studio) {
  const book = use(registrations)
  const orders = use(activityOrders)

  for (const plan of book.plans().filter((one) => stepOf(one, 'check_in')?.by === 'scan_code')) {
    use(wallCodes).hang(plan.title, `https://lumora.example/checkin?activity_id=${plan.id}`)
  }

  function visitOf(member: Member, asked: Record<string, unknown>) {
    const { plan, registration } = book.own(member, asked)
    return (
      findVisit(wayOf(plan, registration, now()), asked.stage_id) ??
      refuse(400, 'NOT_REACHED', '还未到该环节')
    )
  }

  function openVisitOf(member: Member, asked: Record<string, unknown>) {
    const visit = visitOf(member, asked)
    return visit.endedAt ? refuse(400, 'STEP_OVER', '该环节已结束') : visit
  }

  /** Works are taken, and changed, also once a later step is current. */
  function workVisitOf(member: Member, asked: Record<string, unknown>) {
    const { plan } = book.own(member, asked)
    const step = stepOf(plan, 'upload_work') ?? refuse(400, 'NOTHING_TO_DO', '当前环节无需操作')
    // The upload step is written after the spread, so that it replaces whatever stage the request
    // named.
    return visitOf(member, { ...asked, stage_id: stageIdOf(plan, step) })
  }

  function checkSignUp(plan: Plan, member: Member, invitation: unknown) {
    const signedUp = book.in(plan)
    // Without the first test, a request with no code would match a plan with no invitation, as
    // undefined equals undefined.
    const isInvited = Boolean(invitation) && invitation === plan.invitation
    if (plan.held[1] < now()) refuse(400, 'ACTIVITY_OVER', '活动已结束')
    if (plan.isPaused) refuse(400, 'PAUSED', '活动已暂停报名')
    if (now() < plan.signup[0]) refuse(400, 'NOT_OPEN', '未到报名时间')
    // An invitation lifts only this limit: the opening time, a pause and the number of places hold
    // for invited members too.
    if (now() > plan.signup[1] && !isInvited) refuse(400, 'CLOSED', '报名已结束')
    if (signedUp.some((one) => one.member.id === member.id)) refuse(400, 'REGISTERED', '您已报名该活动')
    // With 30 places, 28 taken by `others` and 2 registrations here, the next is refused. A plan
    // without `places` has no limit.
    if (plan.others + signedUp.length >= (plan.places ?? Infinity)) refuse(400, 'FULL', '名额已满')
  }

  get('event/activity/process', ({ query, viewer }): ActivityProcess => {
    const plan = book.planOf(query.activity_id)
    const registration = book.in(plan).find(({ id }) => id === Number(query.user_id))
    if (!registration) return openFlow(plan, now())
    // The full flow goes to the registration's own member. Anybody else who names that
    // registration gets only the outline, and a name that isn't found gets the flow of somebody
    // not signed up.
    if (registration.member.id === viewer?.id) return flowOf(plan, registration, now())
    return { process: outlineOf(plan, wayOf(plan, registration, now())) }
  })

  get('event/member/activity/stage', ({ member, query }) => {
    const visit = visitOf(member, query)
    // Has to come before describing, which reads the arrival from the same registration. The first
    // request thus sets the scan going.
    showCode(visit)
    return describeStage(visit)
  })

  get('event/member/activity-user/detail', ({ member, query }): ActivityUserDetail => ({
    stage: { signup_info: book.own(member, query).registration.answers },
  }))

  post('event/member/activity/register', ({ member, body }): StepAnswer => {
    const plan = book.planOf(body.activity_id)
    checkSignUp(plan, member, body.privilege_code)
    // The form is read before `add` runs, so one that is refused leaves no registration behind.
    const registration = book.add(plan, member, { answers: readForm(plan, body) })
    // After a form, paying is a step of its own.
    const paysAtOnce = registration.order && !stepOf(plan, 'register')?.form
    return { id: registration.id, ...(paysAtOnce && orders.payParams(member, registration)) }
  })

  post('event/member/activity/handle', ({ member, body }): StepAnswer | void => {
    // Content marks an upload, which may still come after its step has ended; anything else needs
    // a step that is open.
    const visit = (body.content ? workVisitOf : openVisitOf)(member, body)
    const { step, registration } = visit
    // Paying has no handler among the step rules, so it has to be answered before the lookup
    // below, which would refuse it.
    if (step.type === 'payment') return { id: registration.id, ...orders.payParams(member, registration) }
    const handle = rulesOf(step).handle ?? refuse(400, 'NOTHING_TO_DO', '当前环节无需操作')
    handle(visit, body)
  })

  post('event/member/activity/call', ({ member, body }) => {
    const visit = openVisitOf(member, body)
    const { plan, step, registration } = visit
    // Adding `step` again carries its narrowed type into the visit, which `dealRound` requires.
    if (body.action === 'getQuestions' && step.type === 'answer') return dealRound({ ...visit, step })
    // `includes` compares by identity, so the step and the plan have to come from the same visit.
    if (body.action !== 'gotoNext' || !stepOf(plan, 'group')?.steps.includes(step)) {
      refuse(400, 'UNKNOWN_ACTION', '当前环节不支持该操作')
    }
    // The group can't be left empty-handed: one work is enough, whatever number the step allows.
    if (!registration.works.length) refuse(400, 'NO_WORK', '请先上传作品')
    registration.leftGroupAt = now()
  })

  post('event/member/activity/unregister', ({ member, body }) => {
    const { plan, registration } = book.own(member, body)
    // Whether cancelling is still allowed is checked here, before `cancel` changes anything.
    if (!orders.mayCancel(plan, registration)) refuse(400, 'TOO_LATE', '已过可取消时间')
    orders.cancel(member, registration)
  })
}
