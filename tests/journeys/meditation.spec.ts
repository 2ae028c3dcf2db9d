/*
 * Listens to meditation audios as a member, as a visitor and with a free claim, and checks what
 * the player shows against the requests it sends. The position is read from the slider and moves
 * with real playback, while the first test pushes the page's clock ahead to save waiting. Where a
 * tap has to cause a request, the wait for its answer starts together with the tap.
 */
import type { Page } from '@playwright/test'
import { button, enterCode, expect, fill, sees, tap, test, top } from './journey'

const slider = (page: Page) => top(page).getByRole('slider')
/**
 * In seconds. A slider without the attribute reads as 0, since `Number(null)` is 0.
 */
const position = async (page: Page) => Number(await slider(page).getAttribute('aria-valuenow'))

/** The position moves only with the browser's own playing. */
const playsPast = (page: Page, seconds: number) =>
  expect.poll(() => position(page), { timeout: 20_000 }).toBeGreaterThan(seconds)

/** A tap before the sound has come counts, too. */
async function play(page: Page) {
  await button(page, '播放').click()
  await expect(button(page, '暂停')).toBeVisible()
}

/**
 * `share` is a part of the slider's width, from the left: 0.5 taps its middle, 0.97 a spot just
 * before the end.
 */
async function moveTo(page: Page, share: number) {
  const { width, height } = (await slider(page).boundingBox())!
  await slider(page).click({ position: { x: width * share, y: height / 2 } })
}

const setHidden = (page: Page, hidden: boolean) =>
  page.evaluate((hidden) => {
    // Shadows the browser's own values. Without `configurable` the second call, which sets them
    // back, would throw.
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
    Object.defineProperty(document, 'visibilityState', {
      value: hidden ? 'hidden' : 'visible',
      configurable: true,
    })
    // Changing the properties fires nothing by itself, so the app has to be told.
    document.dispatchEvent(new Event('visibilitychange'))
  }, hidden)

/**
 * Compares only the end of the path, so a query doesn't matter, and skips answers that failed.
 * Start it before or along with the action, or the answer may already be past.
 */
const answered = (page: Page, end: string) =>
  page.waitForResponse((answer) => answer.ok() && new URL(answer.url()).pathname.endsWith(end))

test('an audio plays on in the background, is stashed, resumed, and finished with points', async ({
  page,
  open,
}) => {
  // Installed before the app loads, so that its timers and dates use this clock from the start.
  await page.clock.install()
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  await open('pages/meditate/index', 'plain')
  await tap(page, '一分钟呼吸空间')
  await play(page)
  await playsPast(page, 1)

  await setHidden(page, true)
  await playsPast(page, 2)
  await Promise.all([answered(page, 'meditation/detail'), setHidden(page, false)])
  await playsPast(page, 3)
  // Exactly three such requests by now: one more, sent because the page was hidden and shown
  // again, would fail here.
  expect(
    asked.filter((url) => /member\/stash|follow-course\/video|practice\/member\/create/.test(url)),
  ).toHaveLength(3)

  // The seconds listened follow the clock; the sound takes no notice of it.
  await page.clock.fastForward(15_000)
  await moveTo(page, 0.5)
  await playsPast(page, 30)
  await page.goBack()
  await sees(page, '是否暂存学习进度')
  const stoppedAt = await position(page)
  await Promise.all([answered(page, 'study/member/upload'), tap(page, '好的')])
  await sees(page, '最新冥想')
  // Stashing uploads the progress but doesn't end the study, so nothing may have been sent to
  // `leave` yet.
  expect(asked.filter((url) => url.endsWith('/leave'))).toEqual([])

  await tap(page, '一分钟呼吸空间')
  // A second of leeway, as the stored position needn't match the one read off the slider exactly.
  await expect.poll(() => position(page)).toBeGreaterThanOrEqual(stoppedAt - 1)
  // Turns the loop off: here the end brings 播放 back, whereas the last test leaves this button
  // alone and hears the audio begin again.
  await button(page, '单曲循环').click()
  await play(page)
  await playsPast(page, stoppedAt)
  // With the 15 seconds skipped before, 45 have been jumped, on top of those that passed by
  // themselves.
  await page.clock.fastForward(30_000)
  await sees(page, '+5')
  const [left] = await Promise.all([answered(page, 'study/member/leave'), moveTo(page, 0.97)])
  expect(left.request().postDataJSON().schedule_time).toBeGreaterThanOrEqual(59)
  await expect(button(page, '播放')).toBeVisible()
  await button(page, '返回').click()
  await sees(page, '最新冥想')
})

test('a visitor at a paid audio can turn back from the login, hears nothing, and without VIP is led to it', async ({
  page,
  open,
}) => {
  await open('pages/meditate/audio?id=3')
  await expect(page).toHaveURL(/users\/login/)
  // Going back loads the audio's details again, and the comments can be read without a login.
  await Promise.all([answered(page, 'meditation/detail'), page.goBack()])
  await top(page)
    .getByRole('button', { name: /^评论( \d+)?$/ })
    .click()
  await sees(page, '最好的结尾')
  await button(page, '关闭').click()

  await button(page, '播放').click()
  await expect(page).toHaveURL(/users\/login/)
  await tap(page, '手机号登录')
  await page.getByText('同意并继续').click()
  await fill(page, { 请输入手机号: '13800000001' })
  await enterCode(page)
  await tap(page, '登录')
  await expect(page).toHaveURL(/users\/vip/)
  // Hidden sliders are counted too, so the audio page must be gone, not just covered by the VIP
  // page.
  await expect(page.getByRole('slider', { includeHidden: true })).toHaveCount(0)
})

test('a free claim opens a paid audio for a week, and the loop begins the next study', async ({
  page,
  open,
}) => {
  await open('pages/meditate/audio?id=9&discount_single_id=6', 'plain')
  await tap(page, '立即免费领取')
  await sees(page, /课程有效期至 .+ 请及时练习/)
  await Promise.all([answered(page, 'practice/member/create'), play(page)])
  // The first study was created by playing; this one comes from running past the end with the loop
  // on.
  await Promise.all([answered(page, 'practice/member/create'), moveTo(page, 0.97)])
  // The tap went to 97% of the length, so a position below 30 means that the audio has started
  // over.
  await expect.poll(() => position(page)).toBeLessThan(30)
  await playsPast(page, 0)

  await button(page, '返回').click()
  await Promise.all([answered(page, 'study/member/leave'), tap(page, '结束练习')])
  await expect(page).toHaveURL(/pages\/index\/index/)
})
