/*
 * Packs the app anew, then checks the result from two sides. The first tests read the Android and
 * iOS projects as text and compare versions, permissions and links. The others open the packed web
 * files in a browser, where `serve` answers each request from disk or from a studio in this
 * process, so nothing goes out to the real server. The paths the app asked for are collected on
 * the way and can be checked at the end.
 */
import { execFileSync } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { expect, test, type Page } from '@playwright/test'
import plist from 'plist'
import { createStudio } from '../../server/studio'
import { demoPassword } from '../../server/account/data/members'
import { fill, tap, top } from '../journeys/journey'
import { server, serverSettings } from './settings'

const read = (file: string) => readFileSync(`packages/${file}`, 'utf8')

// Keeps the tests in one worker, so that `beforeAll` doesn't pack into the same folder from
// several workers at once. After a failure the rest are skipped.
test.describe.configure({ mode: 'serial' })
test.beforeAll(() => {
  test.setTimeout(300_000)
  // Blocks until the script has ended, and throws if it exits with an error, so no test reads half
  // a package.
  execFileSync(process.execPath, ['scripts/package/index.js'], {
    env: { ...process.env, ...serverSettings },
  })
})

test('the Android project asks for what the app needs, and answers its links', () => {
  const manifest = read('android/app/src/main/AndroidManifest.xml')
  expect(manifest.match(/<uses-permission /g)).toHaveLength(23)
  expect(manifest).toContain('android.permission.RECORD_AUDIO')
  // `[^]*` also runs across line breaks, which `.` doesn't.
  expect(manifest).toMatch(/<activity[^]*BROWSABLE" \/>\s*<data android:scheme="lumora" \/>[^]*<\/activity>/)
  expect(read('android/app/build.gradle')).toMatch(/versionCode 125\s+versionName "1.3.0"/)
  expect(read('android/app/build.gradle')).toContain('applicationId "com.lumora.android"')
  // `.*` ends with the line, so the item has to be the first thing below the line that names the
  // launch style.
  expect(read('android/app/src/main/res/values/styles.xml')).toMatch(
    /Launch".*\s+<item name="android:windowIsTranslucent"/,
  )
  expect(JSON.parse(read('android/app/src/main/assets/capacitor.config.json'))).toMatchObject({
    android: { appendUserAgent: 'lumora/1.3.0.125-476' },
    plugins: { CapacitorHttp: { enabled: true }, SplashScreen: { launchAutoHide: false } },
  })
  expect(read('android/app/src/main/assets/capacitor.plugins.json')).toContain('@capacitor/app-launcher')
})

test('the iOS project says why it asks, and plays on in the background', () => {
  expect(plist.parse(read('ios/App/App/Info.plist'))).toMatchObject({
    CFBundleDisplayName: 'Lumora',
    CFBundleURLTypes: [{ CFBundleURLSchemes: expect.arrayContaining(['lumora']) }],
    NSLocalNetworkUsageDescription: '发现网络中的设备以供投屏使用',
    UIBackgroundModes: ['audio'],
  })
  expect(read('ios/App/App.xcodeproj/project.pbxproj')).toMatch(/CURRENT_PROJECT_VERSION = 148;/)
})

/** Serves the packed app, with the local studio in the real server's place. Answers the paths that are asked there. */
async function serve(page: Page) {
  const studio = createStudio()
  const asked: string[] = []
  await page.route('**/*', async (route) => {
    const request = route.request()
    const { origin, pathname } = new URL(request.url())
    if (origin !== server)
      return route.fulfill({ path: `packages/www${pathname === '/' ? '/index.html' : pathname}` })
    asked.push(pathname)
    const init = { method: request.method(), headers: request.headers(), body: request.postData() }
    const answer = await studio.app.request(request.url(), init)
    const headers = { ...Object.fromEntries(answer.headers), 'access-control-allow-origin': '*' }
    await route.fulfill({ status: answer.status, headers, body: Buffer.from(await answer.arrayBuffer()) })
  })
  return asked
}

test('the packed app has no demo in it, and takes no pretend money', async ({ page }) => {
  const asked = await serve(page)
  await page.setViewportSize({ width: 1024, height: 768 })
  await page.goto('https://localhost/?as=vip#/pages/users/login/accountLogin?login_type=password&agreed=1')
  await fill(page, { 手机号: '13800000001', 密码: demoPassword })
  await top(page).getByRole('button', { name: '登录', exact: true }).click()
  await expect(top(page)).not.toHaveAttribute('data-route', /login/)
  await expect(page.locator('aside')).toHaveCount(0)

  await page.goto('https://localhost/#/pages/users/vip/index')
  await top(page).getByRole('radio').last().click()
  await tap(page, '立即开通')
  await expect(page.getByText('当前版本不支持微信支付')).toBeVisible()
  // Compared as a list, so a failure prints the paths themselves.
  expect(asked.filter((path) => path.includes('/demo/'))).toEqual([])
})

test('a mandatory update leads to the browser on a phone without its store', async ({ page }) => {
  const version = { versionName: '9.0.0', versionCode: 900 }
  const appUrl = `${server}/lumora.apk`
  await serve(page)
  // Playwright tries the route that was added last first, so this one has to come after `serve`,
  // whose pattern matches the address too.
  await page.route('**/latest.json?*', (route) =>
    route.fulfill({
      json: { ...version, appUrl, is_mandatory: true, huawei: version },
      headers: { 'access-control-allow-origin': '*' },
    }),
  )
  const tried: string[] = []
  await page.exposeFunction('openUrl', (url: string) => {
    // Noted before the answer is given, so refused addresses are in the list as well. Only the
    // download link completes, which makes the app go on from the store to the browser.
    tried.push(url)
    return { completed: url === appUrl }
  })
  // Stands in for the native half of the plug-in.
  await page.addInitScript(`window.Capacitor = {
    PluginHeaders: [{ name: 'AppLauncher', methods: [{ name: 'openUrl', rtype: 'promise' }] }],
    nativePromise: (plugin, method, { url }) => openUrl(url),
  }`)
  await page.goto('https://localhost/')
  await tap(page, '立即下载更新')
  await expect.poll(() => tried).toEqual(['appmarket://details?id=com.lumora.android', appUrl])
})
