/*
 * Tests studying and buying courses through the app's own API modules against a studio with a
 * clock that the tests can move. Each test logs a demo member in first, then studies, orders or
 * claims, and checks what the server answers next. The expected numbers come from the rows of the
 * demo's courses and offers, so changing those rows can break tests here.
 */
import { expect, test } from 'vitest'
import { followCourseApi } from '@/api/FollowCourseApi'
import { shortVideoApi, type CourseOrderRequest } from '@/api/ShortVideoApi'
import { shortVideoMemberApi } from '@/api/ShortVideoMemberApi'
import { ums } from '@/ums'
import { member, useStudio } from '../../../tests/studio'
import { members } from '../../account/members.ts'
import { practiceLog } from '../practice-log.ts'

/**
 * The month counts from 0, so 4 is May. The studio reads `clock.now` at each call, so a test moves
 * time by changing that field. At 23:00 an hour is left of the day.
 */
async function logIn(id: number) {
  const clock = { now: new Date(2031, 4, 6, 23, 0).getTime() }
  const studio = useStudio({ now: () => clock.now, tokenLifetime: 1e9 })
  await ums.authService.login(member(id))
  return { studio, clock }
}

/**
 * Starts a study and hands back the steps that can follow, all bound to the same course and
 * lesson; `upload` and `leave` also carry the key from the start. It rejects when the start is
 * refused, which the tests of missing rights rely on.
 */
async function study(course_id: number, course_node_id?: number) {
  const content = { course_id, course_node_id }
  const { study_key } = await shortVideoApi.getStudyStart({ ...content, study_key: '', platform: 'app' })
  return {
    stash: () => shortVideoApi.studyStash(content),
    upload: (time: number) => shortVideoApi.studyUpload({ study_key, time, schedule_time: time }),
    leave: (time: number) =>
      shortVideoMemberApi.getStudyLeave({
        ...content,
        study_key,
        time,
        schedule_time: time,
        is_messge: true,
      }),
  }
}

const locks = async (id: number) => (await shortVideoApi.getDetail(id)).nodes!.map(({ lock }) => lock)

test('a lesson opens at the completion rate of the one before, with points once', async () => {
  const { studio } = await logIn(3)
  // Nothing has been completed yet, so the second lesson is still shut.
  await expect(shortVideoApi.getCourseNodeVideo(101002)).rejects.toMatchObject({ code: 'LESSON_LOCKED' })
  const first = await study(101, 101001)
  // 19 seconds don't complete the lesson and 20 do, so these two calls hold the threshold between
  // them.
  expect(await first.leave(19)).toEqual({ message: 'error', unlock: false })
  expect(await first.upload(20)).toEqual({ score: 5, unlock_message: '已解锁下一节' })
  // The later report still succeeds, but its answer has no score: the points came with the upload.
  expect(await first.leave(24)).toEqual({ message: 'success', unlock: true })
  // One completed lesson opens only the next one; the third stays locked.
  expect((await locks(101)).slice(0, 3)).toEqual([false, false, true])
  const [latest] = studio
    .use(practiceLog)
    .of(studio.use(members).demo.coach)
    .filter((one) => one.course_type === 11)
  expect(latest).toMatchObject({
    content: '零基础瑜伽七天入门-认识呼吸',
    status: 1,
    properties: { video_id: 101 },
  })
})

test('a stash keeps the highest report, until its day is over', async () => {
  const { clock } = await logIn(3)
  const { upload, stash } = await study(201)
  await upload(40)
  // A lower report after a higher one must not take the progress back.
  await upload(30)
  expect(await stash()).toMatchObject({ time: 40, schedule_time: 40 })
  // From 23:00 to 01:00 of the next day, which ends the stash though only two hours have passed.
  clock.now += 2 * 3600_000
  expect(await stash()).not.toHaveProperty('practice_id')
})

test('a record that is deleted takes its stash with it', async () => {
  await logIn(3)
  const { upload, stash } = await study(201)
  await upload(40)
  const { data } = await shortVideoMemberApi.practiceList({ type: 1, page: 1, size: 10 })
  // The record is found by its course, as the member may have others from today.
  await shortVideoMemberApi.delete(data!.find(({ course_id }) => course_id === 201)!)
  expect(await stash()).not.toHaveProperty('practice_id')
})

// Each row has a title, the member's id, what differs in the order, and the amount in yuan. Course
// 102 costs 9900 cents, hence 99; the VIP price of 79.2 is four fifths of it; offer 1 sets 4990
// cents, hence 49.9; the card takes 18 off.
test.each<[string, number, Partial<CourseOrderRequest>, number]>([
  ['the list price, whatever the order says', 1, { discount_price: 1 }, 99],
  ['the VIP price', 2, {}, 79.2],
  ['the price of a running offer', 1, { discount_single_id: 1 }, 49.9],
  [
    'what a welfare card leaves',
    1,
    { payment: { channel: 'card', biz_id: 'welfare-shanghai', card_id: 702 } },
    81,
  ],
])('charges %s, and opens the course once it is paid', async (_, id, how, amount) => {
  const { studio } = await logIn(id)
  // `how` is spread last, so a row can replace the payment, as the welfare card does.
  const order = await shortVideoApi.getOrderCreat({
    course_id: 102,
    from: 'app',
    payment: { channel: 30 },
    ...how,
  })
  const { prepayid } = order.trade_info!.app_order_data!
  const asked = await studio.app.request(`/api/demo/pay?prepayid=${prepayid}`)
  expect((await asked.json()).data.amount).toBe(amount)
  // Ordering alone opens nothing: the course shows no order until the payment below has gone
  // through.
  expect(await shortVideoApi.getDetail(102)).toMatchObject({ order: null, user_course: null })

  const headers = { 'content-type': 'application/json' }
  await studio.app.request('/api/demo/pay', { method: 'POST', headers, body: JSON.stringify({ prepayid }) })
  expect(await shortVideoApi.getDetail(102)).toMatchObject({ order: { id: order.id } })
})

test('a claimed course is open for the days of its offer; an ended offer gives nothing', async () => {
  const { clock } = await logIn(1)
  const claim = (course_id: number, discount_single_id?: number) =>
    shortVideoApi.getOrderCreat({ course_id, discount_single_id, from: 'app' })
  // Course 203 is for VIP members and member 1 isn't one, so it can't be studied before the claim.
  await expect(study(203)).rejects.toMatchObject({ code: 'NO_RIGHT' })
  // Offer 4 ended ten days ago. The claim after it names neither an offer nor a payment for a
  // course that has a price.
  await expect(claim(205, 4)).rejects.toMatchObject({ code: 'OFFER_ENDED' })
  await expect(claim(102)).rejects.toMatchObject({ code: 'NO_PAYMENT' })
  await claim(203, 3)
  await study(203)
  // Seven days from the moment of the claim, to the hour, not to the end of a day.
  expect((await followCourseApi.getDetail(203)).user_course?.effective_time).toBe('2031-05-13 23:00:00')
  // Eight days pass the seven of the offer, so the right is gone again.
  clock.now += 8 * 24 * 3600_000
  await expect(study(203)).rejects.toMatchObject({ code: 'NO_RIGHT' })
})
