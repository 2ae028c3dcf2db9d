import { expect, test } from '@playwright/test'
import { tap, top } from '../journeys/journey'
import { logIn } from './log-in'
import { createPhone } from './phone'
import { server } from './settings'

test('a visitor who installs the app again on an iPhone is the same visitor', async ({ page }) => {
  const phone = await createPhone(page, 'ios')
  const logins: string[] = []
  // The studio's own handler is kept, so that the replacement can listen and still pass each
  // request on.
  const studio = phone.servers[server]!
  phone.servers[server] = async (request) => {
    // A body can be read only once. Reading the clone leaves the request whole for the studio.
    if (request.url.endsWith('/ums/member/token')) logins.push(await request.clone().text())
    return studio(request)
  }
  for (const install of [1, 2]) {
    await phone.launch('lumora://pages/users/login/index')
    await top(page).getByRole('checkbox').click()
    await top(page).getByText('游客登录').click()
    await expect(page).toHaveURL(/pages\/index\/index$/)
    expect(logins).toHaveLength(install)
    // Stands for removing the app: the page's storage goes, while the phone's `safe` lives outside
    // the page and stays, so the second login can find the code there.
    await page.evaluate(() => localStorage.clear())
  }
  expect(logins[0]).not.toContain('visitor_code')
  expect(JSON.parse(logins[1]!)).toMatchObject({ visitor_code: expect.stringMatching(/./) })
})

const shared = '/storage/emulated/0/Pictures'
const own = '/storage/emulated/0/Android/media/com.lumora.android'

for (const [name, system, album] of [
  ['an iPhone', 'ios', undefined],
  ['Android', 'android', shared],
  ['Android 10, where the app may only write to its own folder', 'android', own],
] as const) {
  test(`a poster goes to the album: ${name}`, async ({ page }) => {
    const phone = await createPhone(page, system)
    // Refuses any album but the one in the row. On Android 10 the app thus has to end up with its
    // own folder, and on an iPhone it must name none.
    phone.plugins['Media.savePhoto'] = ({ albumIdentifier }) => {
      if (albumIdentifier !== album) throw new Error('Copy file not found')
    }
    await phone.launch('lumora://pages/course/index?mode=2')
    await top(page).getByRole('link').filter({ hasText: '上至' }).first().click()
    await top(page).getByRole('button', { name: '分享' }).click()
    await page.getByText('保存图片').click()
    await expect(page.getByText('保存图片成功')).toBeVisible()
    // The last call counts, since refused ones are recorded too. At least 9999 characters must
    // follow the prefix, so an empty picture doesn't pass.
    expect(phone.asked('Media.savePhoto').at(-1)!.path).toMatch(/^data:image\/jpeg;base64,.{9999}/)
  })
}

test('a post begins with a picture that is taken now', async ({ page }) => {
  const phone = await createPhone(page)
  phone.plugins['Camera.getPhoto'] = () => ({ dataUrl: 'data:image/svg+xml,<svg/>', format: 'svg+xml' })
  await logIn(page, phone)
  await top(page).getByText('生活', { exact: true }).click()
  await top(page).getByRole('button', { name: '发布' }).click()
  await page.getByText('拍摄').click()
  await expect(top(page).getByRole('button', { name: '移除' })).toHaveCount(1)

  await top(page).getByRole('button', { name: '添加' }).click()
  await page.getByText('拍摄').click()
  await expect(top(page).getByRole('button', { name: '移除' })).toHaveCount(2)
})

