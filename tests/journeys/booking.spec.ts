/*
 * Books classes from the checkout page, by card, by WeChat, with a coupon or into a queue, and
 * also tries what can go wrong during payment. `classWith` finds a class by its free places and
 * its queue, so a test asks for the situation it needs and not for a fixed class. Each outcome is
 * checked twice: on the page the member sees, and in the records that `elsewhere` reads for that
 * member beside the page.
 */
import type { Page } from '@playwright/test'
import { expect, seesExactly, tap, test, top } from './journey'
import { classWith, elsewhere } from './past-the-app'

const roomy = () => classWith((free) => free > 3)
const checkout = (id: number) => `pages/course/pay/index?id=${id}`

const pay = (page: Page) => top(page).getByRole('button', { name: '立即支付' })
const wechat = (page: Page) => page.getByRole('region', { name: '付款' })
/**
 * Sought inside the payment region, as `支付` is also part of the name `立即支付` on the page below.
 */
const payInWechat = (page: Page) => wechat(page).getByRole('button', { name: '支付' }).click()

test('by card, with two hurried taps', async ({ page, open }) => {
  const id = roomy()
  await open(`pages/course/detail/index?id=${id}&hall_id=1`, 'plain')
  await tap(page, '立即约课')
  // The member's first card is on leave.
  await expect(top(page).getByText(/^五十次团课卡/)).toBeVisible()
  await seesExactly(page, '1次')
  await pay(page).dblclick()
  await seesExactly(page, '预约成功！')
  // One record with one payment: the second tap has booked nothing more.
  expect(await (await elsewhere(page, 'plain')).records(id)).toEqual([[20, '10: 1']])

  // Back from the result leads to the class, not to a checkout that has been paid.
  await page.goBack()
  await expect(page).toHaveURL(/course\/detail/)
})

test('by WeChat with a coupon that was just redeemed', async ({ page, open }) => {
  const id = roomy()
  await open(checkout(id), 'vip')
  await tap(page, '2 张可用')
  await tap(page, '兑换')
  await page.getByPlaceholder('请输入兑换码').fill('LUMORA20')
  await page.getByRole('button', { name: '确定' }).click()
  await tap(page, '兑换')
  const coupons = top(page).getByRole('radio', { name: '团课立减券' })
  // Two coupons bear the same name. Waiting for both makes sure that the redeemed one is in the
  // list before the last is taken.
  await expect(coupons).toHaveCount(2)
  await coupons.last().click()
  await tap(page, '确认使用')

  await seesExactly(page, '-￥20.00')
  await top(page).getByRole('radio', { name: '微信支付' }).click()
  await seesExactly(page, '￥68.00')
  await pay(page).click()
  await payInWechat(page)
  await seesExactly(page, '预约成功！')
  // 88.00 less the coupon's 20.00 is 68.00, which the record holds in hundredths as 6800.
  expect(await (await elsewhere(page, 'vip')).records(id)).toEqual([[20, 'coupon: 1', '30: 6800']])
})

test('a cancelled payment books nothing, and the class can still be booked', async ({ page, open }) => {
  const id = roomy()
  const { records } = await elsewhere(page, 'fresh')
  await open(checkout(id), 'fresh')
  await pay(page).click()
  await expect(wechat(page)).toBeVisible()
  // The phone's back closes the payment, not the page below it.
  await page.goBack()
  await seesExactly(page, '待支付')
  // The order exists, but no payment stands beside it.
  expect(await records(id)).toEqual([[3]])

  await open(checkout(id), 'fresh')
  await pay(page).click()
  await payInWechat(page)
  await seesExactly(page, '预约成功！')
  // The first order stays in the list, and the paid one follows it as a second entry.
  expect(await records(id)).toEqual([[-20], [20, '30: 8800']])
})

test('the network goes while the member pays: the way to the result stays open, to no second order', async ({
  page,
  open,
}) => {
  const id = roomy()
  await open(checkout(id), 'fresh')
  await pay(page).click()
  await expect(wechat(page)).toBeVisible()
  // Cut only now that the payment is open: the order had to reach the studio first, and just the
  // answer to the payment is lost.
  await page.context().setOffline(true)
  await payInWechat(page)
  await page.getByRole('alertdialog').getByRole('button', { name: '我知道了' }).click()
  await seesExactly(page, '预约已提交')
  await page.context().setOffline(false)
  await top(page).getByRole('button', { name: '查看结果' }).click()
  await seesExactly(page, '待支付')
  // Still a single order, though the member came to the result by a way round.
  expect(await (await elsewhere(page, 'fresh')).records(id)).toEqual([[3]])
})

test('somebody else takes the last place while the member pays', async ({ page, open }) => {
  // Exactly one place, so a single booking by somebody else fills the class.
  const id = classWith((free) => free === 1)
  await open(checkout(id), 'plain')
  await top(page).getByRole('radio', { name: '微信支付' }).click()
  await seesExactly(page, '￥88.00')
  await pay(page).click()
  await expect(wechat(page)).toBeVisible()
  // Has to happen between the opening of the payment and the tap that pays; sooner, the checkout
  // would have met a full class.
  await (await elsewhere(page, 'vip')).book(id)
  await payInWechat(page)
  await seesExactly(page, '名额已满，预约失败，系统稍后自动退款')
  // The 8800 paid and the 8800 returned stand in the same order and cancel out.
  expect(await (await elsewhere(page, 'plain')).records(id)).toEqual([[9, '30: 8800', '30: -8800']])
})

test('a place in the queue of a full class', async ({ page, open }) => {
  const id = classWith((free, { queue }) => !free && queue > 0)
  await open(checkout(id), 'plain')
  await seesExactly(page, '添加排队')
  await pay(page).click()
  await seesExactly(page, '排队成功')
  expect(await (await elsewhere(page, 'plain')).records(id)).toEqual([[10, '10: 1']])
})

test('a second place in a queue, on purpose', async ({ page, open }) => {
  const id = classWith((free, { queue }) => !free && queue > 0)
  // The second turn names no member and goes on as the one before, which is why both places are
  // found under `fresh`.
  for (const as of ['fresh', undefined]) {
    await open(checkout(id), as)
    await pay(page).click()
    await payInWechat(page)
    await seesExactly(page, '排队成功')
  }
  const place = [10, '30: 8800']
  expect(await (await elsewhere(page, 'fresh')).records(id)).toEqual([place, place])
})
