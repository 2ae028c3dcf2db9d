/*
 * Plays lessons and follow-along courses in a real video element and checks what is unlocked,
 * asked, recorded and cast. Before the app loads, each page gets a shifted clock and a register of
 * held resources in `window`; `practiseFor` moves that clock and `leavesNothing` demands that the
 * register is empty again. Film position and practice time are thus steered separately, `runsOut`
 * moving only the film. Where the record matters, `lastStudy` from `elsewhere` is read after the
 * page has acted.
 */
import type { Page } from '@playwright/test'
import { film, playsPast, useControl } from './film'
import { button, expect, fill, sees, tap, test, top } from './journey'
import { elsewhere } from './past-the-app'

declare global {
  interface Window {
    /** Seconds added to the clock that practice is counted by. */
    skipped: number
    /** Wake locks and report timers that are still held. */
    held: Set<unknown>
  }
}

// An init script runs before the page's own scripts at every load, so the app never gets hold of
// the unpatched functions.
test.beforeEach(({ page }) =>
  page.addInitScript(() => {
    Object.assign(window, { skipped: 0, held: new Set() })
    // Bound, because the browser's `now` throws when called without its `performance` object.
    const now = performance.now.bind(performance)
    // With `skipped` at 20, each reading is 20,000 ms ahead of the real one.
    performance.now = () => now() + window.skipped * 1000

    // Stands in for the browser's wake lock; an entry stays in `held` until the app calls
    // `release` on it.
    async function request() {
      const lock = { release: () => window.held.delete(lock) }
      window.held.add(lock)
      return lock
    }
    // `wakeLock` is a getter without a setter, so plain assignment would not replace it.
    Object.defineProperty(navigator, 'wakeLock', { value: { request } })
    const { setInterval: start, clearInterval: stop } = window
    Object.assign(window, {
      setInterval(run: () => void, ms: number) {
        const timer = start(run, ms)
        // Only timers of exactly ten seconds are registered. If the app's report interval changes,
        // this number has to change with it, or a leaked timer goes unnoticed.
        if (ms === 10_000) window.held.add(timer)
        return timer
      },
      clearInterval(timer: number) {
        window.held.delete(timer)
        stop(timer)
      },
    })
  }),
)

const practiseFor = (page: Page, seconds: number) =>
  page.evaluate((more) => (window.skipped += more), seconds)
const isOn = (page: Page, route: string) => expect(top(page)).toHaveAttribute('data-route', route)
/**
 * Jumps to 0.2 seconds before the end and lets the film finish by playing. The duration must be
 * known by then, since setting the time to NaN throws.
 */
const runsOut = (page: Page) =>
  top(page)
    .locator('video')
    .evaluate((video: HTMLVideoElement) => (video.currentTime = video.duration - 0.2))

async function leavesNothing(page: Page) {
  await expect(page.locator('video')).toHaveCount(0)
  // Polled, as a release may come slightly after the video has left the document.
  await expect.poll(() => page.evaluate(() => window.held.size)).toBe(0)
}

async function startLesson(page: Page, past = 0.2) {
  await button(page, '播放视频').click()
  await playsPast(page, past)
}

