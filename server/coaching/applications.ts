/*
 * Takes applications in, has them reviewed and makes coaches of those approved. `handIn` stores a
 * member's application and puts its review on the agenda; `review` later changes that same object
 * and, on approval, enrols the member in the roster. The detail route reads the stored object, or
 * derives one for a coach who never applied here. Applying and reapplying differ only in the
 * earlier states they accept.
 */
import {
  applicationStates,
  type ApplicationBody,
  type CoachAdvisor,
  type CoachApplication,
} from '../../src/api/records/coach-application.ts'
import type { Member } from '../account/data/members.ts'
import { picture } from '../account/members.ts'
import { agenda } from '../agenda.ts'
import { refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { privateOrgId, roster } from './roster.ts'

interface Application {
  status: number
  body: ApplicationBody
  reason?: string
}

const { approved, inReview, rejected, withdrawn } = applicationStates

/**
 * In ms. Exported so that tests can move their clock by as much.
 */
export const reviewTime = 60_000
/** Characters. The reviewer turns down an introduction that says less. */
const shortestProfile = 10

/**
 * Looks only for missing or empty values, and an empty list counts as missing. `certificate_pics`
 * may be absent.
 */
function checked(body: Partial<ApplicationBody>) {
  const { avatar, name, gender, birthday, initial_teaching_year, profile } = body
  const hasValues = [avatar, name, gender, birthday, initial_teaching_year, profile].every(Boolean)
  const hasLists = [body.class_direction, body.class_mode, body.display_pics].every(
    (list) => Array.isArray(list) && list.length,
  )
  if (!hasValues || !hasLists) refuse(400, 'INCOMPLETE', '请完善申请资料')
  return body as ApplicationBody
}

/** Members who want to become coaches. Each has one application, which is reviewed after a minute. */
export function applications({ get, post, use, now }: Studio) {
  const { at } = use(agenda)
  const coaches = use(roster)
  const byMember = new Map<Member, Application>()

  function review(member: Member, application: Application) {
    // A review isn't taken off the agenda when its application is replaced or withdrawn, so it
    // checks on arrival. Handed in at 0 s and again at 30 s, the first review finds another object
    // at 60 s and stops; the second decides at 90 s.
    if (byMember.get(member) !== application || application.status !== inReview) return
    const { body } = application
    if (body.profile.length < shortestProfile) {
      application.status = rejected
      application.reason = '个人介绍过于简短。\n请补充您的教学经历和擅长的内容，不少于10个字。'
      return
    }
    application.status = approved
    coaches.enrol(member, {
      name: body.name,
      avatar: body.avatar,
      gender: body.gender,
      since: Number(body.initial_teaching_year),
      directionIds: body.class_direction,
      modes: body.class_mode,
      profile: body.profile,
      photos: body.display_pics,
      honours: body.certificate_pics ?? [],
    })
  }

  /** `after`: the states of an earlier application that this one may replace. */
  function handIn(member: Member, body: Partial<ApplicationBody>, after: (number | undefined)[]) {
    // All checks come before the map is changed, so a refused or incomplete body leaves the
    // earlier application and its review standing.
    if (coaches.of(member)) refuse(400, 'ALREADY_COACH', '您已是入驻教练')
    if (!after.includes(byMember.get(member)?.status)) refuse(400, 'APPLICATION_STATUS', '申请状态已变化')
    const application = { status: inReview, body: checked(body) }
    byMember.set(member, application)
    at(now() + reviewTime, () => review(member, application))
    return { success: true }
  }

  /** Whoever was a coach before the demo began has applied with what their workbench shows. */
  function earlierApplication(member: Member): Application | undefined {
    // Gives nothing for a member who isn't a coach, which the detail route passes on as no
    // application.
    const coach = coaches.of(member)
    if (!coach) return
    const { avatar, name, gender, profile } = coach
    return {
      status: approved,
      body: {
        avatar,
        name,
        gender,
        profile,
        birthday: '1990-05-12',
        initial_teaching_year: coach.since,
        class_direction: coach.directionIds,
        class_mode: coach.modes,
        display_pics: coach.photos,
      },
    }
  }

  get('hall/course/member/coach/apply-detail', ({ member }): CoachApplication | undefined => {
    // What the member handed in goes before what the roster shows, even after approval.
    const application = byMember.get(member) ?? earlierApplication(member)
    if (!application) return
    const { status, body, reason } = application
    return {
      ...body,
      id: member.id,
      status,
      mobile: member.mobile,
      avatar_url: picture(body.avatar),
      display_pics_url: body.display_pics.map(picture),
      certificate_pics_url: body.certificate_pics?.map(picture),
      reject_reason: reason,
    }
  })

  // `undefined` stands for a member without an application.
  post<ApplicationBody>('hall/course/member/coach/apply', ({ member, body }) =>
    handIn(member, body, [undefined, withdrawn]),
  )

  // Also replaces one still in review, whose minute then starts again.
  post<ApplicationBody>('hall/course/member/coach/reapply', ({ member, body }) =>
    handIn(member, body, [inReview, rejected]),
  )

  post('hall/course/member/coach/withdraw', ({ member }) => {
    const application = byMember.get(member)
    // Refuses a member without an application too, since `undefined` differs from `inReview`.
    if (application?.status !== inReview) refuse(400, 'APPLICATION_STATUS', '申请已审核，无法撤销')
    application.status = withdrawn
    return { success: true }
  })

  get('hall/member/matched-org', ({ member }) => member && { id: privateOrgId })

  get('hall/index/get-coach-advisor', (): CoachAdvisor => ({ qrcode: picture('qrcode/coach-advisor.jpg') }))
}
