/*
 * Plays, leaves, resumes and pays for videos, checking both the player and the watch records that
 * the page sends. A record is caught as the body of a request that the studio has answered well,
 * so waiting for it has to begin before the action that sends it. The first test carries one
 * record through leaving, resuming and ending; the others cover a refused recharge, a paid video
 * and a visitor without a login.
 */
import type { Page } from '@playwright/test'
import type { WatchRecord } from '../../src/api/records/videos'
import { film, playsPast, useControl } from './film'
import { button, expect, sees, tap, test, top } from './journey'

/** The next report with this status that the studio has taken. */
async function reported(page: Page, status: number): Promise<WatchRecord> {
  // The address alone isn't enough: status 0 is reported on leaving and on resuming, 1 at the end,
  // and a refused report doesn't count.
  const answer = await page.waitForResponse(
    (one) => one.url().endsWith('watch-record') && one.ok() && one.request().postDataJSON().status === status,
  )
  return answer.request().postDataJSON()
}

test('a free video is left half way by the system’s back, resumed, and watched to its end', async ({
  page,
  open,
}) => {
  // Two seconds are enough to be kept, so that the journey needn't watch for longer.
  await page.route(/practice_push_rate/, (route) => route.fulfill({ json: { data: { value: 2 / 60 } } }))
  // The route above has to stand before the page opens, or an early request could still get the
  // studio's own value.
  await open('pages/video/index/index', 'plain')
  const openVideo = () => top(page).getByText('晨间流动：拜日式十二轮').first().click()
  await openVideo()
  await button(page, '播放视频').click()
  await playsPast(page, 2.5)
  // A tap on the middle of the slider.
  await useControl(page, '播放进度')
  // The film lasts 60 seconds, so the middle is near 30; 25 leaves room for a tap that lands a
  // little early.
  await playsPast(page, 25)

  await page.goBack()
  await sees(page, '是否暂存学习进度')
  // Going back a second time meets the open question. The film must stay paused and the question
  // must still be there to answer.
  await page.goBack()
  const stopped = await film(page)
  expect(stopped.paused).toBe(true)
  const [kept] = await Promise.all([reported(page, 0), tap(page, '好的')])
  expect(Math.abs(kept.schedule_time - stopped.currentTime)).toBeLessThan(1)
  expect(kept.watch_time).toBeGreaterThanOrEqual(2)
  // The stretch that was jumped over isn't counted as watched: some 3 seconds of playing may stand
  // beside a position near 30.
  expect(kept.watch_time).toBeLessThan(kept.schedule_time)

  await Promise.all([page.waitForResponse(/watch-pauses/), openVideo()])
  // Resuming sends the kept record again unchanged, so neither the position nor the time watched
  // is lost or counted twice.
  const [resumed] = await Promise.all([reported(page, 0), button(page, '播放视频').click()])
  expect(resumed).toEqual(kept)
  expect((await film(page)).currentTime).toBeGreaterThanOrEqual(kept.schedule_time)

  // Not awaited yet: the wait has to be running before the jump to second 59, which leaves one
  // second to play until the end.
  const ended = reported(page, 1)
  await top(page)
    .locator('video')
    .evaluate((video: HTMLVideoElement) => (video.currentTime = 59))
  expect(await ended).toMatchObject({ start_watch_time: kept.start_watch_time, schedule_time: 60 })
  await sees(page, '+5')

  await button(page, '返回').click()
  await button(page, '我的录播课').click()
  await tap(page, '播放记录')
  await expect(top(page).locator('section', { hasText: '今天' })).toContainText('晨间流动')
})

test('a recharge that is refused leaves no notice behind', async ({ page, open }) => {
  await open('pages/video/user/recharge/index', 'plain')
  await page.route('**/member/recharge', (route) =>
    route.fulfill({ status: 400, json: { message: '已停售' } }),
  )
  await tap(page, '点数充值')
  // The panel of a tab that isn't chosen is inert; leaving it out makes the click land in the
  // visible one.
  await top(page).locator('[role=tabpanel]:not([inert])').getByText('确认协议并充值').click()
  await tap(page, '好的')
  await expect(page.getByText('已停售')).toBeVisible()
  await expect(top(page).getByText('温馨提示')).toBeHidden()
})

test('a paid video: too few points, a recharge, the payment, then speed and full screen', async ({
  page,
  open,
}) => {
  await open('pages/video/detail/index?id=11', 'plain')
  await sees(page, '请先充值点数或天数')
  await tap(page, '立即充值')
  await tap(page, '点数充值')
  const tab = top(page).locator('[role=tabpanel]:not([inert])')
  await tab.getByRole('radio', { name: '100点' }).click()
  await tab.getByText('确认协议并充值').click()
  await tap(page, '好的')
  await page.getByText('支付', { exact: true }).click()
  await expect(top(page).getByText('温馨提示')).toBeHidden()

  await page.goBack()
  await sees(page, '付费后观影有效期至')
  await tap(page, '确定')
  await playsPast(page, 0.3)

  await useControl(page, '倍速')
  await button(page, 'x 1.5').click()
  expect((await film(page)).playbackRate).toBe(1.5)

  await useControl(page, '全屏')
  await expect(top(page).locator('[data-stage=full]')).toHaveAttribute('data-turn', '-90')
  await expect(button(page, 'x 1.5')).toBeHidden()
  // A trial click checks that the button can be reached and isn't covered, without pressing it.
  await button(page, '投电视').click({ trial: true })
  // In full screen, going back only leaves full screen; the steps below go on with the same video.
  await page.goBack()
  await expect(top(page).locator('[data-stage=full]')).toHaveCount(0)

  await button(page, '取消收藏').click()
  await expect(button(page, '收藏')).toBeVisible()
  // Neither full screen nor the change of favourites may have paused the film or reset its speed.
  expect(await film(page)).toMatchObject({ paused: false, playbackRate: 1.5 })

  await page.goto('/#/pages/video/mine/index')
  await expect(top(page).getByText('剩余点数')).toHaveText('102剩余点数')
})

test('a visitor searches, opens a video and is led to the login', async ({ page, open }) => {
  await open('pages/video/search/index')
  await top(page).getByPlaceholder('搜索').fill('肩颈')
  await page.keyboard.press('Enter')
  await tap(page, '午休时的肩颈放松')
  await sees(page, '您还没有登录，请登录后观看')
  await tap(page, '立即登录')
  await expect(page).toHaveURL(/users\/login/)
})
