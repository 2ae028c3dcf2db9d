/*
 * Runs the API modules against a fake transport that records requests in `sent` and replies from
 * `answers`, so the checks see the method, path, query, body and headers that go out. A test fills
 * `answers` where it needs to, calls a method, then looks at `sent`, the result or the notice on
 * show. Both variables are reset before each test. Tables cover requests with something special
 * about them, a sweep covers the paths, and the last group covers how `memberInfo` merges several
 * answers.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { phone } from '@/shell'
import { replaceTransport } from '@/shell/http'
import { notices } from '@/shell/notices'
import { wait } from '@/utils/wait'
import { activityApi } from './ActivityApi'
import { bookingApi } from './BookingApi'
import { cloudRoomApi } from './CloudRoomApi'
import { coachApi } from './CoachApi'
import { courseCardApi } from './CourseCardApi'
import { hallCourseApi } from './HallCourseApi'
import { homeApi } from './HomeApi'
import { memberApi } from './MemberApi'
import { momentApi } from './MomentApi'
import { partnerApi } from './PartnerApi'
import { schoolApi } from './SchoolApi'
import { videoApi } from './VideoApi'
import { videoMemberApi } from './VideoMemberApi'

/** What reached the server. */
let sent: { call: string; body?: unknown; header: Headers }[]
/** What it answers, by path; anything else is an empty record. */
let answers: Record<string, object>

beforeEach(() => {
  sent = []
  answers = {}
  // What `replaceTransport` returns is registered as clean-up and runs when the test ends, even
  // when it fails.
  onTestFinished(
    replaceTransport(async (url, { method, body, headers }) => {
      const { pathname, search } = new URL(url)
      // Leaves the path as the modules write it, so that `answers` can be keyed by their `urls`:
      // `/api/sub/class/list` becomes `sub/class/list`.
      const path = pathname.replace('/api/', '')
      sent.push({
        call: `${method} ${path}${search}`,
        body: body ? JSON.parse(String(body)) : undefined,
        header: new Headers(headers),
      })
      // A ready `Response` goes out untouched, which lets a test choose the status. A plain object
      // is wrapped in `data` and sent with status 200.
      const answer = answers[path]
      return answer instanceof Response ? answer : Response.json({ data: answer ?? {} })
    }),
  )
})

const setRoomState = 'POST cloudroom/room/setroomstate'
const cardOrder = 'POST hallcore/member/member/member-course-card-purchase/create'
const order = { from: 4, extra: { app_id: '' }, payment: { channel: 30 } } as const

// A row holds the expected request line, which also names the test, then the call and the expected
// body. Without a third entry no body may be sent.
test.each<[string, () => Promise<unknown>, object?]>([
  // Fixed queries and bodies
  ['GET mall/product/set?key=new_products_recommend&size=4', () => homeApi.getproduct()],
  ['POST activity/member/gift/marketing-gift-id?key=new_member_register', () => partnerApi.getAppGiftid()],
  ['GET mix/cms/index/material/detail?label=ios_pay_guide', () => hallCourseApi.getArticleDetail()],
  ['POST shortvideo/follow-course/member/lastStudy', () => homeApi.followlast()],
  [setRoomState, () => cloudRoomApi.startLive(9), { room_id: 9, status: 1 }],
  [setRoomState, () => cloudRoomApi.endLive(9), { room_id: 9, status: 0 }],
  ['POST mix/video/member/collection/cancel', () => videoApi.cancelCollectVideo(5), { video_id: [5] }],
  [
    'POST mix/video/member/collection/cancel',
    () => videoApi.cancelCollectVideo([5, 6]),
    { video_id: [5, 6] },
  ],

  // A studio or organisation in the path
  [
    'POST hallcore/course/member/course-plan-order/sign-in?hall_id=3',
    () => bookingApi.memberSignIn(7, 3),
    { id: 7 },
  ],
  [
    'POST org-member/coupon/member/member-coupon/course-coupon-list?hall_id=null',
    () => hallCourseApi.coupon({ use_limit: 7 }, null),
    { use_limit: 7 },
  ],
  ['GET hall/course/member/coach/detail?org_id=4%26coach_id%3D9', () => coachApi.getDetail('4&coach_id=9')],
  [
    'GET hall/course/member/coach/private-course-list?org_id=4&page=1',
    () => coachApi.courselist(4, { page: 1 }),
  ],
  [
    'DELETE hall/course/member/coach/delete-course?org_id=4&course_id=8',
    () => coachApi.deletecourse({ course_id: 8 }, 4),
  ],
  [
    `${cardOrder}?org_id=12`,
    () => courseCardApi.createOrder({ ...order, org_id: 12 }),
    { ...order, org_id: 12 },
  ],
  [cardOrder, () => courseCardApi.createOrder(order), order],

  // What is not given stays away
  [
    'GET hallcore/member/member/member-course-card-purchase/getstatus?orderid=5&ingoreError=true',
    () => courseCardApi.getSearchDeatil(5, ''),
  ],
  ['GET event/activity/detail?activity_id=3', () => activityApi.findActivityById(3, '')],
  ['GET event/activity/process?activity_id=3', () => activityApi.process(3)],
  ['GET sub/class/list?school_id=1&grade_id=2', () => schoolApi.getClassList(1, 2)],
  ['GET sub/school/list?city_id=5', () => schoolApi.getSchoolList({ name: '', page: 0, city_id: 5 })],
])('%s', async (call, run, body) => {
  await run()
  // `toMatchObject` compares the length of arrays too, so a second request would fail the row.
  expect(sent).toMatchObject([{ call, body }])
})

