/*
 * Walks through the settings of a member: phone number, password, removal, profile, WeChat and
 * chat groups. Each test starts logged in as a demo member and changes something, then looks for
 * the effect where the member would meet it, on the page or at the next login. The last test lets
 * a session end while an explanation covers the page.
 */
import { demoPassword } from '../../server/account/data/members'
import { enterCode, expect, fill, sees, tap, test, top } from './journey'

const settings = 'pages/users/user_setting/index'

test('a new phone number, proven by the old one; then out', async ({ page, open }) => {
  await open('pages/mine/index', 'plain')
  await tap(page, '设置')
  await tap(page, '绑定手机号')
  await tap(page, '更换手机号')
  // No number is filled in here: the first code goes to the one already bound, and only then may a
  // new one be entered.
  await enterCode(page)
  await tap(page, '确定')
  await sees(page, '输入新的手机号')
  // Typed with spaces, as people write it, but bound and shown without them.
  await fill(page, { 请输入手机号: '139 1234 5678' })
  await enterCode(page)
  await tap(page, '确定')
  await expect(top(page).getByText('13912345678')).toBeVisible()

  await tap(page, '退出登录')
  await expect(top(page).getByText('点击登录账户')).toBeVisible()
  await expect(top(page).getByText('课程卡', { exact: true })).toBeHidden()
})

test('a new password, and a login with it', async ({ page, open }) => {
  await open(settings, 'plain')
  await tap(page, '修改密码')
  await fill(page, { 请输入旧密码: 'Wrong@123', 请输入新密码: 'Calm@2030', 请再次输入新密码: 'Calm@2030' })
  await tap(page, '确定')
  await expect(page.getByText('旧密码错误')).toBeVisible()
  // Only the old password is corrected, so both fields for the new one must have kept their text
  // after the refusal.
  await fill(page, { 请输入旧密码: demoPassword })
  await tap(page, '确定')
  // Changing the password ends the session, and the login that follows leads to the home page
  // rather than back to the settings.
  await expect(page).toHaveURL(/users\/login\/index$/)

  await tap(page, '手机号登录')
  await tap(page, '同意并继续')
  await tap(page, '密码登录')
  await fill(page, { 请输入手机号: '13800000001', 请输入密码: 'Calm@2030' })
  await tap(page, '登录')
  await expect(page).toHaveURL(/pages\/index\/index$/)
})

test('an account that is removed waits for its end, and lets nobody in', async ({ page, open }) => {
  await open('pages/mine/index', 'vip')
  await tap(page, '设置')
  await tap(page, '注销账号')
  await tap(page, '确定注销')
  await enterCode(page)
  await tap(page, '确定')
  await expect(top(page).getByText('注销成功')).toBeVisible()
  await tap(page, '返回')
  await tap(page, '点击登录账户')
  await expect(page).toHaveURL(/users\/login\/index$/)

  await tap(page, '手机号登录')
  await tap(page, '同意并继续')
  // The number of the member just removed. The code is right, and the login is still refused
  // because the removal is pending.
  await fill(page, { 请输入手机号: '13800000002' })
  await enterCode(page)
  await tap(page, '登录')
  await expect(page.getByText('账号正在注销中，暂时不能登录')).toBeVisible()
})

test('a new member gives a picture and a name', async ({ page, open }) => {
  await open('pages/mine/index', 'fresh')
  await tap(page, '用户0004')

  const album = page.waitForEvent('filechooser')
  await top(page).getByLabel('更换头像').click()
  await (await album).setFiles({ name: 'me.png', mimeType: 'image/png', buffer: await page.screenshot() })
  await expect(page.getByText('修改成功')).toBeVisible()
  // The success message alone wouldn't show which picture is in place; this address does, as it
  // belongs to an upload.
  await expect(top(page).locator('img')).toHaveAttribute('src', /oss\/admin\//)

  // Confirmed as it opens, the wheel keeps what is stored.
  await tap(page, '性别')
  await expect(page.getByRole('option', { selected: true })).toHaveText('女')
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('修改完成')).toBeVisible()
  await expect(top(page).getByRole('button', { name: '性别' })).toContainText('女')

  await tap(page, '昵称')
  // The refused word is part of the name a new account starts with, so a chosen name can't look
  // like a given one.
  await fill(page, { 请输入昵称: '新用户' })
  await tap(page, '确定')
  await expect(page.getByText('昵称中不能包含‘用户’字样，请重新输入。')).toBeVisible()
  await fill(page, { 请输入昵称: ' 晨光 ' })
  await tap(page, '确定')
  // Saving closes the form and returns to the profile; one step back from there the new name has
  // to show as well.
  await expect(top(page).getByText('编辑资料')).toBeVisible()
  await page.goBack()
  await expect(top(page).getByText('晨光', { exact: true })).toBeVisible()
})

test('a WeChat account moves here from another member', async ({ page, open }) => {
  // The account picked here already belongs to another member, so the app names that member and
  // asks before it moves the binding.
  await open(settings, 'vip')
  await tap(page, '绑定微信')
  await page.getByText('已绑定会员').click()
  await expect(top(page).getByText('该微信已经注册过Lumora瑜伽账号：林小满')).toBeVisible()
  await tap(page, '继续绑定')
  await expect(top(page).getByText('已绑定')).toBeVisible()

  // Once bound, the same row offers the reverse: after a question it removes the binding.
  await tap(page, '绑定微信')
  await page.getByRole('dialog').getByText('确定').click()
  await expect(top(page).getByText('未绑定')).toBeVisible()
})

// The same taps with two outcomes: the coach may manage the groups, a plain member is told that
// the right is missing.
for (const [member, words] of [
  ['coach', '设置成功'],
  ['plain', '您没有权限管理该群'],
]) {
  test(`the studio's chat groups, named by ${member}`, async ({ page, open }) => {
    await open('pages/users/im/index', member)
    // Chat is logged in a moment after the member.
    await expect(async () => {
      // Tap and check are repeated together until both succeed. The short timeout ends a round
      // that came too early, so that the next tap follows soon.
      await tap(page, '设置群头像')
      await expect(page.getByText(words!)).toBeVisible({ timeout: 500 })
    }).toPass()
  })
}

test('the tab bar is back when the session ends under the rule of the points', async ({ page, open }) => {
  // Replaced at once by the promise's `resolve`, since a promise runs its function immediately;
  // calling `end` later lets the held requests go.
  let end = () => {}
  const ended = new Promise<void>((resolve) => (end = resolve))
  // Holds the answers back until the rule is open, so that the session ends beneath it and not
  // before. The token's renewal fails too, which leaves the app no way to stay logged in.
  await page.route(/course-card\/list|ums\/member\/token/, async (route) => {
    await ended
    await route.fulfill({ status: 401, json: {} })
  })
  await open('pages/mine/index', 'plain')
  await page.getByLabel('积分规则').click()
  // 自律 is a tab's label, so its absence shows that the bar has made way for the rule.
  await expect(page.getByText('自律', { exact: true })).toBeHidden()
  end()
  await expect(top(page).getByText('点击登录账户')).toBeVisible()
  await expect(page.getByText('自律', { exact: true })).toBeVisible()
})
