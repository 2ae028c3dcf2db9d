/*
 * Opens web pages inside the app's web view and follows what passes between the frame and the app:
 * a greeting, a purchase, a payment's outcome. Purchases start with a click inside the iframe,
 * while paying and the result happen in the app around it. The last test nests a page of the
 * studio inside a foreign one and expects silence on both sides.
 */
import type { Page } from '@playwright/test'
import { expect, sees, tap, test, top } from './journey'

/**
 * The page's address is itself a query value, so it is escaped whole; otherwise a `?` or `&` in it
 * could be taken for the app's own. It is a function because `test.info()` works only while a test
 * runs.
 */
const webPage = (path: string) =>
  `pages/webview/index?url=${encodeURIComponent(new URL(`api/h5/${path}`, test.info().project.use.baseURL).href)}`

const buy = (page: Page) => page.frameLocator('iframe').getByText('购买', { exact: true }).click()

test('a web page of the studio greets the member and sells a card, on the second try', async ({
  page,
  open,
}) => {
  await open(webPage('new-welfare-h5/index'), 'fresh')
  const web = page.frameLocator('iframe')
  await expect(web.getByText('您好，')).toBeVisible()
  await expect(top(page).getByRole('heading')).toHaveText('公益专区')

  await buy(page)
  await page.getByText('取消', { exact: true }).click()
  await sees(page, '确认购买结果')
  await page.goBack()
  // The web page is still there after the cancelled payment and has been told of it, so the second
  // try starts from the same page.
  await expect(web.getByText('付款没有完成，可以再试一次。')).toBeVisible()

  await buy(page)
  await page.getByText('支付', { exact: true }).click()
  await sees(page, '支付成功')
  await sees(page, '静安店专属顾问')
  await tap(page, '立即约课')
  await expect(page).toHaveURL(/pages\/course\/index/)
})

test('a package that a web page sells is confirmed and paid in the app', async ({ page, open }) => {
  await open(webPage('card-promotion'), 'fresh')
  await buy(page)
  await sees(page, '￥199')
  // A locator is looked up anew at each use, so this one also serves for the second attempt after
  // the cancelled payment.
  const confirm = top(page).getByText('确认支付')
  await confirm.click()
  await page.getByText('取消', { exact: true }).click()
  await expect(page.getByText('支付失败')).toBeVisible()
  await confirm.click()
  await page.getByText('支付', { exact: true }).click()
  await sees(page, '支付成功')

  // The confirmation has given way to the result.
  await page.goBack()
  await expect(page.frameLocator('iframe').getByText('新客体验套餐')).toBeVisible()
})

test('a stranger’s page learns nothing, and a page of the studio heeds nobody but the app', async ({
  page,
  open,
  baseURL,
}) => {
  // Chromium asks before a page of the web may reach this machine.
  await page.context().grantPermissions(['local-network-access'])
  await page.route('https://stranger.example/', (route) =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: `<p>没有消息</p>
        <button onclick="frames[0].postMessage({ call: 'paymentNotice', argument: { success: false } }, '*')">冒充</button>
        <iframe src="${baseURL}api/h5/new-welfare-h5/index"></iframe>
        <script src="${baseURL}lumora-app.js"></script>
        <script>
          window.onGetToken = window.onmessage = () => { document.querySelector('p').textContent = '有消息' }
          lumoraApp.post({ action: 'token', value: { autoLogin: true } })
          lumoraApp.post({ action: 'navigate', path: '/pages/news/index' })
        </script>`,
    }),
  )
  await open(`pages/webview/index?url=${encodeURIComponent('https://stranger.example/')}`, 'plain')
  // Two frames deep: the app holds the stranger's page, which in turn holds a page of the studio.
  const stranger = page.frameLocator('iframe')
  const own = stranger.frameLocator('iframe')
  await stranger.getByText('冒充').click()
  await own.getByText('登录或刷新身份').click()

  // The stranger's paragraph changes to “有消息” as soon as a message or a token reaches it.
  await expect(stranger.getByText('没有消息')).toBeVisible()
  await expect(own.locator('#member')).toBeEmpty()
  // The stranger's script has also asked for the news page; the route shows that the app didn't
  // follow.
  await expect(top(page)).toHaveAttribute('data-route', 'pages/webview/index')
})
