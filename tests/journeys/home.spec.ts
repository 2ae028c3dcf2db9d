/*
 * Tests the home page: its swiped tabs, pulling to refresh, a lost tab, and what visitors and
 * members are shown. `drag` produces real touch input, while `panel` and `isOn` tell which tab is
 * showing; panels that are not showing stay in the document as inert.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, tap, test, top } from './journey'

/** A finger put on an element and moved by so many pixels. */
async function drag(page: Page, on: Locator, [across, down]: [number, number]) {
  const { x, y } = (await on.boundingBox())!
  // Touch events are sent over the DevTools protocol, which Playwright offers only for Chromium.
  const tools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', part: number) =>
    tools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: x + 5 + across * part, y: y + 5 + down * part }],
    })
  await touch('touchStart', 0)
  // Eight even moves make a gesture rather than a jump: for -100 across, the fourth is at -50 from
  // the start.
  for (let step = 1; step <= 8; step++) await touch('touchMove', step / 8)
  await touch('touchEnd', 1)
  await tools.detach()
}

const panel = (page: Page) => page.locator('[role=tabpanel]:not([inert])')
const isOn = (page: Page, name: string) =>
  expect(page.getByRole('tab', { name, exact: true })).toHaveAttribute('aria-selected', 'true')

test('a finger turns the tabs, and each keeps its place', async ({ page, open }) => {
  await open('pages/index/index')
  const ranked = panel(page).getByText('睡前全身拉伸')
  await ranked.scrollIntoViewIfNeeded()
  await drag(page, ranked, [-100, 10])
  await isOn(page, '跟练')
  const series = panel(page).getByText('课程上新')
  // Half the distance of the first swipe is too short to turn the tab.
  await drag(page, series, [-50, 0])
  await isOn(page, '跟练')
  await drag(page, series, [120, 0])
  await isOn(page, '推荐')
  await expect(ranked).toBeInViewport()
})

test('a tab whose code is lost on the way comes when the network is back', async ({ page, open }) => {
  await page.route(/HomeFollowTab/, (route) => route.abort())
  await open('pages/index/index')
  await page.getByRole('tab', { name: '跟练', exact: true }).click()
  await expect(page.getByText('网络不给力，请稍后再试')).toBeVisible()
  await page.unroute(/HomeFollowTab/)
  // Nothing is clicked after the route is lifted, so the tab has to try again by itself.
  await expect(panel(page).getByText('课程上新')).toBeVisible()
})

test('pulled down, home asks anew', async ({ page, open }) => {
  await open('pages/index/index')
  // Listening must begin before the pull, or the request could slip by.
  const asked = page.waitForRequest(/yoga_homepage_banner/)
  await drag(page, panel(page).getByText('商城'), [0, 200])
  await asked
  await expect(page.getByRole('status', { name: '刷新' })).toBeHidden()
})

test('a visitor looks around, and logs in for what is personal', async ({ page, open }) => {
  await open('pages/index/index')
  await tap(page, '场馆课')
  await expect(page).toHaveURL(/pages\/course\/index\?mode=1/)
  await page.goBack()
  await tap(page, '立即开通')
  await expect(page).toHaveURL(/pages\/users\/login\/index/)
  await page.goBack()
  await isOn(page, '推荐')
})

test('a new member is shown the gift, a coach the report of the year', async ({ page, open }) => {
  await open('pages/index/index', 'fresh')
  await expect(panel(page).getByText('解锁优质好课，一起开启健康瑜伽生活之旅')).toBeVisible()
  await open('pages/index/index', 'coach')
  await expect(top(page).getByText('我的练习报告')).toBeVisible()
  await top(page).getByRole('button', { name: '关闭' }).click()
  await page.reload()
  // Waits until the page stands after the reload; on a page still blank, the check for a hidden
  // report would pass at once.
  await isOn(page, '推荐')
  await expect(page.getByText('我的练习报告')).toBeHidden()
})
