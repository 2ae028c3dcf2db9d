/*
 * Handles requests to join a mentor's team, from the form to the approval, all in memory. Demo
 * entries are filled in when the studio sets this up; the routes then add to the same list or
 * change it. Sending in a form puts the application at status 0 and schedules its approval, which
 * sets it to 1 and makes the member a counsellor. A status of -1 means refused, and here only demo
 * data starts with it.
 */
import type { CounselorApplication, CounselorRequest, CounselorTeam } from '../../src/api/PartnerApi.ts'
import type { Member } from '../account/data/members.ts'
import { members } from '../account/members.ts'
import { agenda } from '../agenda.ts'
import { paged, refuse } from '../answers.ts'
import { chanceOf } from '../chance.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { demoApplicants, madeUpPerson, rejectedMember } from './data/people.ts'
import { partners } from './partners.ts'

/** An application is approved this many ms after its last change. */
export const applicationReviewTime = 30_000

/** Members who ask to join a mentor's team as counsellors. */
export function applications(studio: Studio) {
  const { get, post, now, day } = studio
  const people = studio.use(partners)
  const { at } = studio.use(agenda)
  const all: CounselorApplication[] = []
  // Holds the same objects as the list above, so a change made through either is seen in both.
  const own = new Map<Member, CounselorApplication>()
  const reviewedAt = new Map<CounselorApplication, number>()

  function add(some: CounselorApplication, member?: Member) {
    const mobile = member?.mobile ?? madeUpPerson(chanceOf(some.name ?? '')).mobile
    const application = { id: all.length + 1, mobile, audit_records: [], ...some }
    all.push(application)
    if (member) own.set(member, application)
    return application
  }

  function addDemo(
    { daysAgo, rejections = [], ...person }: (typeof demoApplicants)[number],
    member?: Member,
  ) {
    // The refusals follow the application one day apart: for daysAgo 3 and two remarks they fall
    // on days -2 and -1.
    const audit_records = rejections.map((reject_remark, index) => ({
      reject_remark,
      audit_at: day(index + 1 - daysAgo, '15:20'),
    }))
    const created_at = day(-daysAgo, '20:05')
    const standing = { status: rejections.length ? -1 : 0, reject_remark: rejections.at(-1), audit_records }
    return add(
      { ...person, ...standing, parent_id: people.demo.mentor.id, created_at, apply_at: created_at },
      member,
    )
  }

  // These are in the team already, so their applications are marked as approved directly, without
  // adding them to the partners again.
  for (const { name, member } of people.teamOf(people.demo.mentor)) {
    addDemo(
      { name, sex: member ? 1 : 0, birthday: '1993-06-18', introduce: '', daysAgo: 430 },
      member,
    ).status = 1
  }
  addDemo(rejectedMember, studio.use(members).demo.vip)
  for (const applicant of demoApplicants) addDemo(applicant)

  /** Checks the form, and has it reviewed after a while. */
  function submit(member: Member, { partner_id, name, sex, birthday, introduce }: Partial<CounselorRequest>) {
    const mentor = people.byId(partner_id)
    if (people.find(member)) refuse(400, 'ALREADY_PARTNER', '您已经是顾问或合伙人')
    if (mentor?.role !== 'mentor' || mentor.status !== 1) refuse(400, 'INVALID_INVITATION', '邀请已失效')
    if (!name?.trim() || !birthday) refuse(400, 'INCOMPLETE', '请填写姓名和生日')

    const apply_at = serverTime(now())
    // A second submission reuses the record, so its id, created_at and audit_records survive.
    const application = own.get(member) ?? add({ created_at: apply_at }, member)
    Object.assign(application, {
      name,
      sex: Number(sex),
      birthday,
      introduce,
      apply_at,
      parent_id: mentor.id,
      status: 0,
    })

    const due = now() + applicationReviewTime
    reviewedAt.set(application, due)
    at(due, () => {
      // Every submission sets a new due time, and only the timer that matches it may approve. Sent
      // at 0 s and again at 20 s, the timer at 30 s finds 50 s noted and does nothing.
      if (reviewedAt.get(application) !== due || application.status !== 0) return
      application.status = 1
      people.add({ name: application.name!, member, role: 'counsellor', parent: mentor })
    })
    return { id: application.id }
  }

  get('crm/member/counselor/detail', ({ member }): CounselorApplication | undefined => own.get(member))

  post<CounselorRequest>('crm/member/counselor/create', ({ member, body }) => {
    if (own.has(member)) refuse(400, 'ALREADY_APPLIED', '您已提交过申请')
    return submit(member, body)
  })

  post<CounselorRequest & { id: number }>('crm/member/counselor/update', ({ member, body }) => {
    // Also refuses a member without any application, since undefined differs from every number.
    if (own.get(member)?.id !== Number(body.id)) refuse(400, 'NOT_FOUND', '申请不存在')
    return submit(member, body)
  })

  get('crm/partner/counselor/list', ({ member, query }): CounselorTeam => {
    const { id } = people.of(member)
    const found = all.filter(
      ({ parent_id, mobile = '' }) => parent_id === id && mobile.includes(query.mobile ?? ''),
    )
    // The counts cover all three states, whichever one is asked for. Each call filters into a new
    // array, so reversing it below, to put the latest added first, leaves the shared list in its
    // order.
    const withStatus = (status: number) => found.filter((one) => one.status === status)
    return {
      count: { normal: withStatus(1).length, review: withStatus(0).length, refuse: withStatus(-1).length },
      data: paged(withStatus(Number(query.status)).reverse(), query),
    }
  })
}