test('a course is bought with a coupon; a finished lesson opens the next, a skipped one does not', async ({
  page,
  open,
}) => {
  await open('pages/shortvideo/index', 'plain')
  await tap(page, '脊柱养护系统课')
  await tap(page, '¥99 立即购买')
  await tap(page, '2张可用')
  await page.getByRole('checkbox', { name: '系统课程八五折' }).click()
  await page.getByRole('checkbox', { name: '阅读并同意' }).click()
  // The 15 percent coupon makes 99 × 0.85 = 84.15.
  await tap(page, '¥ 84.15 立即支付')
  const wechat = page.getByRole('region', { name: '付款' })
  await expect(wechat).toContainText('¥84.15')
  await wechat.getByRole('button', { name: '支付' }).click()
  await sees(page, '购买成功')
  await tap(page, '返回')

  await tap(page, '开始练习')
  await isOn(page, 'pages/shortvideo/node/index')
  await tap(page, '放松颈椎')
  await sees(page, '完成前一小节后，课程自动解锁')
  await tap(page, '好的')
  await startLesson(page)
  // The clock gains 20 seconds before the film is sent to its end, so this lesson counts as
  // practised. The next lesson gets no such gain and is refused.
  await practiseFor(page, 20)
  await runsOut(page)
  await sees(page, '已完成1次')
  await sees(page, '+5')

  await tap(page, '放松颈椎')
  await expect(top(page).getByRole('heading', { level: 1 })).toHaveText('放松颈椎')
  await startLesson(page)
  await runsOut(page)
  await sees(page, '练习时长不足，无法解锁下一节')
  await tap(page, '继续练习')
  // The position after this is read only once, so the film has to be running again first.
  await expect.poll(() => film(page)).toMatchObject({ paused: false })
  expect((await film(page)).currentTime).toBeLessThan(45)
  await runsOut(page)
  await tap(page, '结束练习')
  await isOn(page, 'pages/shortvideo/detail/index')
  await sees(page, '已完成1次')
  await leavesNothing(page)
})

test('a lesson is left too soon, stashed and resumed, dropped, and completed', async ({ page, open }) => {
  test.slow()
  await open('pages/shortvideo/detail/index?id=101', 'plain')
  const { lastStudy } = await elsewhere(page, 'plain')
  // Leaves the lesson after a given gain in practice time, expects the matching question with the
  // film paused behind it, answers it and checks that nothing stays held. The result is the film's
  // position while the question stood.
  async function leaveAfter(seconds: number, question: string, answer: string) {
    await practiseFor(page, seconds)
    await playsPast(page, (await film(page)).currentTime + 0.3)
    await page.goBack()
    await sees(page, question)
    const { currentTime, paused } = await film(page)
    expect(paused).toBe(true)
    await tap(page, answer)
    await isOn(page, 'pages/shortvideo/detail/index')
    await leavesNothing(page)
    return currentTime
  }

  // Taken before the lesson starts and with no seconds skipped in this round, so real elapsed time
  // is an upper limit for the practice counted.
  const since = Date.now()
  await tap(page, '山式与站立')
  await startLesson(page, 2)
  const played = await leaveAfter(0, '练习时间过短，无法保存记录', '结束练习')
  await expect.poll(lastStudy).toMatchObject({ id: 101002, isLeft: true })
  // Practice is counted by the clock; on a busy machine the film starts late.
  const { seconds } = await lastStudy()
  // If the film was left at 2.4 seconds, any count above 0.4 passes.
  expect(seconds).toBeGreaterThan(played - 2)
  expect(seconds).toBeLessThan((Date.now() - since) / 1000)

  await tap(page, '继续练习')
  await startLesson(page, 1.5)
  // The stored position is a whole second, so leaving at 1.9 must be stored as 2.
  const stoppedAt = Math.round(await leaveAfter(16, '是否暂存学习进度', '好的'))
  await sees(page, /暂存00:00:\d\d/)
  const stashed = await lastStudy()
  expect(stashed).toMatchObject({ position: stoppedAt, isLeft: false })

  // The wait is set up before the tap, and `finished` holds the test until the whole body is in,
  // so play does not start before the stashed position has arrived.
  const resumed = page.waitForResponse(/member\/stash/)
  await tap(page, '继续练习')
  await (await resumed).finished()
  await startLesson(page, 0)
  expect((await film(page)).currentTime).toBeGreaterThanOrEqual(stoppedAt)
  await leaveAfter(5, '是否暂存学习进度', '不用了')
  await expect.poll(lastStudy).toMatchObject({ isLeft: true, isComplete: false })
  // The seconds of the resumed lesson add to the stashed ones instead of starting again from zero.
  expect((await lastStudy()).seconds).toBeGreaterThanOrEqual(stashed.seconds + 5)

  await tap(page, '继续练习')
  await startLesson(page)
  // The question depends on the practice time: none was too short, 16 seconds offered a stash, and
  // 48 more lead to saving a completed lesson.
  await leaveAfter(48, '确定结束练习并保存记录吗？', '确定')
  await expect(top(page).getByText('已完成1次')).toHaveCount(2)
})

