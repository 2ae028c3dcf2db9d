/*
 * Buys cards, VIP, coupons and packs through the pages of the app, and then uses what was bought.
 * Most steps end in the shared payment sheet, where `pay` is given the amount it should show.
 * Balances and sums that appear later tell whether a purchase counted once. Two tests break the
 * flow on purpose: one taps again while the sheet closes, the other loses the request that
 * completes an Apple purchase.
 */
import type { Page } from '@playwright/test'
import { demoCode } from '../../server/account/sms-codes'
import { button, expect, fill, pay, paymentSheet, sees, tap, test, top } from './journey'
import { classWith } from './past-the-app'

test('a card bought with a coupon books a class', async ({ page, open }) => {
  await open('pages/buyCard/list/index?isTabs=true&mode=1', 'coach')
  await sees(page, '新客体验套餐')
  await tap(page, '团课十次卡')
  await tap(page, '1张可用')
  await page.getByRole('checkbox', { name: '会员通用券' }).click()
  await sees(page, '¥630.00')
  await button(page, '确认协议并购买').dblclick()
  await pay(page, '¥630.00')
  await sees(page, '支付成功')

  // No member is named, so the one who has just bought the card goes on and finds it here.
  await open(`pages/course/pay/index?id=${classWith((free) => free > 3)}`)
  await tap(page, '选择其他课程卡')
  await page.getByRole('radio', { name: '团课十次卡' }).click()
  await button(page, '确定').click()
  await sees(page, '1次')
  await button(page, '立即支付').click()
  await sees(page, '预约成功！')

  await open('pages/users/course_card/list/index')
  await tap(page, '9次')
  await tap(page, '使用记录')
  // The newest entry comes first. The 10 bought less the 1 for the class make the 9 on the card
  // that was tapped above.
  await expect(top(page).getByRole('article')).toContainText([/约课.*-1次/, /购卡.*\+10次/])
})

test('a card in instalments is signed for and renewed', async ({ page, open }) => {
  await open('pages/buyCard/detail/index?id=103&hall_id=1', 'fresh')
  await tap(page, '分期')
  await top(page).getByLabel('选择期数').selectOption({ label: '6期' })
  await tap(page, '我已知晓并同意签约')
  await button(page, '价格计算说明').click()
  await sees(page, '合计支付780.00元')
  await tap(page, '我已知晓')
  await button(page, '确认协议并购买').click()
  await pay(page, '¥780.00')
  await sees(page, '分期中')

  await tap(page, '查看课程卡')
  await tap(page, '8次')
  await sees(page, '1/6期')
  await tap(page, '立即续期')
  await button(page, '确认续期').click()
  await pay(page, '¥480.00')
  await sees(page, '支付成功')
  await tap(page, '查看课程卡')
  // The first instalment gave 8 lessons and the renewal adds another 8.
  await sees(page, '16次')
})

test('welfare cards pay a part, proven by a code', async ({ page, open }) => {
  await open('pages/buyCard/detail/index?id=102&hall_id=1', 'plain')
  await button(page, '确认协议并购买').click()
  await tap(page, '去耗卡')
  await tap(page, '耗卡')
  await page.getByRole('checkbox', { name: '社区健康卡' }).click()
  await page.getByRole('checkbox', { name: '爱心公益卡' }).click()
  await button(page, '确定').click()
  // 186.00 comes off through the two cards and 476.00 is left for the payment sheet below, out of
  // 662.00 together.
  await sees(page, '-¥186.00')
  await button(page, '确认协议并购买').click()

  await tap(page, '获取验证码')
  await fill(page, { 请输入验证码: '000000' })
  await expect(top(page).getByText(/重新发送/)).toBeVisible()
  // The message is looked for briefly after each tap, and the wrong code is sent again until it
  // has been seen.
  await expect(async () => {
    await button(page, '确定').click()
    await expect(page.getByText('验证码错误，请重新输入')).toBeVisible({ timeout: 1000 })
  }).toPass()
  // Taken from the server's own module, so the test can't fall out of step with the code that is
  // accepted.
  await fill(page, { 请输入验证码: demoCode })
  await button(page, '确定').click()
  await pay(page, '¥476.00')
  await sees(page, '支付成功')
})

