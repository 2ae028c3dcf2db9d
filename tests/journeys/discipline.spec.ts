/*
 * Checks the daily goals and the rings that measure practice against them. One test types and
 * steps the goals and reads them back beside the rings; the other practises a lesson under a
 * controlled clock, returns and expects a full ring and a row that leads back to the lesson.
 */
import { button, expect, sees, tap, test, top } from './journey'

test('a typed goal is stored, and the rings measure against it', async ({ page, open }) => {
  await open('pages/discipline/index', 'plain')
  await tap(page, '设定目标')
  const times = top(page).getByRole('region', { name: '每日练习次数目标' })
  await expect(times).toContainText('2')
  await times.getByRole('button', { name: '增加' }).click()
  await expect(times).toContainText('量力而行')

  await tap(page, '30')
  await top(page).getByRole('textbox', { name: '练习分钟' }).fill('七')
  await tap(page, '确定')
  await sees(page, '目标需要大于5分钟哦')
  // The 7 typed here and one step of 5 from the button below make the 12 minutes read at the end;
  // the other goal goes from 2 to 3.
  await top(page).getByRole('textbox', { name: '练习分钟' }).fill('7')
  await tap(page, '确定')
  await button(page, '增加').first().click()
  await tap(page, '确定目标')
  await sees(page, '/12分钟')
  await sees(page, '/3次')
})

test('a lesson practised in the app moves the ring, and its row opens the course again', async ({
  page,
  open,
}) => {
  const ring = top(page).getByRole('progressbar', { name: '练习次数' })
  // Installed before the app loads, so its timers and time readings follow this clock from the
  // start.
  await page.clock.install()
  await open('pages/discipline/index', 'fresh')
  await sees(page, '还没有练习记录哦')
  await expect(ring).toHaveAttribute('aria-valuenow', '0')

  // Changing only the hash moves to the course without reloading the page.
  await page.evaluate(() => (location.hash = '#/pages/shortvideo/detail/index?id=101'))
  await tap(page, '开始练习')
  await top(page)
    .getByRole('button', { name: /^播放(课程|视频)$/ })
    .click()
  const film = top(page).locator('video')
  await expect.poll(() => film.evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0.2)
  // Moves the page's clock, not the video, which is therefore sent to its end separately.
  await page.clock.fastForward(25_000)
  await film.evaluate((video: HTMLVideoElement) => (video.currentTime = video.duration - 0.2))
  await sees(page, '已完成1次')

  for (const route of ['pages/shortvideo/detail/index', 'pages/discipline/index']) {
    await button(page, '返回').first().click()
    await expect(top(page)).toHaveAttribute('data-route', route)
  }
  await expect(ring).toHaveAttribute('aria-valuenow', '100')
  await top(page)
    .getByRole('link', { name: /认识呼吸.*系统课.*已完成/ })
    .click()
  await expect(top(page)).toHaveAttribute('data-route', 'pages/shortvideo/node/index')
  await expect(top(page).getByRole('heading', { level: 1 })).toHaveText('认识呼吸')
})
