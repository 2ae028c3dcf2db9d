/*
 * Plays the activity routes through the app's own API objects, against a studio set up anew and
 * entered as plain before each test. The studio reads its clock from the variable now, so a test
 * lets time pass by adding to it. The ids used are those of activities, works and classes that the
 * demo begins with.
 */
import { beforeEach, expect, test } from 'vitest'
import { activityApi } from '@/api/ActivityApi'
import { activityMemberApi } from '@/api/ActivityMemberApi'
import { cloudRoomApi } from '@/api/CloudRoomApi'
import { competitionApi } from '@/api/CompetitionApi'
import { enterAs } from '@/ums/demo'
import { useStudio } from '../../tests/studio.ts'

let now = 0
beforeEach(async () => {
  // Months count from zero, so this is 6 March 2030, ten minutes before midnight. The token
  // lifetime of 10 ** 7 seconds, about 115 days, keeps the login good when a test moves the clock
  // by days.
  now = new Date(2030, 2, 6, 23, 50).getTime()
  useStudio({ now: () => now, tokenLifetime: 10 ** 7 })
  await enterAs('plain')
})

const refused = (code: string) => expect.objectContaining({ code })

test.each([
  [1, 'FIELD_REQUIRED'],
  [2, 'REGISTERED'],
  [4, 'NOT_OPEN'],
  [10, 'PAUSED'],
  [12, 'ACTIVITY_OVER'],
])('a sign-up for activity %i is refused: %s', async (activity_id, code) => {
  await expect(activityApi.register({ activity_id })).rejects.toEqual(refused(code))
})

test('another member sees how far a registration has come, and nothing else of it', async () => {
  // Read as plain, before the login changes, because an activity lists only the viewer's own
  // registrations in users.
  const [{ id: user_id } = { id: 0 }] = (await activityApi.findActivityById(11)).users!
  await enterAs('vip')
  const { process, current } = await activityApi.process(11, user_id)
  // A step's info would take the place of its status here, so three bare numbers show that none
  // was given away.
  expect([current, process?.map(({ status, info }) => info ?? status)]).toEqual([undefined, [1, 1, 0]])
  await expect(activityApi.handle({ activity_id: 11, user_id })).rejects.toEqual(refused('NOT_REGISTERED'))
  await expect(activityApi.register({ activity_id: 11 })).rejects.toEqual(refused('FULL'))
})

// Counted from 23:50, these are 23:50, 01:05, 01:11 and 16:30, so the class has to be open across
// midnight and into the next afternoon.
test.each([0, 75, 81, 1000])(
  '%i minutes on, the open class can be signed in to, and only then entered',
  async (minutes) => {
    now += minutes * 60_000
    const enter = () => cloudRoomApi.cloudRoomEnter({ room_id: 700_200 })
    await expect(enter()).rejects.toEqual(refused('NOT_SIGNED_IN'))
    await activityApi.handle({ activity_id: 2, course_id: 700_200 })
    expect(await enter()).toHaveProperty('user_id')
  },
)

test('the seventh day in a row earns a certificate, and a day counts once', async () => {
  const clockIn = () => activityApi.handle({ activity_id: 9, file: 'work/7.jpg' })
  await clockIn()
  await expect(clockIn()).rejects.toEqual(refused('CLOCKED_IN'))
  // The new certificate stands first, as the list runs from the latest to the earliest.
  expect((await activityMemberApi.getUserPrizes()).map(({ name }) => name)).toEqual([
    '七日晨练打卡',
    '「垫上四季」作品展',
  ])

  // From 6 to 8 March the whole of the 7th goes by without a clock-in, which breaks the row: the
  // count is back at 0.
  now += 2 * 86_400_000
  expect(await activityApi.getStageInfo({ activity_id: 9 })).toMatchObject({ count: 0, prize: {} })
})

test('a member has three votes', async () => {
  const vote = () => competitionApi.workVote({ activity_id: 6, work_id: 3, stage_id: 606 })
  // The votes are awaited one after another, so what remains falls in a fixed order.
  expect([await vote(), await vote(), await vote()].map(({ remaining }) => remaining)).toEqual([2, 1, 0])
  await expect(vote()).rejects.toEqual(refused('NO_VOTES'))
})

test('a work is changed as often as its step allows, also while it is reviewed', async () => {
  const work = { activity_id: 8, title: '晨光', content: ['work/1.jpg'], fields: { 拍摄日期: '2030-03-06' } }
  // Reads user_id only when called, which is why it may stand above the line that declares it.
  const at = async () => (await activityApi.process(8, user_id)).current?.type
  const [{ id: user_id } = { id: 0 }] = (await activityApi.findActivityById(8)).users!
  await activityApi.handle(work)
  now += 46_000
  expect(await at()).toBe('review')

  const [{ id: work_id } = { id: 0 }] = (await activityApi.getStageInfo({ activity_id: 8 })).works!
  // With work_id the call changes the work already handed in. Two changes pass, and the third is
  // refused.
  const change = () => activityApi.handle({ ...work, work_id })
  await change()
  expect(await at()).toBe('review')
  await change()
  await expect(change()).rejects.toEqual(refused('NO_CHANGES'))
})
