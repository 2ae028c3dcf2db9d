/*
 * Tests the packed app on a simulated phone, whose servers and native plug-ins are functions that
 * a test can replace or question. A test first creates the phone, then swaps in its own answers,
 * and only then launches the app or sends it a link. It judges by the page and by the list of
 * plug-in calls, since much of what matters, such as opening the browser, happens outside the
 * page.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from '@playwright/test'
import { demoCode } from '../../server/account/sms-codes'
import { fill, sees, tap, top } from '../journeys/journey'
import { logIn } from './log-in'
import { createPhone } from './phone'
import { server } from './settings'

/**
 * The inner address is escaped whole, so that its own query stays with it and isn't read as part
 * of the link.
 */
const webPage = (url: string) => `lumora://pages/webview/index?url=${encodeURIComponent(url)}`

test('the packed app has no demo in it, and takes no pretend money', async ({ page }) => {
  const phone = await createPhone(page)
  const asked: string[] = []
  const studio = phone.servers[server]!
  // The studio's own handler is kept and still answers; the one put before it only notes each
  // address. It has to be in place before the login, so that the earliest requests are noted too.
  phone.servers[server] = (request) => {
    asked.push(request.url)
    return studio(request)
  }
  await page.setViewportSize({ width: 1024, height: 768 })
  await logIn(page, phone)
  // The window is wide and yet the panel beside the phone must be missing from the page
  // altogether, not merely hidden.
  await expect(page.locator('aside')).toHaveCount(0)

  // A function rather than a number, because `poll` has to count again at each try.
  const refreshes = () => asked.filter((url) => url.endsWith('/ums/user/detail')).length
  const earlier = refreshes()
  await phone.launch('lumora://pages/users/vip/index')
  await expect.poll(refreshes).toBe(earlier + 1)
  await top(page).getByRole('radio').last().click()
  await tap(page, '立即开通')
  await expect(page.getByText('当前版本不支持微信支付')).toBeVisible()
  expect(asked.filter((url) => url.includes('/demo/'))).toEqual([])
})

for (const system of ['android', 'ios'] as const) {
  test(`a link opens its page once, with the app closed or open (${system})`, async ({ page }) => {
    const phone = await createPhone(page, system)
    const link = 'lumora://pages/users/login/accountLogin?login_type=password'
    // Functions, so that each way of arriving runs in its turn: first a start from nothing, then a
    // return from the background, where `putAway` has left the app.
    for (const open of [() => phone.launch(link), () => phone.bringBack(link)]) {
      await open()
      await expect(page).toHaveURL(/accountLogin\?login_type=password$/)
      await page.goBack()
      // One step back must reach the index page. Had the link opened its page twice, this would
      // land on the login again.
      await expect(page).toHaveURL(/index\/index$/)
      await phone.putAway()
    }
    // An iPhone shows the app before it knows of the link, and once more with it.
    expect(phone.asked('ScreenOrientation.lock')).toHaveLength(system === 'ios' ? 3 : 2)
  })

  test(`a stranger’s page stays out of the app, and leaves nothing behind (${system})`, async ({ page }) => {
    const phone = await createPhone(page, system)
    const url = 'https://stranger.example/shop?a=1'
    await phone.launch(webPage(url))
    // Exactly one call, with the address unescaped again and its query intact.
    await expect.poll(() => phone.asked('Browser.open')).toEqual([{ url }])
    await expect(page.locator('iframe')).toHaveCount(0)
    await phone.closeBrowser()
    // No empty web page may be left in the history once the browser is closed.
    await expect(page).toHaveURL(/index\/index$/)

    // This time the pages lead back by links of the app, over which iOS leaves the browser standing.
    await phone.bringBack(webPage(url))
    // Waiting for the browser before the next link keeps the order fixed: each of the two links
    // that follow finds it standing.
    await expect.poll(() => phone.asked('Browser.open')).toHaveLength(2)
    await phone.bringBack(webPage(`${url}&b=2`))
    await expect.poll(() => phone.asked('Browser.open')).toHaveLength(3)
    await phone.bringBack('lumora://pages/news/index')
    await expect(page).toHaveURL(/news\/index$/)
    // On iOS the second visit is closed by the link with `b=2`, and the third by the link to the
    // news, which makes two. The first was closed by hand and doesn't count. Android needs no such
    // call.
    expect(phone.asked('Browser.close')).toHaveLength(system === 'ios' ? 2 : 0)
    await page.goBack()
    await expect(page).toHaveURL(/index\/index$/)
  })
}

test('a new iPhone keeps quiet about the network, for which the system still asks', async ({ page }) => {
  const phone = await createPhone(page, 'ios')
  // With no handler for the server, its requests fail as they do without a network.
  delete phone.servers[server]
  const complaint = page.getByText('网络连接失败')
  await phone.launch()
  await expect(top(page).getByText('热门榜单')).toBeVisible()
  // All of home's questions have failed by then.
  await page.waitForLoadState('networkidle')
  await expect(complaint).toHaveCount(0)
  // The same phone, so no longer a new one: the failure that was passed over at the first start is
  // now shown.
  await phone.launch()
  await expect(complaint).toBeVisible()
})

