/*
 * Plays the coach's side of the studio, with a member on a second phone where both are needed:
 * working hours and bookings, signing in by code, withdrawals, venues with their prices, and the
 * way into live classes. What one phone does has to show on the other, so these tests switch
 * between two pages and their order of steps matters. The single-phone tests follow one change
 * through the several pages that display it.
 */
import type { Page } from '@playwright/test'
import { button, expect, fill, sees, tap, test as journey, top } from './journey'
import { answerDialog } from './live-class'
import { inDays } from './past-the-app'

/** The journey's own phone is the coach's; `member` opens a page on another one, in the same studio. */
const test = journey.extend<{ member: (address: string, as: string) => Promise<Page> }>({
  // A context of its own keeps the member's storage apart from the coach's. The cookies are copied
  // once, before the test's body runs, so whatever ties a phone to its studio must be set by then.
  member: async ({ browser, context }, use) => {
    const other = await browser.newContext({ reducedMotion: 'reduce' })
    await other.addCookies(await context.cookies())
    await use(async (address, as) => {
      const page = await other.newPage()
      await page.goto(`/?as=${as}#/${address}`)
      return page
    })
    // Runs once the test is over, and closes the pages opened in this context along with it.
    await other.close()
  },
})

const home = 'pages/coachmanage/index/index?org_id=1'
/**
 * Six days ahead may fall in the next month: from 28 January it is 3 February. The code below
 * reads the first seven characters as year and month, and the last two as the day.
 */
const day = inDays(6)

const slot = (page: Page, time: string) => top(page).getByRole('radio', { name: time })
const goBack = (page: Page) => top(page).getByRole('button', { name: '返回' }).first().click()

test('a rest takes times away; the member books another, the coach accepts, and the member sees it', async ({
  page,
  open,
  member,
}) => {
  await open(home, 'coach')
  await tap(page, '工作时间管理')
  if (day.slice(0, 7) !== inDays(0).slice(0, 7)) await button(page, '下个月').click()
  // `Number` turns “03” into 3, as this calendar writes it, and `exact` keeps 3 from matching 13
  // or 30.
  await top(page)
    .getByRole('button', { name: `${Number(day.slice(-2))}`, exact: true, disabled: false })
    .click()
  await tap(page, '休息设置')
  await button(page, '上午').click()
  // Pressed twice in quick succession, as an impatient thumb would. The next line fails if two
  // rests appear, since a locator must then match a single element.
  await button(page, '确认').dblclick()
  await expect(top(page).getByText('休息', { exact: true })).toBeVisible()
  await goBack(page)

  const vip = await member(
    'pages/privatecourse/cooperate/reserve?course_id=1&coach_id=1&hall_id=4&classMode=1',
    'vip',
  )
  await tap(vip, '上课时间')
  // Unlike the coach's calendar, this one keeps the leading zero, as in “周三 03”.
  await top(vip)
    .getByRole('button', { name: new RegExp(`^周?. ${day.slice(-2)}$`) })
    .click()
  // With the morning taken by the rest, noon is the first time left.
  await expect(top(vip).getByRole('dialog').getByRole('radio').first()).toHaveText('12:00')
  await slot(vip, '13:00').click()
  await button(vip, '确定').click()
  await expect(top(vip).locator('footer')).toContainText('1次')
  await button(vip, '去支付').click()
  await sees(vip, '提交成功')

  await tap(page, '私教预约订单')
  await top(page).getByRole('link').filter({ hasText: '苏念' }).click()
  await button(page, '确认预约').click()
  await answerDialog(page, '是否同意该课程预约申请？')
  await sees(page, '订单状态：已确认')

  await button(vip, '查看预约').click()
  await expect(top(vip).getByRole('article', { name: '一对一体式正位' }).first()).toContainText('已预约')
})

test('the coach scans the member’s code, and signs in herself', async ({ page, open, member }) => {
  const mentor = await member('pages/order/list/index', 'mentor')
  await top(mentor).getByRole('link').filter({ hasText: '已预约' }).first().click()
  // The wait starts before the click, so that a quick answer isn't missed; the coach scans only
  // after the code has been fetched.
  const code = mentor.waitForResponse(/sign-in-qrcode/)
  await button(mentor, '签到上课').click()
  await code

  await open(home, 'coach')
  await tap(page, '扫码签到')
  await page.getByRole('button', { name: '沈清和的签到码' }).click()
  await sees(page, '小区门禁请按 1202')
  await button(page, '确认签到').click()
  await answerDialog(page, '确认签到？')
  await sees(page, '已签到')
  await expect(button(page, '确认签到')).toBeHidden()

  // The member's page is loaded afresh to show what the coach's confirmation has changed.
  await mentor.reload()
  await sees(mentor, '肩颈腰背理疗')
  await expect(button(mentor, '签到上课')).toBeHidden()
})