test('tells the server which phone a card is bought on, unless the page knows better', async () => {
  vi.spyOn(phone, 'os', 'get').mockReturnValue('ios')
  await courseCardApi.getBuyCardList({ hall_id: 1 })
  await courseCardApi.getBuyCardList({ hall_id: 1, from: 4 })
  // On iOS 3 is filled in, but the caller's own 4 wins.
  expect(sent.map(({ body }) => body)).toEqual([
    { from: 3, hall_id: 1 },
    { from: 4, hall_id: 1 },
  ])
})

test('says who looks at the posts of others', async () => {
  await momentApi.getUserWorkList({ page: 1, limit: 10, uid: 3 }, 7)
  await momentApi.getComment({ message_id: 3 }, 7)
  await momentApi.getComment({ message_id: 3 })
  // `Headers.get` gives null for a header that was not sent, as in the last call, which names no
  // viewer.
  expect(sent.map(({ header }) => header.get('Member-Id'))).toEqual(['7', '7', null])
})

test('shows a failure unless the caller takes it on', async () => {
  // A function, because the body of a `Response` can be read only once and each request needs a
  // fresh one.
  const refusal = () => Response.json({ message: '没有报名' }, { status: 400 })
  const path = activityApi.urls.getRegisterInfo
  answers = { [path]: refusal(), [videoMemberApi.urls.getUserDetail]: refusal() }

  await expect(videoMemberApi.getUserDetail()).rejects.toThrow()
  await expect(activityApi.getRegisterInfo({ activity_id: 3, ignoreError: true })).rejects.toThrow()
  // The flag silences the notice and still travels in the query.
  expect(sent.at(-1)?.call).toBe(`GET ${path}?activity_id=3&ignoreError=true`)
  // Gives a late notice time to appear; without the wait the check for null could pass too early.
  await wait(0)
  expect(notices.toast).toBeNull()

  answers[path] = refusal()
  await expect(activityApi.getRegisterInfo({ activity_id: 3 })).rejects.toThrow()
  // The notice may follow the rejection, hence the polling.
  await expect.poll(() => notices.toast?.text).toBe('没有报名')
})

describe('every method', () => {
  type Method = (...args: unknown[]) => Promise<unknown>
  type Urls = Record<string, string>
  type Api = { urls: Urls; workUrls?: Urls }
  // Eager, since `test.each` needs its rows while the tests are being collected. A new `*Api.ts`
  // beside this file joins by itself.
  const modules = import.meta.glob<Record<string, Api>>('./*Api.ts', { eager: true })

  test.each(Object.values(modules).flatMap((module) => Object.entries(module)))(
    'of %s reaches the path that stands under its name',
    async (_, { urls, workUrls, ...methods }) => {
      const paths: Urls = { ...urls, ...workUrls }
      // Methods without a path under their own name are passed over, such as `videoBanner`, which
      // uses that of `material`.
      const named = Object.entries(methods as Record<string, Method>).filter(([name]) => paths[name])
      for (const [name, method] of named) {
        sent = []
        // Each argument is 1 whatever the parameter's type, so a method must cope with a number
        // where it expects a record.
        await method(1, 1, 1)
        // Splitting `GET sub/class/list?school_id=1` at the blank and the question mark leaves the
        // path at index 1. Only the first request counts, and `name` tells which method failed.
        expect(sent[0]?.call.split(/[ ?]/)[1], name).toBe(paths[name]!.split('?')[0])
      }
    },
  )
})

describe('memberInfo', () => {
  const { urls } = memberApi

  test('puts the member together, what comes later winning', async () => {
    // Overlapping fields show who wins: `fans_number` 3 from `memberInfo` beats 9 from
    // `roleDetail`, while `is_coach` true from `platformDetail` beats false.
    answers = {
      [urls.memberInfo]: { nickname: 'old', fans_number: 3 },
      [urls.roleDetail]: { is_coach: false, fans_number: 9 },
      [urls.shareholderRole]: { is_shareholder: true, halls: [{ id: 1 }] },
      [urls.partner]: { id: 12, status: 1 },
      'crm/config/detail': { value: 'https://consultant' },
      [urls.platformDetail]: { is_coach: true, avatar: 'old.png' },
      [urls.getCardConsume]: { can: true, authorizable: false },
    }
    expect(await memberApi.memberInfo()).toEqual({
      fans_number: 3,
      is_coach: true,
      is_participate_promotion: false,
      is_participate_wenzhou_promotion: false,
      is_participate_beijing_promotion: false,
      new_member_hall: [],
      is_shareholder: true,
      halls: [{ id: 1 }],
      partner_id: 12,
      partner_status: 1,
      crm_wechat_link: 'https://consultant',
      isVip: false,
      vipTime: null,
      can: true,
      authorizable: false,
    })
  })

  // Calendar days count, with the last day included: at 23:30 on 10 March that same date still
  // gives 1, the next day 2, and the day before 0. `isVip` is expected to be true in all three.
  test.each([
    ['2024-03-10', 1],
    ['2024-03-11 00:00:00', 2],
    ['2024-03-09', 0],
  ])('counts the VIP days to %s: %i', async (lastDay, vipTime) => {
    // Month 2 is March. Only `Date` is faked, so real timers keep running and the awaited calls
    // can finish.
    vi.useFakeTimers({ now: new Date(2024, 2, 10, 23, 30), toFake: ['Date'] })
    onTestFinished(() => void vi.useRealTimers())
    answers = { [urls.platformDetail]: { vip_effective_date: lastDay } }
    expect(await memberApi.memberInfo()).toMatchObject({ isVip: true, vipTime })
  })

  // One refused answer rejects the whole call, so callers get no half-filled member.
  test('fails when one of its answers does', async () => {
    answers = { 'crm/config/detail': Response.json({ message: '' }, { status: 422 }) }
    await expect(memberApi.memberInfo()).rejects.toThrow()
  })
})