test('a file with a Chinese name arrives under it', async ({ page }) => {
  const phone = await createPhone(page)
  const names: string[] = []
  const studio = phone.servers[server]!
  phone.servers[server] = async (request) => {
    // On Android the phone keeps one byte of each character in a name. The character 发 (U+53D1)
    // would shrink to D1, so the app has to send its UTF-8 bytes E5 8F 91 as three characters for
    // the name to arrive whole.
    if (request.url.includes('/file/upload'))
      names.push(((await request.clone().formData()).get('files[]') as File).name)
    return studio(request)
  }
  await logIn(page, phone)
  await phone.launch('lumora://pages/users/feedback/submit')
  await top(page).getByRole('button', { name: '添加' }).click()
  // Begins to wait before the tap. The event would be missed if it came first.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('从相册选择').click()
  await (
    await chooser
  ).setFiles({ name: '发票.svg', mimeType: 'image/svg+xml', buffer: Buffer.from('<svg/>') })
  await expect.poll(() => names).toEqual(['发票.svg'])
})

test('whoever has refused the camera for good is shown the way to the settings, and can scan after it', async ({
  page,
}) => {
  const phone = await createPhone(page)
  phone.plugins['Camera.checkPermissions'] = () => ({ camera: 'denied' })
  phone.plugins['Camera.requestPermissions'] = () => ({ camera: 'denied' })
  await phone.launch('lumora://pages/users/scan_code/index')
  await expect(page.getByText('开启相机权限后，才能发布动态、修改头像、扫二维码等相关功能')).toBeVisible()
  await page.getByText('去设置').click()
  await expect
    .poll(() => phone.asked('NativeSettings.open'))
    .toEqual([{ optionAndroid: 'application_details', optionIOS: 'app' }])

  await phone.putAway()
  // The new answers have to stand before `bringBack`, which is when the app can look again.
  for (const name of ['checkPermissions', 'requestPermissions'])
    phone.plugins[`Camera.${name}`] = () => ({ camera: 'granted' })
  await page.evaluate(() => {
    const canvas = document.createElement('canvas')
    const pen = canvas.getContext('2d')!
    // A canvas stream gives a new frame only when something is drawn, so the painting goes on as
    // long as the page does.
    setInterval(() => pen.fillRect(0, 0, 9, 9), 50)
    navigator.mediaDevices.getUserMedia = async () => canvas.captureStream()
  })
  await phone.bringBack()
  await expect(page.getByText('将码放入框内，自动扫描')).toBeVisible()
})

test('the screen stays on as long as a film is open', async ({ page }) => {
  const phone = await createPhone(page, 'ios')
  await phone.launch('lumora://pages/video/detail/index?id=11')
  await expect.poll(() => phone.asked('KeepAwake.keepAwake')).toHaveLength(1)
  // The app turns inactive and active again but stays visible, which must neither let the screen
  // sleep nor lock the orientation a second time.
  await phone.ask()
  expect(phone.asked('KeepAwake.allowSleep')).toEqual([])
  expect(phone.asked('ScreenOrientation.lock'), 'the app was shown once').toHaveLength(1)
  await page.goBack()
  await expect.poll(() => phone.asked('KeepAwake.allowSleep')).toHaveLength(1)
})

test('an iPhone that lay on its side at the start has its status bar over no page', async ({ page }) => {
  const phone = await createPhone(page, 'ios')
  // Has to come before the launch: with 844 by 390 the phone reports a status bar of 0, and 47
  // once it stands upright.
  await page.setViewportSize({ width: 844, height: 390 })
  await phone.launch('lumora://pages/news/index')
  await expect(page).toHaveURL(/news\/index$/)
  await page.setViewportSize({ width: 390, height: 844 })
  const title = top(page).locator('header').getByRole('heading')
  await expect.poll(async () => (await title.boundingBox())?.y).toBeGreaterThan(47)
})

test('an iPhone asks for the member’s place by itself, not the web view', async ({ page }) => {
  const phone = await createPhone(page, 'ios')
  phone.plugins['Geolocation.getCurrentPosition'] = () => ({ coords: { latitude: 31.23, longitude: 121.44 } })
  await phone.launch('lumora://pages/privatecourse/coachlist?mode=2')
  await tap(page, '线下私教')
  await expect.poll(() => phone.asked('Geolocation.getCurrentPosition')).toHaveLength(1)
})