test('an account is bound, and a withdrawal to it appears in both logs', async ({ page, open }) => {
  await open(home, 'coach')
  await tap(page, '课时费结算')
  await button(page, '提现').click()
  await tap(page, '去绑定')
  await button(page, '绑定银行卡').click()
  await fill(page, { 账户名称: '以宁工作室', 银行卡号: '6222000011118899', 开户行: '静安支行' })
  await button(page, '确定').dblclick()
  await sees(page, '审核中，请等待')

  // The review takes some seconds, and the accounts are asked for whenever a page shows.
  await expect(async () => {
    // Each round leaves the accounts and opens them again, and so ends where the next one begins.
    // The short timeout ends a round that came too early, instead of waiting on a page that won't
    // change by itself.
    await goBack(page)
    await tap(page, '到账银行卡')
    await expect(button(page, '换绑')).toBeVisible({ timeout: 1000 })
  }).toPass()
  await goBack(page)
  // Only the last four digits of the number entered above are shown: 6222000011118899 becomes
  // 8899.
  await sees(page, '静安支行（8899）')
  await fill(page, { '0.00': '88.5' })
  await button(page, '提交').dblclick()
  await sees(page, '平台将在5个工作日内完成审核')
  await button(page, '返回').click()

  // One withdrawal in spite of the double click; two would add up to 177.00.
  await sees(page, '提现中 88.50')
  await tap(page, '余额变动明细')
  await tap(page, '支出')
  await sees(page, '-88.50')
  await goBack(page)
  await tap(page, '提现记录')
  await sees(page, '提现-到静安支行(8899)')
})

test('a venue is picked on the map, and gets a price of its own', async ({ page, open }) => {
  await open(home, 'coach')
  await tap(page, '授课设置')
  await tap(page, '修改设置')
  await tap(page, '+添加')
  // Looked up anew at each use, so further down it also finds the dialog for the price, on another
  // page.
  const sheet = top(page).getByRole('dialog')
  await sheet.getByPlaceholder('场地名称').fill('湖边小院')
  await sheet.getByText('选择地区').click()
  const map = page.getByRole('region', { name: '选择位置' })
  await map.getByLabel('搜索地点').fill('杭州')
  await map.getByLabel('搜索地点').press('Enter')
  // The name matches in part, so several results can contain it; the last one is taken.
  await map.getByRole('radio', { name: '杭州' }).last().click()
  await map.getByRole('button', { name: '确定' }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  // The sheet and the page beneath both have a “确定”. The sheet has to be gone before the page's
  // own is pressed.
  await expect(sheet).toBeHidden()
  await button(page, '确定').click()
  await sees(page, '场地管理')
  await sees(page, /地址：浙江省杭州市/)
  await goBack(page)

  await tap(page, '私教课程设置')
  const course = top(page).getByRole('article', { name: '助眠阴瑜伽' })
  await course.getByText('修改价格').click()
  await sheet.getByLabel('湖边小院').fill('288')
  await sheet.getByRole('button', { name: '确定' }).click()
  await course.getByText('查看其他价格').click()
  await expect(course).toContainText('湖边小院¥288.00')
})

test('the coach signs in from her schedule and is taken into the live class', async ({ page, open }) => {
  await open('pages/order/coachCourse/index', 'coach')
  const lesson = top(page).getByRole('link').filter({ hasText: '助眠阴瑜伽' })
  // It begins in less than two hours, and so late in the evening tomorrow.
  await expect(top(page).getByRole('link').first()).toBeVisible()
  // `count()` doesn't wait. Without the visible link above, it could read 0 from a list that is
  // still loading and switch the day for nothing.
  if (!(await lesson.count())) await top(page).locator('[aria-pressed=false]').first().click()
  await lesson.click()
  await button(page, '签到').click()
  await expect(page).toHaveURL(/pages\/room\/index\?room_id=8\d{5}/)
  // A clock that has left zero shows that the class is running, not just that its page has opened.
  await expect(top(page).getByRole('timer')).not.toHaveText('00:00:00')
})

test('the staff look in on a colleague’s small class', async ({ page, open }) => {
  await open('pages/order/adminCourse/index?type=true', 'coach')
  // Leaves out the classes of the coach who is looking, so that the one entered belongs to
  // somebody else.
  const colleagues = top(page).getByRole('article').filter({ hasNotText: '周以宁' })
  await colleagues.getByRole('button', { name: '进入课堂' }).first().click()
  await expect(page).toHaveURL(/pages\/room\/manager\?room_id=4\d{8}&course_plan_id=4\d{8}&hall_id=4/)
})
