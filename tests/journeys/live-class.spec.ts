/*
 * Plays whole classes with several members at once, each in a browser context of their own but in
 * the same studio. What one does is checked on the pages of the others: moving pictures, sound,
 * slides, chat and the state of the class. Each class closes with a look at the devices and
 * connections of somebody who has left, which must all be released. The last test needs one page
 * only and covers the way into a booked class and out of it.
 */
import type { Page } from '@playwright/test'
import { button, expect, sees, tap, top } from './journey'
import {
  answerDialog,
  closeSheet,
  expectMoving,
  forge,
  openConnections,
  runningDevices,
  soundHeard,
  test,
  tile,
  write,
} from './live-class'

// Triples the time limit for the tests of this file.
test.slow()

const stage = (page: Page, name: '大屏' | '小屏') => top(page).getByRole('region', { name })

test('a coach holds a small class, from its start to her fee', async ({ join }) => {
  const [coach, plain] = await Promise.all([join('coach', 'index'), join('plain', 'user')])
  for (const page of [coach, plain]) {
    await button(page, '摄像头').click()
    await button(page, '麦克风').click()
  }
  await button(coach, '开始直播').click()
  await answerDialog(coach, '确定开始直播？')
  await sees(plain, '直播中')
  await expectMoving(tile(top(coach), '林小满'))
  await expectMoving(tile(top(plain), '周以宁'))
  await expect.poll(() => soundHeard(plain)).toBeGreaterThan(0)

  await button(coach, '设置').click()
  await top(coach).getByRole('switch', { name: '全员禁麦' }).click()
  // A track that is merely disabled would still be 'live' and listed, so the microphone has to be
  // stopped for this to hold.
  await expect.poll(() => runningDevices(plain)).toEqual(['video'])
  await closeSheet(coach)

  // Whoever comes late finds the class as it stands, and sees those who are in it.
  const vip = await join('vip', 'user')
  await sees(vip, '直播中')
  await button(vip, '麦克风').click()
  await expect(vip.getByText('管理员已禁用音频')).toBeVisible()
  await button(vip, '摄像头').click()
  await expectMoving(tile(top(vip), '林小满'))
  await expectMoving(tile(top(plain), '苏念'))

  // Messages arrive in order: once the text is there, so are the commands before it.
  await forge(vip, 'small', 'MUTE_ALL_VIDEO', 'true')
  await write(vip, '抱歉来晚了')
  // Two messages have gone out, the command and the text, but only the text counts as unread.
  await expect(button(plain, '聊天')).toHaveText('1')
  await button(plain, '聊天').click()
  await sees(plain, '抱歉来晚了')
  await closeSheet(plain)
  // Obeying the other member's command would have stopped the camera and left an empty list.
  expect(await runningDevices(plain)).toEqual(['video'])

  await button(coach, '结束直播').click()
  await answerDialog(coach, '确定结束直播？')
  // The two are the member who was there from the start and the one who came late; the coach isn't
  // counted. `\s` stands for the break between the lines.
  await answerDialog(coach, /上课人数: 2 体验人数: 0 课时费: 140.00\s课时费还没确认/)
  await sees(plain, '准备中')

  await button(plain, '返回').click()
  await answerDialog(plain, '确认退出直播间？')
  await expect(tile(top(coach), '林小满')).toContainText('已离线')
  expect([await runningDevices(plain), await openConnections(plain)]).toEqual([[], 0])
})

test('in an open class everybody sees what the coach shows, and a manager records it', async ({ join }) => {
  const [coach, plain] = await Promise.all([join('coach', 'open-class'), join('plain', 'open-class')])
  await button(coach, '摄像头').click()
  await expectMoving(tile(stage(plain, '大屏'), '周以宁'))

  // After the swap the slides fill the large stage and the coach moves to the small one, which the
  // member's page has to follow.
  await button(coach, '交换大小屏').click()
  await button(coach, '下一页').click()
  await expect(stage(plain, '大屏').getByAltText('课件')).toHaveAttribute('src', /props/)
  await expectMoving(tile(stage(plain, '小屏'), '周以宁'))

  await forge(plain, 'open', 'SLIDE_SHOW_ON_PREVIOUS', '0')
  await write(plain, '老师好')
  await expect(top(coach).getByRole('log')).toHaveText('林小满：老师好')
  // Still the second slide of four. The member's greeting, sent after the command, is already in
  // the log, so the command has arrived and turned nothing back.
  await sees(coach, '2/4')

  await button(coach, '聊天').click()
  await top(coach).getByRole('dialog').getByText('老师好').click({ button: 'right' })
  await coach.getByRole('menuitem', { name: '删除' }).click()
  await closeSheet(coach)
  await expect(top(coach).getByRole('log').first()).toContainText('欢迎大家来到')

  const videoOf = (page: Page) => stage(page, '大屏').locator('video')
  const timeOf = (page: Page) => videoOf(page).evaluate((video: HTMLVideoElement) => video.currentTime)
  await button(coach, '下一页').click()
  await button(coach, '播放').click()
  await expect.poll(() => timeOf(plain)).toBeGreaterThan(1)
  await button(coach, '暂停').click()
  // Joins while the video is paused, so this page has seen neither the start nor the stop and must
  // take the position from the state of the class.
  const manager = await join('vip', 'open-class', { asManager: true })
  for (const page of [plain, manager]) {
    // With 0 digits, `toBeCloseTo` allows a difference of less than half a second: 1.4 passes for
    // 1.2, but 1.8 doesn't.
    await expect.poll(() => timeOf(page)).toBeCloseTo(await timeOf(coach), 0)
  }

  // At its end a video counts as stopped, not as playing.
  await button(coach, '播放').click()
  // Waits for playback to begin, because the jump on the next line is meant to let the video run
  // out by itself.
  await expect(videoOf(coach)).toHaveJSProperty('paused', false)
  await videoOf(coach).evaluate((video: HTMLVideoElement) => (video.currentTime = video.duration - 0.5))
  await expect(button(coach, '播放')).toBeVisible()

  await button(plain, '摄像头').click()
  await button(coach, '学员(1)').click()
  await expectMoving(tile(top(coach).getByRole('dialog'), '林小满'))
  await tile(top(coach).getByRole('dialog'), '林小满').click()
  await button(coach, '确定').click()
  for (const page of [coach, manager]) await expectMoving(tile(stage(page, '大屏'), '林小满'))

  await button(manager, '录屏').click()
  await sees(manager, '[录屏中]')
  await button(manager, '结束录屏').click()
  await button(manager, '确定').click()
  await expect(button(manager, '录屏')).toBeVisible()
  // Tracks from `getDisplayMedia` are noted as well, so a screen capture still running would show
  // up here.
  expect(await runningDevices(manager)).toEqual([])

  await button(coach, '退出').click()
  await button(coach, '确定').click()
  await expect(tile(stage(plain, '小屏'), '周以宁')).toContainText('已离线')
  expect([await runningDevices(coach), await openConnections(coach)]).toEqual([[], 0])
})

test('a member signs in to a booked class, waits there for its coach, and is asked before leaving', async ({
  page,
  open,
}) => {
  await open('pages/order/list/index?mode=2', 'vip')
  await tap(page, '直播教室')
  await button(page, '签到上课').click()
  await sees(page, '课程准备中')

  // Confirming the question leads back to the list of bookings, where the class can now be entered
  // without signing in again.
  await page.goBack()
  await answerDialog(page, '确认退出直播间？')
  await tap(page, '进入课堂')
  await sees(page, '课程准备中')
})
