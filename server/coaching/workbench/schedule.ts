/*
 * Lists a coach's classes and takes their sign-ins and sign-outs, by button or by a scanned code.
 * Calls with an organisation resolve the coach through `inOrg` and pass its id on to `on` and
 * `find`; the `coach-course-plan` calls use `coachOf` and pass none, which lifts that limit.
 * Whether a class exists, is the coach's own and is within its hours is checked in
 * `taughtClasses`, so the handlers here mostly join a lookup to an action.
 */
import type { CoachClassToSign, CoachStatistics } from '../../../src/api/records/workbench.ts'
import { paged, refuse } from '../../answers.ts'
import { signIn as memberSignIn } from '../../booking/sign-in.ts'
import type { ScheduledClass } from '../../booking/timetable.ts'
import type { Call, Studio } from '../../core.ts'
import { access, type Asking } from './access.ts'
import { taughtClasses } from './taught-classes.ts'

type DayAsked = { date: string; page: number; size: number }

/** The figures of the workbench count so many days back. */
const countedDays = 30

/** A coach's classes and the sign-in to them: in one organisation's workbench, and across all of them. */
export function schedule({ get, post, use, day, now }: Studio) {
  const { coachOf, inOrg } = use(access)
  const { on, find, describe, presenceAt, canSignIn, signIn, signOut } = use(taughtClasses)
  const { hallWithCode, bookingWithCode, attend } = use(memberSignIn)

  // `find` refuses an unknown class, one of another organisation and one of another coach, so
  // callers can use the result unchecked.
  function classInOrg(call: Asking, id: unknown) {
    const { coach, orgId } = inOrg(call)
    return find(coach, id, orgId)
  }

  get('hall/course/member/coach/statistics', (call): CoachStatistics => {
    const { coach, orgId } = inOrg(call)
    // `ago` runs from 0 to 29, so today is one of the thirty days, along with its classes that are
    // still to come.
    const taught = Array.from({ length: countedDays }, (_, ago) => on(coach, day(-ago), orgId)).flat()
    return {
      course_number: taught.length,
      sign_number: taught.filter((plan) => presenceAt(plan).signedIn).length,
    }
  })

  post<DayAsked>('hall/course/member/coach/course-plan', (call) => {
    const { coach, orgId } = inOrg(call)
    return paged(on(coach, call.body.date ?? day(0), orgId).map(describe), call.body)
  })

  get('hall/course/member/coach/course-plan-detail', (call) => describe(classInOrg(call, call.query.id)))
  post('hall/course/member/coach/sign-in', (call) => signIn(classInOrg(call, call.body.id)))
  post('hall/course/member/coach/sign-out', (call) => signOut(classInOrg(call, call.body.id)))

  /** A member's code counts only for the coach of its class, in the organisation that holds it. */
  post<{ qrcode_id: string }>('hallcore/course/member/qrcode-sign-in', (call) => {
    const { coach, orgId } = inOrg(call)
    const booking = bookingWithCode(call.body.qrcode_id)
    const { plan } = booking
    // Both checks come before `attend`, so a refused scan leaves the booking as it was and the
    // coach can switch organisation and scan again.
    if (plan.coach.id !== coach.id) refuse(400, 'NOT_OWN_CLASS', '您不是这节课的教练')
    if (plan.hall.organization_id !== orgId) refuse(400, 'OTHER_ORG', '这节课属于其他组织，请切换后再扫码')
    attend(booking)
    return { id: plan.id }
  })

  function describeToSign(plan: ScheduledClass): CoachClassToSign {
    const { signedIn } = presenceAt(plan)
    // Signing in has a time window but signing out has none, so a class that is signed in can be
    // acted on at any hour.
    return { ...describe(plan), sign_type: signedIn ? 2 : 1, can_sign: !!signedIn || canSignIn(plan) }
  }

  /** Today's classes in the studio where the code hangs, as long as something is left to do for them. */
  get('hall/course/member/coach/to-sign-list', (call) => {
    const { coach, orgId } = inOrg(call)
    const hall = hallWithCode(call.query.qrcode_id)
    function isOpen(plan: ScheduledClass) {
      const { signedIn, signedOut } = presenceAt(plan)
      // A class that was signed in stays on the list past its end until it is signed out; one that
      // was not drops off at its end, when signing in closes.
      return signedIn ? !signedOut : now() < plan.end
    }
    return on(coach, day(0), orgId)
      .filter((plan) => plan.hall === hall && !plan.meeting && isOpen(plan))
      .map(describeToSign)
  })

  // Without an organisation id, `find` accepts the coach's class wherever it is held.
  const anyClass = (call: Call<{ id: unknown }>) => find(coachOf(call), call.body.id)

  post<DayAsked>('hall/course/member/coach-course-plan/list', (call) =>
    paged(on(coachOf(call), call.body.date ?? day(0)).map(describe), call.body),
  )
  post('hall/course/member/coach-course-plan/detail', (call) => describe(anyClass(call)))
  post('hall/course/member/coach-course-plan/sign-in', (call) => signIn(anyClass(call)))
  post('hall/course/member/coach-course-plan/sign-out', (call) => signOut(anyClass(call)))
}
