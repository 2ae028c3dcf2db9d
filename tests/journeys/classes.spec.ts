/*
 * Walks through class booking from the timetable to the checkout. One test filters a day's
 * classes, opens the last one and goes back to the same scroll position; the other enters by a
 * link and logs in halfway. The second takes its expected class from `classesOn`, so its id and
 * start time follow the timetable instead of being written out here.
 */
import type { Page } from '@playwright/test'
import { classesOn } from '../../server/booking/timetable'
import { formatTime } from '../../src/utils/time'
import { enterCode, expect, fill, tap, test, top } from './journey'

const tomorrow = new Date(Date.now() + 24 * 3600_000)
const choose = (page: Page, name: string) => top(page).getByRole('button', { name }).click()

test('a studio, a day, a level, a class, and back to the same place', async ({ page, open }) => {
  await open('pages/course/index?mode=1', 'vip')
  await tap(page, 'Lumora 上海｜静安店')
  await tap(page, 'Lumora 杭州｜西湖店')
  await expect(top(page).getByText('杭州市西湖区北山街道曙光路122号')).toBeVisible()

  await choose(page, formatTime(tomorrow, 'DD'))
  await expect(top(page).getByText('07:30')).toBeVisible()
  // A locator is looked up anew at each use, so this one follows every change of the filters and
  // the way back.
  const classes = top(page).getByRole('link').filter({ hasText: '上至' })
  await choose(page, '孕产')
  // A count of zero also holds for an empty list, hence the demand for a visible class after it.
  await expect(classes.filter({ hasNotText: '孕产' })).toHaveCount(0)
  await expect(classes.first()).toBeVisible()
  await choose(page, '全部')

  // The last class of the day is on the second page of the list.
  const last = classes.filter({ hasText: '上至 21:30' })
  await expect(async () => {
    await classes.last().scrollIntoViewIfNeeded()
    await expect(last).toBeInViewport({ timeout: 100 })
  }).toPass()
  // Taken before the click, to be compared exactly after the return.
  const place = await last.boundingBox()
  const name = await last.getByRole('heading').locator('span').first().innerText()
  await last.click()
  await expect(top(page).getByText('20:30~21:30')).toBeVisible()
  await expect(top(page).getByRole('heading', { level: 1 })).toHaveText(name)

  // Listening starts before going back, as a quick response would otherwise be missed.
  const answer = page.waitForResponse(/course-plan\/list/)
  await page.goBack()
  await answer
  await expect(last).toBeInViewport()
  expect(await last.boundingBox()).toEqual(place)
})

test('a scanned link opens its class, and leads through a login to the checkout', async ({ page }) => {
  const { id, start } = classesOn(1, formatTime(tomorrow), 0).find(
    ({ places, booked }) => places - booked > 5,
  )!
  const time = `${formatTime(start, 'HH:mm')}~`
  await page.goto(`/api/course?id=${id}&hall_id=1&partner_id=7`)
  await expect(top(page).getByText(time)).toBeVisible()
  await tap(page, '立即约课')

  await tap(page, '手机号登录')
  await page.getByText('同意并继续').click()
  await fill(page, { 请输入手机号: '13800000002' })
  await enterCode(page)
  await tap(page, '登录')

  await expect(top(page).getByText(time)).toBeVisible()
  await tap(page, '立即约课')
  // The pattern is anchored and has `partner_id` directly after `id`: the partner survives the
  // login, while `hall_id` is not carried between them.
  await expect(page).toHaveURL(new RegExp(`course/pay/index\\?id=${id}&partner_id=7$`))
})
