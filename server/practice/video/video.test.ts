/*
 * Calls the app's own video API against a practice studio, logged in as a demo member. The studio
 * reads `now` through a closure, so a test passes time by adding to it. Each test gets a new
 * studio and login, and the expected points rest on the past that `demoViewers` sets up.
 */
import { beforeEach, expect, test } from 'vitest'
import type { WatchRecord } from '@/api/records/videos'
import { videoApi } from '@/api/VideoApi'
import { videoMemberApi } from '@/api/VideoMemberApi'
import { ums } from '@/ums'
import { member, useStudio } from '../../../tests/studio'
import { members } from '../../account/members.ts'
import { practiceLog } from '../practice-log.ts'

const hour = 3600_000
let now: number
let studio: ReturnType<typeof useStudio>

beforeEach(async () => {
  now = Date.parse('2030-05-01T10:00:00')
  // The lifetime is in seconds, about 115 days, so the login survives the six days that a test
  // skips.
  studio = useStudio({ now: () => now, tokenLifetime: 1e7 })
  await ums.authService.login(member(1))
})

/**
 * The start time is the same in each call, and it is what joins the reports into one sitting.
 */
const report = (status: WatchRecord['status'], seconds: number) =>
  videoApi.watchRecord({
    video_id: 1,
    start_watch_time: '2030-05-01 09:59:00',
    watch_channel: 'app',
    status,
    schedule_time: seconds,
    watch_time: seconds,
  })
const pausedAt = async () => (await videoApi.watchPauses({ video_id: 1 })).schedule_time

test('a paid video plays for 48 hours, and tells nobody else where', async () => {
  expect(await videoApi.paymentVerify(2, true)).not.toHaveProperty('playList')
  await videoApi.paymentVideo(2)
  now += 47 * hour
  expect((await videoApi.paymentVerify(2, false)).playList).toHaveLength(3)
  // Now 49 hours after the purchase, one past the ticket's end, and the points left no longer pay
  // for another.
  now += 2 * hour
  expect(await videoApi.paymentVerify(2, false)).toMatchObject({ code: -2 })
  await expect(videoApi.paymentVideo(2)).rejects.toThrow('点数不足')
})

test('points are announced before they expire, and the log says where they went', async () => {
  expect(await videoMemberApi.getUserDetail()).toMatchObject({ account: { points: 12 }, expired_points: 12 })
  now += 6 * 24 * hour
  expect(await videoMemberApi.getUserDetail()).toMatchObject({ account: { points: 0 }, expired_points: 0 })
  // The latest stands first: 30 recharged, less 10 and 8 for two videos, leaves the 12 that
  // expired.
  expect((await videoMemberApi.getPointDetail()).data.map(({ amount }) => amount)).toEqual([-12, -8, -10, 30])
})

test('a place is kept for the day', async () => {
  await report(0, 40)
  expect(await pausedAt()).toBe(40)
  now += 24 * hour
  expect(await pausedAt()).toBeUndefined()
})

test('the reports of one sitting make one entry, which an overtaken report leaves closed', async () => {
  await report(0, 100)
  expect(await report(1, 120)).toEqual({ score: 5 })
  // This report arrives after the completed one, so it is dropped and earns nothing.
  expect(await report(0, 110)).not.toHaveProperty('score')

  expect(await pausedAt()).toBeUndefined()
  expect((await videoApi.getMemberPlayLogs()).today).toMatchObject([{ video_id: 1 }])
  const practised = studio.use(practiceLog).of(studio.use(members).demo.plain)
  // The start time leaves out what the demo member watched earlier; 120 seconds count as 2
  // minutes.
  expect(practised.filter(({ started_at }) => started_at === '2030-05-01 09:59:00')).toMatchObject([
    { course_type: 12, duration: 2, status: 1 },
  ])
})
