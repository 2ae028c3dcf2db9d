/*
 * Plays through what a member does with bookings already made: cancelling, leaving a queue,
 * signing in at the studio and appraising. Each test picks or opens a booking, works the screens
 * through `open`, `tap` and `button`, and reads the result off the page on top. Where a card's
 * times are at stake, `elsewhere` logs the same member in past the app, so that the studio's own
 * records confirm what the screen says.
 */
import type { Page } from '@playwright/test'
import { classOf } from '../../server/booking/timetable'
import { formatTime } from '../../src/utils/time'
import { button, expect, seesExactly, tap, test, top } from './journey'
import { classWith, elsewhere } from './past-the-app'

/**
 * Spread over the defaults of `book`, so its `payment` replaces the one with channel 20 as a
 * whole.
 */
const card = { payment: { channel: 10, member_course_card_id: 3002 } }
/**
 * Panels of the other tabs are inert but may still be in the page; without the filter their
 * bookings would be counted too.
 */
const bookings = (page: Page) => top(page).locator('[role=tabpanel]:not([inert])').getByRole('article')

test('a cancelled booking gives the card its times back', async ({ page, open }) => {
  // Two places are booked below, so more than three free ones leave at least two over.
  const id = classWith((free) => free > 3)
  const { book, records } = await elsewhere(page, 'plain')
  await book(id, { ...card, amount: 2 })

  // The studio takes a moment to settle it.
  await expect.poll(() => records(id)).toEqual([[20, '10: 2']])

  await open('pages/order/list/index', 'plain')
  const booked = bookings(page).filter({ hasText: formatTime(classOf(id)!.start, 'YYYY-MM-DD HH:mm') })
  await booked.filter({ hasText: '已预约' }).getByRole('link').first().click()
  await button(page, '取消预约').click()
  await page.getByRole('button', { name: '增加' }).click()
  await page.getByRole('button', { name: '确认' }).click()

  await seesExactly(page, '已取消')
  // The booking's entry goes from 20 to -20, and the card's 2 stays on record with a -2 beside it:
  // 2 - 2 = 0.
  expect(await records(id)).toEqual([[-20, '10: 2', '10: -2']])
})

test('a queue place is seen and given up', async ({ page, open }) => {
  const id = classWith((free, { queue }) => !free && queue > 0)
  await open(`pages/course/pay/index?id=${id}`, 'plain')
  await button(page, '立即支付').click()
  await tap(page, '查看排队')
  await bookings(page).getByRole('link').click()
  await seesExactly(page, '当前排在第1位，有空位时将自动为您预约')
  await button(page, '取消排队').click()
  await page.getByText('确定', { exact: true }).click()
  await seesExactly(page, '已取消排队')
  expect(await (await elsewhere(page, 'plain')).records(id)).toEqual([[-10, '10: 1', '10: -1']])

  await page.goBack()
  await seesExactly(page, '暂无数据')
})

test('the code in the studio signs the next class in', async ({ page, open }) => {
  await open('pages/course/index?mode=1', 'plain')
  await button(page, '扫码签到').click()
  // The first code in sight is the one for paying.
  await page.getByLabel('码的内容').fill('https://pay.example/?id=7')
  await page.getByRole('button', { name: '确定' }).click()
  await seesExactly(page, '未查到今日约课信息')
  await button(page, '返回').click()
  await button(page, '扫码签到').click()
  await page.getByRole('button', { name: '静安店' }).click()
  await seesExactly(page, '会馆: 静安店')
  await button(page, '签到').first().click()
  await page.getByText('确定', { exact: true }).click()
  await seesExactly(page, '签到成功')

  await open('pages/order/list/index')
  await expect(bookings(page).filter({ hasText: '已签到' })).toHaveCount(1)
})

test('a class that is over is appraised, and then no longer waits for it', async ({ page, open }) => {
  await open('pages/order/list/index?index=3', 'plain')
  await expect(bookings(page)).toHaveCount(2)
  await bookings(page).first().getByRole('link').click()
  await button(page, '去评价').click()
  // Counted from zero, so this is the fifth choice.
  await top(page).getByRole('radio').nth(4).click()
  await tap(page, '口令清晰')
  await top(page).getByPlaceholder('写下您对本堂课的感受吧~').fill('肩膀轻了很多')
  await button(page, '提交评价').click()
  await seesExactly(page, '肩膀轻了很多')

  await page.goBack()
  await expect(button(page, '查看评价')).toBeVisible()
  await page.goBack()
  // Two were listed at the start; the appraised one has left this tab.
  await expect(bookings(page)).toHaveCount(1)
})
