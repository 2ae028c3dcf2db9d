/*
 * Books private classes at a member's home, online and at a studio, pays for them by WeChat, card,
 * Apple or a welfare card with the rest in money, and hands in an application to teach. The
 * helpers keep the steps alike: `chooseStart` goes through `chooseDay`, `total` reads the footer
 * before an order is sent, and `pay` settles what is due in money. The bookings made on screen aim
 * at `day`, which is worked out once as the file loads.
 */
import type { Page } from '@playwright/test'
import { button, enterCode, expect, fill, pay, sees, tap, test, top } from './journey'
import { elsewhere, inDays } from './past-the-app'

// The distance of 1.04km expected below is counted from this point.
test.use({ geolocation: { longitude: 121.4445, latitude: 31.2312 }, permissions: ['geolocation'] })

const radio = (page: Page, name: string) => top(page).getByRole('radio', { name })
const total = (page: Page, text: string) => expect(top(page).locator('footer')).toContainText(text)

const reservation = 'pages/privatecourse/cooperate/reserve?course_id=1&coach_id=1&hall_id=4&classMode=1'
const day = inDays(6)

/**
 * Matches a label such as `周三 07`, or a single sign before the day; the anchors keep longer texts
 * out.
 */
const chooseDay = (page: Page) =>
  top(page)
    .getByRole('button', { name: new RegExp(`^周?. ${day.slice(-2)}$`) })
    .click()

async function chooseStart(page: Page, time: string) {
  await tap(page, '上课时间')
  await chooseDay(page)
  await radio(page, time).click()
  await button(page, '确定').click()
  await sees(page, `${day} ${time}`)
}

test('a home visit to a new address, paid by WeChat', async ({ page, open }) => {
  await open('pages/privatecourse/coachlist?mode=2', 'fresh')
  await tap(page, '线下私教')
  await sees(page, '上海市')
  await tap(page, '周以宁')
  await sees(page, '距您1.04km')
  await button(page, '预约').first().click()
  await chooseStart(page, '10:00')

  await tap(page, '我的地址')
  await button(page, '添加地址').click()
  await fill(page, { 姓名: '阿青', 手机号: '13900001111' })
  await tap(page, '选择地区')
  const map = page.getByRole('region', { name: '选择位置' })
  await map.getByRole('radio').first().click()
  await map.getByRole('button', { name: '确定' }).click()
  await sees(page, /^上海市/)
  await fill(page, { '小区、门牌号等': '8号楼302' })
  // Were the address saved twice by the double tap, the radio below would match two elements and
  // the click would fail.
  await button(page, '确定').dblclick()
  await radio(page, '阿青').click()

  await total(page, '420.00')
  await button(page, '去支付').dblclick()
  await pay(page, '¥420.00')
  await sees(page, '提交成功')
  await button(page, '查看预约').click()
  await sees(page, '待确认')
})

test('an online class by card, after somebody else took the first time', async ({ page, open }) => {
  await open(reservation, 'vip')
  await tap(page, '上课时长')
  await radio(page, '120分钟').click()
  await button(page, '确定').click()
  await chooseStart(page, '10:00')
  await total(page, '2次')

  const other = await elsewhere(page, 'plain')
  // With a length of 120 minutes a start at 10:00 runs to 12:00 and hits this booking at 11:00,
  // while one at 09:00 ends just as it begins. So 09:00 must still be offered and 10:00 must not.
  await other.book(0, { course_id: 1, coach_id: 1, class_mode: 1, date: day, start_time: '11:00' })
  await button(page, '去支付').click()
  await expect(page.getByText('该时间已被预约，请重新选择')).toBeVisible()
  await tap(page, '选择上课时间')
  await expect(radio(page, '09:00')).toBeVisible()
  await expect(radio(page, '10:00')).toBeHidden()
  await radio(page, '12:00').click()
  await button(page, '确定').click()
  await button(page, '去支付').click()
  await sees(page, '提交成功')
})

