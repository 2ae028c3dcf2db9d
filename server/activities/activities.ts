/*
 * Describes the studio's activities for three routes: the list, a single activity, and those that
 * the caller has joined. Plans and registrations come from the shared book; summary turns a plan
 * into what all three routes send, and detail adds texts, price, classes and the viewer's own
 * registrations. Status and numbers are worked out at each request from the clock and the book, so
 * nothing is stored here that could grow stale.
 */
import type { Activity, JoinedActivity } from '../../src/api/records/activities.ts'
import type { Member } from '../account/data/members.ts'
import { picture } from '../account/members.ts'
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { serverTime, yuan } from '../formats.ts'
import { describeLesson } from './lessons.ts'
import { stepOf, type Plan } from './plan.ts'
import { registrations } from './registrations.ts'

/** What the studio invites its members to. */
export function activities({ get, use, now }: Studio) {
  const book = use(registrations)

  // The end is asked for first, so a paused activity that has ended counts as over, 13, and not as
  // paused, 12. The rest are 11, even before the sign-up opens.
  function statusOf({ held, isPaused }: Plan) {
    if (held[1] < now()) return 13
    return isPaused ? 12 : 11
  }

  function summary(plan: Plan): Activity {
    const { id, title, type, signup, held } = plan
    const classes = stepOf(plan, 'batch_attend_class')?.classes
    const own = book.in(plan).map(({ member }) => picture(member.avatar))
    // plan.others is a mere number without members behind it, and at most six of them get a face.
    // With id 3 and 40 others, avatar/9.jpg to avatar/14.jpg are shown, while users_count still
    // adds all 40.
    const others = Array.from(
      { length: Math.min(plan.others, 6) },
      (_, n) => `oss://avatar/${id * 3 + n}.jpg`,
    )
    // The span from start_time to end_time begins with the sign-up; the participation times cover
    // the event alone. A plan without a number of places gets 99999 as its limit.
    return {
      id,
      title,
      type,
      status: statusOf(plan),
      image_urls: plan.pictures,
      address: plan.address,
      signup_start_time: serverTime(signup[0]),
      signup_end_time: serverTime(signup[1]),
      start_time: serverTime(signup[0]),
      end_time: serverTime(held[1]),
      participation_start_time: serverTime(held[0]),
      participation_end_time: serverTime(held[1]),
      ...(classes && {
        batch_attend_class_start_time: serverTime(held[0]),
        batch_attend_class_end_time: serverTime(held[1]),
        batch_attend_class_count: classes.length,
      }),
      participation_limit: plan.places ?? 99999,
      users_count: plan.others + own.length,
      virtual_users: 0,
      activity_users: [...own.reverse(), ...others],
    }
  }

  // Undefined and empty differ here. Without a viewer users is undefined, while a viewer who
  // hasn't registered gets an empty list. Likewise privilege_code_available is true or false only
  // when a code was sent.
  function detail(plan: Plan, viewer?: Member, invitation?: string): Activity {
    const activity = summary(plan)
    return {
      ...activity,
      description: plan.description,
      detail: Object.entries(plan.detail)
        .map(([heading, text]) => `<h3>${heading}</h3><p>${text}</p>`)
        .concat(`<p><img src="${plan.pictures.at(-1)}" alt=""></p>`)
        .join(''),
      amount: yuan(stepOf(plan, 'payment')?.cents ?? 0),
      executor: { name: 'Lumora 瑜伽', thumb_url: 'oss://logo/1.png' },
      ...(plan.address && { contact_phone: '021-55550168', contact_name: '小鹿' }),
      participants: activity.users_count,
      max_participation: 1,
      users: viewer && book.in(plan).flatMap(({ id, member }) => (member.id === viewer.id ? { id } : [])),
      batchAttendOptions: stepOf(plan, 'batch_attend_class')?.classes.map(describeLesson),
      privilege_code_available: invitation ? invitation === plan.invitation : undefined,
    }
  }

  // No type, 0 or a text that is no number lets every plan pass, as Number then gives 0 or NaN.
  const isOfType = (plan: Plan, type?: string) => !Number(type) || plan.type === Number(type)

  get('event/activity/index', ({ query }) => {
    // A tag other than comp and activity finds nothing, while no tag finds both kinds.
    const hasTag = ({ isCompetition }: Plan) =>
      !query.tag || query.tag === (isCompetition ? 'comp' : 'activity')
    const found = book.plans().filter((plan) => hasTag(plan) && isOfType(plan, query.type))
    return paged(found.map(summary), query)
  })

  get('event/activity/detail', ({ query, viewer }) =>
    detail(book.planOf(query.activity_id), viewer, query.privilege_code),
  )

  get('event/member/activity/index', ({ member, query }) => {
    const joined = book
      .of(member)
      .reverse()
      .flatMap(({ id, activityId }): JoinedActivity[] => {
        const plan = book.planOf(activityId)
        // Status 13 asks for what is over; any other status, or none, asks for what is not.
        // Comparing the two answers covers both cases at once.
        const isAsked =
          (statusOf(plan) === 13) === (query.status === '13') &&
          isOfType(plan, query.type) &&
          (!query.activity_id || plan.id === Number(query.activity_id))
        return isAsked ? [{ ...summary(plan), user_id: id }] : []
      })
    return paged(joined, query)
  })
}