test('a web view that can’t read the app says how to mend that', async ({ browser }) => {
  const page = await browser.newPage({ userAgent: 'Mozilla/5.0 (Linux; Android 10) Chrome/92.0.4515.105' })
  const phone = await createPhone(page)
  // With the script files blocked, the advice and the call that hides the splash screen can only
  // come from the HTML page itself.
  await page.route('**/*.js', (route) => route.abort())
  await phone.launch()
  await expect(page.getByText('请在应用商店更新“WebView”')).toBeVisible()
  // Left standing, the splash screen would cover the advice.
  expect(phone.asked('SplashScreen.hide')).toHaveLength(1)
})

test('a link binds nobody else’s WeChat account to the member', async ({ page }) => {
  const phone = await createPhone(page)
  const sent: string[] = []
  const studio = phone.servers[server]!
  phone.servers[server] = async (request) => {
    // A body can be read only once, so a copy is read and the studio gets the request untouched.
    // Address and body are noted together, so one search covers both.
    sent.push(request.url + (await request.clone().text()))
    return studio(request)
  }
  await phone.launch('lumora://pages/users/wechat_bind_phone/index?social_auth_code=stranger')
  await fill(page, { 请输入手机号: '13800000001' })
  await tap(page, '获取验证码')
  // The countdown shows that the code has been sent.
  await sees(page, /重新发送/)
  await fill(page, { 请输入验证码: demoCode })
  await tap(page, '确定')
  await expect(page).toHaveURL(/pages\/index\/index$/)
  // The login by phone number asks for one token; the code in the link must not have caused
  // another.
  expect(sent.filter((request) => request.includes('/member/token'))).toHaveLength(1)

  await phone.launch('lumora://pages/users/user_wechat/index?code=stranger')
  await tap(page, '继续绑定')
  await expect(page.getByRole('alertdialog')).toContainText('请在设置中点“绑定微信”')
  // Both links carried this word, under different parameter names. It may appear in no address and
  // no body that was sent.
  expect(sent.join()).not.toContain('stranger')
})

test('a page on a host of the studio hears of the member and of a failed payment', async ({ page }) => {
  const phone = await createPhone(page)
  const studio = phone.servers[server]!
  // Two files that the studio's host serves in this test. The script is read from `public`,
  // relative to the working directory, so the tests have to be started at the project's root.
  const files: Record<string, [type: string, text: string]> = {
    '/lumora-app.js': ['text/javascript', readFileSync('public/lumora-app.js', 'utf8')],
    '/offer': [
      'text/html; charset=utf-8',
      `<title>公益卡</title>
      <script src="/lumora-app.js"></script>
      <script>
        function onGetToken({ token, mobile }) { document.body.append(token ? mobile : '') }
        function paymentNotice({ success, message }) { document.body.append(success ? '' : message) }
        const card = { course_card_id: 31, course_card_spec_id: 31, card_token: 't', org_id: 1, hall_id: 1 }
      </script>
      <button onclick="lumoraApp.post({ action: 'token' })">我是谁</button>
      <button onclick="lumoraApp.post({ action: 'cardPayment', value: card })">购买</button>
      <a href="https://stranger.example/">别家网页</a>`,
    ],
  }
  phone.servers[server] = (request) => {
    // A path that isn't in the table leaves `type` undefined, and the studio answers as usual.
    const [type, text] = files[new URL(request.url).pathname] ?? []
    return type ? new Response(text, { headers: { 'content-type': type } }) : studio(request)
  }
  await logIn(page, phone)
  await phone.launch(webPage(`${server}/offer`))
  await expect(page).toHaveURL(/webview\/index/)
  await expect(top(page).getByRole('heading')).toHaveText('公益卡')

  const web = page.frameLocator('iframe')
  await web.getByText('我是谁').click()
  // The page writes the number only if a token came with it, so this line proves both.
  await expect(web.getByText('13800000001')).toBeVisible()
  await web.getByText('别家网页').click()
  // The link to a foreign host leads away from the page; this brings it back, still able to buy.
  await tap(page, '返回网页')
  await web.getByText('购买').click()
  // The page prints the message only when `success` is false, so the app has passed the failure on
  // to the frame.
  await expect(web.getByText('当前版本不支持微信支付')).toBeVisible()
})

test('a mandatory update leads to the browser on a phone without its store', async ({ page }) => {
  const version = { versionName: '9.0.0', versionCode: 900 }
  const appUrl = `${server}/lumora.apk`
  const phone = await createPhone(page)
  const studio = phone.servers[server]!
  // Only the question about the latest version gets an answer of its own: a mandatory one that
  // also names a version for the store.
  phone.servers[server] = (request) =>
    request.url.includes('/latest.json')
      ? Response.json({ ...version, appUrl, is_mandatory: true, huawei: version })
      : studio(request)
  // The phone can open the download address and nothing else, so the link to the store comes back
  // as not completed.
  phone.plugins['AppLauncher.openUrl'] = ({ url }) => ({ completed: url === appUrl })
  await phone.launch()
  await tap(page, '立即下载更新')
  // The order counts: the store is tried first, and the download follows only after that has
  // failed.
  await expect
    .poll(() => phone.asked('AppLauncher.openUrl'))
    .toEqual([{ url: 'appmarket://details?id=com.lumora.android' }, { url: appUrl }])
})