test('a lesson is commented on, and cast to the TV, which pauses and stops', async ({ page, open }) => {
  await open('pages/shortvideo/node/index?course_id=101&id=101002', 'plain')
  await tap(page, '讨论区')
  await fill(page, { '来说点什么吧...': '<b>站稳了</b>' })
  await tap(page, '发布')
  await sees(page, '<b>站稳了</b>')

  await startLesson(page)
  await useControl(page, '投电视')
  await tap(page, '客厅的电视（演示）')
  await sees(page, '正在播放')
  const tv = page.getByRole('complementary', { name: '演示电视' }).locator('video')
  // The TV's film must be moving before the pause, or being paused afterwards would prove nothing.
  await expect.poll(() => tv.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0)
  await button(page, '暂停').click()
  await expect(tv).toHaveJSProperty('paused', true)
  await button(page, '播放').click()
  await expect(tv).toHaveJSProperty('paused', false)
  await button(page, '停止投屏').click()
  await expect(tv).toHaveCount(0)
  await isOn(page, 'pages/shortvideo/node/index')
  expect(await film(page)).toMatchObject({ paused: true })
})

test('a follow-along course is claimed, and practised by its sections on the turned phone', async ({
  page,
  open,
}) => {
  await open('pages/stalking/detail/index?id=203&discount_single_id=3', 'plain')
  await tap(page, '立即免费领取')
  await sees(page, '课程有效期至')
  await top(page).getByText('开始跟练').dblclick()
  await isOn(page, 'pages/stalking/play/index')
  await expect(top(page)).toHaveClass(/turn-90/)
  await playsPast(page, 0.2)
  // Shows that the register does fill during play; without this, finding it empty at the end would
  // mean little.
  expect(await page.evaluate(() => window.held.size)).toBe(2)

  await useControl(page, '下一段')
  await sees(page, '站立序列')
  await button(page, '课程分段').click()
  await page.getByRole('dialog').getByText('垫上伸展').click()
  // `playsPast` gives up after 20 seconds, so a position beyond 60 has to come from jumping
  // between sections.
  await playsPast(page, 60)
  await button(page, '关闭').click()
  await button(page, '投屏').click()
  await tap(page, '客厅的电视（演示）')
  await expect(page.getByText('投屏成功')).toBeVisible()
  await page.getByLabel('关掉演示电视').click()
  await button(page, '关闭').click()

  // Jumping between sections moves the film but not the clock, so the practice time is added here
  // before the film runs out.
  await practiseFor(page, 96)
  await runsOut(page)
  await isOn(page, 'pages/stalking/detail/index')
  await expect(page.locator('.turn-90')).toHaveCount(0)
  await leavesNothing(page)
  const { lastStudy } = await elsewhere(page, 'plain')
  await expect.poll(lastStudy).toMatchObject({ id: 203, position: 120, isComplete: true, isLeft: true })
})

test('the slider of a course without sections follows the finger on the turned phone', async ({
  page,
  open,
}) => {
  await open('pages/stalking/play/index?mode=study&id=202&node=false', 'plain')
  await playsPast(page, 0)
  await useControl(page, '暂停')
  const slider = page.getByRole('slider')
  const { x, y, width, height } = (await slider.boundingBox())!
  const knob = slider.locator('span')
  await knob.hover()
  await page.mouse.down()
  // On the turned page the slider's length runs down the screen, so y carries the value and x
  // stays in the middle. Three quarters of the way gives 45, as on a scale from 0 to 60.
  await page.mouse.move(x + width / 2, y + height * 0.75, { steps: 4 })
  await expect(slider).toHaveAttribute('aria-valuenow', '45')
  await page.mouse.up()
  await playsPast(page, 45)
})
