/*
 * Drives the app in a browser through ways of arriving at a page and of being sent away from one:
 * links and notifications, a login elsewhere, a mandatory update and the Esc key. Each test opens
 * the index page first and sets off events there, then judges by the address and by what is
 * visible.
 */
import { expect, test, top } from './journey'

// Wide enough for the panel beside the phone.
test.use({ viewport: { width: 1280, height: 900 }, hasTouch: false })

test('a link and a notification open their page, with the app open or closed', async ({ page, open }) => {
  // Triples the time limit, because the loops below make four rounds: two states of the app times
  // two kinds of arrival.
  test.slow()
  await open('pages/index/index')
  for (const isClosed of [false, true]) {
    for (const arrival of ['点开链接', '点开通知']) {
      // `%26` is an escaped `&`. It has to arrive still escaped, or `from=a&b` would be read as
      // two parameters.
      await page.getByLabel('页面地址').fill('pages/users/password/index?from=a%26b')
      await page.getByLabel('应用尚未启动').setChecked(isClosed)
      await page.getByText(arrival).click()
      await expect(page).toHaveURL(/users\/password\/index\?from=a%26b$/)
      await page.goBack()
      await expect(page).toHaveURL(/index\/index$/)
    }
  }
})

test('a login on another phone ends this one', async ({ page, open }) => {
  await open('pages/index/index', 'plain')
  await page.getByText('在其他手机登录').click()
  await page.getByRole('alertdialog').getByText('确定').click()
  await expect(page).toHaveURL(/users\/login\/index$/)
  expect(await page.evaluate(() => Object.keys(localStorage).join())).not.toMatch(/ums:(token|user)\b/)
})

test('an update that must be: no way back, a download that fails, one that arrives', async ({
  page,
  open,
}) => {
  await open('pages/index/index')
  await page.getByLabel('发布更新').selectOption('mandatory')
  const offer = page.getByText('立即下载更新')
  await expect(offer).toBeVisible()
  await page.goBack()
  await expect(offer).toBeVisible()
  // Changing the hash by hand goes round the app's own links, and must still end at the update.
  await page.evaluate(() => (location.hash = '/pages/mine/index'))
  await expect(page).toHaveURL(/upgrade-popup/)

  await page.route('**/lumora.apk', (route) => route.abort())
  await offer.click()
  await expect(page.getByText('下载失败，请重试')).toBeVisible()

  // Without this the second download would be aborted like the first.
  await page.unroute('**/lumora.apk')
  await offer.click()
  // A number that starts with 0 doesn't match, so the download must have moved.
  await expect(page.getByRole('progressbar')).toContainText(/下载中 [1-9]/)
  await page.getByText('返回 Lumora').click()
  await expect(page.getByText('下载完成，立即安装')).toBeVisible()
})

test('on a laptop the first steps stand beside the phone, and Esc goes back in it', async ({
  page,
  open,
}) => {
  await open('pages/index/index')
  await page.getByRole('link', { name: '约一节瑜伽课' }).click()
  await expect(top(page).getByText('场馆课', { exact: true })).toBeVisible()
  await top(page).getByText('我的预约').click()
  await expect(page).toHaveURL(/order\/list/)
  await page.keyboard.press('Escape')
  await expect(page).toHaveURL(/course\/index/)
})
