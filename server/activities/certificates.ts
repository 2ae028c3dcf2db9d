/*
 * Works out a member's certificates from the registrations at each request. One registration can
 * yield two: one for an award step that has ended, and one for clocking in, dated by clockPrizeAt.
 */
import type { CertificateGroup } from '../../src/api/records/activities.ts'
import type { Studio } from '../core.ts'
import { serverTime } from '../formats.ts'
import { wayOf } from './flow.ts'
import { registrations } from './registrations.ts'
import { certificateOf } from './steps/attending.ts'

/** What a member has won or kept up, latest first. */
export function certificates({ post, use, now }: Studio) {
  const book = use(registrations)

  post('platform/member/certificate/list', ({ member }): CertificateGroup[] => {
    const issued = book.of(member).flatMap((registration) => {
      const plan = book.planOf(registration.activityId)
      // Only the last step of the way is looked at, so an award counts when it stands last and has
      // an end. The ! relies on wayOf giving at least one step.
      const { step, endedAt } = wayOf(plan, registration, now()).at(-1)!
      const { clockPrizeAt } = registration
      return [
        ...(step.type === 'award-assessment' && endedAt
          ? [{ registration, plan, at: endedAt, title: step.prize }]
          : []),
        ...(clockPrizeAt ? [{ registration, plan, at: clockPrizeAt, title: '连续打卡证书' }] : []),
      ]
    })
    // Sorted by the full time before it is cut to a date, so that certificates of the same day
    // keep their order too.
    return issued
      .sort((a, b) => b.at - a.at)
      .map(({ registration, plan, at, title }) => ({
        name: plan.title,
        date: serverTime(at).slice(0, 10),
        datas: [
          { id: registration.id, image: certificateOf(registration), file_type: 1, templates_title: title },
        ],
      }))
  })
}