test('on an iPhone, through Apple', async ({ page }) => {
  await page.goto(`/?as=vip&os=ios#/${reservation}`)
  await expect(radio(page, 'Apple支付')).toBeChecked()
  await expect(radio(page, '微信')).toBeHidden()
  // Apple's product has one price for all lengths.
  await tap(page, '上课时长')
  await radio(page, '120分钟').click()
  await button(page, '确定').click()
  await chooseStart(page, '10:00')
  await total(page, '330.00')
  await button(page, '去支付').click()
  await pay(page, '¥330.00')
  await sees(page, '提交成功')
})

test('from a studio’s own list, with a remark, a welfare card and its code', async ({ page, open }) => {
  // The list opens for tomorrow, and the class is then put on `day`, so the date chosen later has
  // to win.
  await open(`pages/privatecourse/courselist?coach_id=1&hall_id=2&courseDate=${inDays(1)}&mode=1`, 'plain')
  await button(page, '预约').first().click()
  await chooseDay(page)
  await radio(page, '10:00').click()
  await button(page, '确定预约').click()
  await sees(page, `${day} 10:00~11:00`)
  await tap(page, '请填写备注信息')
  await fill(page, { 请填写备注信息: '膝盖有旧伤' })
  await button(page, '完成').click()

  // Once the switch is on, the footer shows what is left to pay, and the payment sheet must ask
  // for the same 210.00.
  await top(page).getByRole('switch', { name: '耗卡' }).click()
  await total(page, '210.00')
  await button(page, '立即支付').click()
  await enterCode(page)
  await button(page, '确定').click()
  await pay(page, '¥210.00')
  await sees(page, /开课前4小时未确认/)
  await sees(page, /龙腾大道/)
  await sees(page, '膝盖有旧伤')
})

/**
 * Takes the opening tap as a function, because the wait for the chooser must begin before it runs.
 */
async function pickPicture(page: Page, opener: () => Promise<void>) {
  const chooser = page.waitForEvent('filechooser')
  await opener()
  await (await chooser).setFiles('docs/stage.webp')
}

const confirmDialog = (page: Page) =>
  page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()

test('an application is handed in, withdrawn and handed in again', async ({ page, open }) => {
  await open('pages/privatecourse/apply/introduce', 'plain')
  await button(page, '立即申请').click()
  await button(page, '提交审核').click()
  await button(page, '同意').click()
  // An empty form gets as far as the consent and then stops at the missing portrait.
  await expect(page.getByText('请完善头像')).toBeVisible()

  await pickPicture(page, () => tap(page, '上传正面半身照片，五官清晰'))
  await expect(top(page).locator('img')).toHaveCount(1)
  await fill(page, { 输入姓名: '林小满', 描述教练个人介绍: '教流瑜伽和阴瑜伽，喜欢陪初学者。' })
  await tap(page, '选择性别')
  await page.getByRole('button', { name: '女', exact: true }).click()
  await tap(page, '选择生日')
  await button(page, '确定').click()
  await tap(page, '选择授课年份')
  // This year as the first year of teaching gives 0 years.
  await button(page, String(new Date().getFullYear())).click()
  await sees(page, /^0年$/)
  await tap(page, '选择擅长方向')
  // Tapped in the opposite order to the one shown after handing in (`流瑜伽、阴瑜伽`), so the summary
  // must not follow the taps. The ways of teaching below are reversed likewise.
  await button(page, '阴瑜伽').click()
  await button(page, '流瑜伽').click()
  await button(page, '确定').click()
  await button(page, '上门').click()
  await button(page, '线上').click()
  await pickPicture(page, () => button(page, '添加图片').first().click())
  await expect(button(page, '移除')).toBeVisible()
  await button(page, '提交审核').click()
  await confirmDialog(page)
  await sees(page, '平台审核中，请等待')
  await sees(page, '流瑜伽、阴瑜伽')
  await sees(page, '线上、上门')

  await button(page, '修改资料').click()
  await confirmDialog(page)
  await fill(page, { 输入姓名: '林满' })
  await top(page).getByRole('checkbox').click()
  await button(page, '提交审核').click()
  await confirmDialog(page)
  await sees(page, '林满')
  await button(page, '返回').click()
  await sees(page, '查看申请')
})
