import { expect, test } from '@playwright/test'
import { demoPassword } from '../../server/account/data/members'
import { fill, tap, top } from '../journeys/journey'
import { createPhone } from './phone'
import { server } from './settings'

test('the packed app has no demo in it, and takes no pretend money', async ({ page }) => {
  const phone = await createPhone(page)
  const asked: string[] = []
  const studio = phone.servers[server]!
  phone.servers[server] = (request) => {
    asked.push(request.url)
    return studio(request)
  }
  await page.setViewportSize({ width: 1024, height: 768 })
  await phone.launch('lumora://pages/users/login/accountLogin?login_type=password&agreed=1')
  await fill(page, { 手机号: '13800000001', 密码: demoPassword })
  await top(page).getByRole('button', { name: '登录', exact: true }).click()
  await expect(top(page)).not.toHaveAttribute('data-route', /login/)
  await expect(page.locator('aside')).toHaveCount(0)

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
    for (const open of [() => phone.launch(link), () => phone.bringBack(link)]) {
      await open()
      await expect(page).toHaveURL(/accountLogin\?login_type=password$/)
      await page.goBack()
      await expect(page).toHaveURL(/index\/index$/)
      await phone.putAway()
    }
    expect(phone.asked('ScreenOrientation.lock')).toHaveLength(2)
  })
}

test('a mandatory update leads to the browser on a phone without its store', async ({ page }) => {
  const version = { versionName: '9.0.0', versionCode: 900 }
  const appUrl = `${server}/lumora.apk`
  const phone = await createPhone(page)
  const studio = phone.servers[server]!
  phone.servers[server] = (request) =>
    request.url.includes('/latest.json')
      ? Response.json({ ...version, appUrl, is_mandatory: true, huawei: version })
      : studio(request)
  phone.plugins['AppLauncher.openUrl'] = ({ url }) => ({ completed: url === appUrl })
  await phone.launch()
  await tap(page, '立即下载更新')
  await expect
    .poll(() => phone.asked('AppLauncher.openUrl'))
    .toEqual([{ url: 'appmarket://details?id=com.lumora.android' }, { url: appUrl }])
})