test('the second tap on a closing payment sheet orders nothing', async ({ page, open }) => {
  let orders = 0
  // Listens before the page opens, and counts just the requests that create an order.
  page.on('request', (request) => request.url().includes('purchase/create') && orders++)
  await open('pages/buyCard/payment/index?price=1299&pack_promotion_id=42', 'plain')
  await button(page, '确认支付').click()
  await expect(paymentSheet(page)).toBeVisible()
  // In the page, where the time between the taps doesn't depend on the machine.
  await paymentSheet(page)
    .getByText('取消')
    .evaluate(async (cancel: HTMLElement) => {
      cancel.click()
      await new Promise((resolve) => setTimeout(resolve, 280))
      const below = [...document.querySelectorAll('button')].find((one) => one.innerText === '确认支付')!
      const { x, y, width, height } = below.getBoundingClientRect()
      ;(document.elementFromPoint(x + width / 2, y + height / 2) as HTMLElement).click()
    })
  await expect(paymentSheet(page)).toBeHidden()
  // The one order is from the tap that opened the sheet.
  expect(orders).toBe(1)
})

async function buyVipFromApple(page: Page, as: string) {
  // Goes to its own address because the app has to be told that it runs on iOS. The sheet then
  // shows the name of a product where the other tests expect an amount.
  await page.goto(`/?as=${as}&os=ios#/pages/users/vip/index`)
  await sees(page, '￥228')
  await tap(page, '阅读并同意')
  await button(page, '立即开通').click()
  await pay(page, 'lumora.vip.year')
}

test('VIP on an iPhone', async ({ page }) => {
  await buyVipFromApple(page, 'fresh')
  await sees(page, '支付成功')
  await tap(page, '查看详情')
  await sees(page, /有效期至 \d{4}/)
  await expect(button(page, '立即开通')).toBeHidden()
})

test('an interrupted Apple purchase is completed at the next visit', async ({ page }) => {
  // Fails a single time, so the purchase stays incomplete on this visit and the same request gets
  // through after the reload.
  await page.route('**/completepurchase', (route) => route.abort(), { times: 1 })
  await buyVipFromApple(page, 'plain')
  await expect(page.getByText('提交结果未知，请先到“会员套餐”确认')).toBeVisible()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await page.reload()
  await sees(page, /有效期至 \d{4}/)
  await expect(button(page, '立即开通')).toBeHidden()
})

test('coupons are bought and redeemed', async ({ page, open }) => {
  await open('pages/users/coupons/list/index', 'fresh')
  await tap(page, '购买优惠券')
  await button(page, '购买').first().click()
  // Two clicks on top of the one already there make three coupons: 3 × 9.90 = 29.70, and three are
  // counted in the list afterwards.
  await button(page, '增加').click({ clickCount: 2 })
  await sees(page, '￥29.70')
  await tap(page, '立即购买')
  await pay(page, '¥29.70')
  await expect(top(page).getByText('团课20元券')).toHaveCount(3)

  await tap(page, '兑换')
  // Half of a real code is refused, and the field stays open for the whole one.
  await fill(page, { 请输入兑换码: 'XIHU' })
  await button(page, '确定').click()
  await expect(page.getByText('兑换码不存在')).toBeVisible()
  await fill(page, { 请输入兑换码: 'XIHU15' })
  await button(page, '确定').click()
  await tap(page, '西湖店立减券')
  await sees(page, '取消预约后优惠券自动退回。')
})

test('a coupon that is bought at the checkout pays for the class', async ({ page, open }) => {
  await open(`pages/course/pay/index?id=${classWith((free) => free > 3)}`, 'vip')
  await tap(page, '2 张可用')
  await tap(page, '团课八五折')
  await sees(page, '已选用一张，可享8.5折')
  await tap(page, '购买优惠券')
  await button(page, '购买').first().click()
  await tap(page, '立即购买')
  await pay(page, '¥9.90')
  // The coupon just bought takes the place of the 15 percent one chosen before, so 20.00 comes off
  // in the end.
  await tap(page, '团课20元券')
  await button(page, '确认使用').click()
  await sees(page, '-￥20.00')
})

test('a gift pack is claimed, once', async ({ page, open }) => {
  await open('pages/users/gift_receive/index', 'fresh')
  await tap(page, '初级学习礼包')
  await tap(page, '立即解锁')
  await button(page, '确定').dblclick()
  // The time left is already running, so seven days may show as six and some hours.
  await expect(top(page).getByRole('timer')).toContainText(/[67]\s*天/)
  await sees(page, '未学习')

  await open('pages/users/gift_receive/index')
  // Asked for again, the list of packs leads straight to the one that was claimed.
  await expect(page).toHaveURL(/gift_receive\/detail\?key=newbie_pack/)

  await tap(page, '身体扫描')
  await expect(top(page).getByText(/课程有效期至/)).toBeVisible()
})
