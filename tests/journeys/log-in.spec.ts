/*
 * Tries the ways to log in: by code, by password and by WeChat, with registration, a first profile
 * and a forgotten password. Most tests begin as a visitor on the member's own page, let `start`
 * run into the login by way of a tap, and end in `expectBackAs`, which checks both the member and
 * the page returned to. The last ones look at what becomes of a page when its session ends or was
 * never there.
 */
import type { Page } from '@playwright/test'
import { demoPassword } from '../../server/account/data/members'
import { button, enterCode, expect, fill, logInByCode, sees, tap, test, top } from './journey'

/** A visitor taps something that needs a member, and then one of the ways to log in. */
async function start(page: Page, way: '手机号登录' | '微信登录') {
  await tap(page, '充值中心')
  await expect(page).toHaveURL(/users\/login\/index$/)
  await tap(page, way)
  // Looked for in the whole page, not just on the top one as `tap` does.
  await page.getByText('同意并继续').click()
}

/** Back at the page that asked for the login, as this member. */
async function expectBackAs(page: Page, nickname: string) {
  await expect(top(page).getByText(nickname, { exact: true })).toBeVisible()
  await expect(page).toHaveURL(/pages\/mine\/index$/)
}

// Opened without a member, so each test here starts as a visitor; those that need another page or
// member call `open` again.
test.beforeEach(({ open }) => open('pages/mine/index'))

test('a phone number that nobody knows yet registers', async ({ page }) => {
  await start(page, '手机号登录')
  await fill(page, { 请输入手机号: '13900000009' })
  await enterCode(page)
  await tap(page, '登录')
  await page.getByText('去注册').click()
  await expect(top(page).getByText('注册Lumora账号')).toBeVisible()
  // Registration is a page of its own, so it wants the number and a new code once more.
  await fill(page, { 请输入手机号: '13900000009' })
  await enterCode(page)
  await fill(page, { 请输入昵称: '春野' })
  const register = top(page).getByRole('button', { name: '注册' })
  // Without the tick this brings only the reminder. The second click goes through with the same
  // fields, so the refusal must leave them filled.
  await register.click()
  await expect(page.getByText('请勾选用户协议与隐私政策')).toBeVisible()
  await tap(page, '请阅读并同意')
  await register.click()
  await expectBackAs(page, '春野')
})

test('the first login asks for a picture and a name', async ({ page }) => {
  await start(page, '手机号登录')
  await fill(page, { 请输入手机号: '13800000004' })
  await enterCode(page)
  await tap(page, '登录')

  await expect(top(page).getByText('亲爱的伽人')).toBeVisible()
  // Listened for before the tap, since the chooser may open at once and the event would be missed.
  // A screenshot serves as the picture, which spares a file on disk.
  const album = page.waitForEvent('filechooser')
  await top(page).getByLabel('选择头像').click()
  await (await album).setFiles({ name: 'me.png', mimeType: 'image/png', buffer: await page.screenshot() })
  // A local preview would have a `blob:` or `data:` address, so this one shows that the picture
  // was uploaded.
  await expect(top(page).locator('img')).toHaveAttribute('src', /oss\/admin\//)
  await fill(page, { '请输入昵称（20个字符以内）': '清和' })
  await tap(page, '提交')
  await expectBackAs(page, '清和')
})

test('a password with one mistake, from another country', async ({ page }) => {
  await start(page, '手机号登录')
  await tap(page, '密码登录')
  await fill(page, { 请输入手机号: '13800000001', 请输入密码: 'Lumora@321' })

  // The same digits under another country code belong to nobody, so the message is about the user,
  // not the password.
  await tap(page, '+86')
  await tap(page, '美国')
  await tap(page, '登录')
  await expect(page.getByText('用户不存在')).toBeVisible()
  await tap(page, '+1')
  // A tap on the letter scrolls the list of countries to the names that begin with it in pinyin.
  await top(page).getByText('Z', { exact: true }).last().click()
  await expect(top(page).getByText('中非共和国')).toBeInViewport()
  await tap(page, '中国')

  await tap(page, '登录')
  // One wrong try leaves four. The try with the unknown user before it isn't counted against this
  // member.
  await expect(page.getByText('密码错误，再输入错误4次后，账号将被锁定24小时')).toBeVisible()
  await fill(page, { 请输入密码: demoPassword })
  await tap(page, '登录')
  await expectBackAs(page, '林小满')
})

test('a WeChat account that is new binds a phone number, and later needs none', async ({ page }) => {
  const byWechat = async () => {
    await start(page, '微信登录')
    await page.getByText('清晨的鱼').click()
  }
  await byWechat()
  await fill(page, { 请输入手机号: '13800000002' })
  await enterCode(page)
  await tap(page, '确定')
  await expectBackAs(page, '苏念')

  await tap(page, '设置')
  await tap(page, '退出登录')
  // The account is bound by now, so the same two taps lead straight back, with no number or code
  // in between.
  await byWechat()
  await expectBackAs(page, '苏念')
})

test('a forgotten password gives way to a new one', async ({ page }) => {
  await start(page, '手机号登录')
  await tap(page, '密码登录')
  await fill(page, { 请输入手机号: '13800000001' })
  await tap(page, '忘记密码？')

  await expect(top(page).getByText('重置密码')).toBeVisible()
  await enterCode(page)
  await tap(page, '请阅读并同意')
  // The first password has neither a capital nor a special character, the second has both. The
  // pattern accepts either reply; that the second password was taken is shown by the login with it
  // below.
  for (const password of ['lumora2030', 'Lumora@2030']) {
    await fill(page, { 请输入新密码: password })
    await tap(page, '确定')
    await page.getByRole('alertdialog').getByText('确定').click()
    await expect(page.getByText(/必须包含大写字母与特殊符号|修改成功/)).toBeVisible()
  }

  await expect(top(page).getByText('密码登录')).toBeVisible()
  await fill(page, { 请输入密码: 'Lumora@2030' })
  await tap(page, '登录')
  await expectBackAs(page, '林小满')
})

// The name is typed but never saved when the session ends. The member who typed it gets the form
// back with it; somebody else logging in lands on the home page and doesn't see it.
for (const [who, mobile, finds] of [
  [
    'the same member finds it as it was',
    '13800000001',
    (page: Page) => expect(top(page).getByPlaceholder('请输入昵称')).toHaveValue('晨光'),
  ],
  [
    'another member finds home',
    '13800000002',
    (page: Page) => expect(page).toHaveURL(/pages\/index\/index$/),
  ],
] as const) {
  test(`when the session ends under a form, ${who}`, async ({ page, open }) => {
    await open('pages/users/info_update/index', 'plain')
    // Renewing the token is refused along with the update; otherwise the app could quietly renew
    // the session and never show the login.
    const calls = /member\/(update|token)/
    await page.route(calls, (route) => route.fulfill({ status: 401, json: {} }))
    await fill(page, { 请输入昵称: '晨光' })
    await tap(page, '确定')
    await expect(page).toHaveURL(/users\/login\/index$/)
    // Must come before the new login, or these calls would still be answered with 401 after it.
    await page.unroute(calls)
    await logInByCode(page, mobile)
    await finds(page)
  })
}

test('a page that was opened without a login leads there, and is whole after it', async ({ page, open }) => {
  // Only the part after `#` differs from the page opened before each test, so the browser keeps
  // the document and the app changes pages by itself.
  await open('pages/users/course_card/record/index?id=3002&type=1')
  await button(page, '登录').click()
  await logInByCode(page, '13800000001')
  await sees(page, '约课')
})
