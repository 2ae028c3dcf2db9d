/*
 * Runs the shop inside a page against a test line that answers its requests. The helper open waits
 * for the first list, so each test starts from a filled shop and then changes the tab, the stored
 * choice or the answers. Storage, the phone and the app's settings are shared between tests, which
 * is why some changes are undone when a test ends.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { CardOnSale } from '@/api/CourseCardApi'
import { appConfig } from '@/config/app'
import { handOver, pages, phone, storage } from '@/shell'
import { useAppStore } from '@/store'
import { enterAs } from '@/ums/demo'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { isPromotion } from './shop-items'
import { useCardShop } from './use-card-shop'

let line: ReturnType<typeof useLine>
beforeEach(() => {
  line = useLine()
  // A remembered studio would be used without asking, so each test starts with none.
  useAppStore().setHallId('')
})

async function open(query: string) {
  const shop = await inPage(useCardShop, `pages/buyCard/list/index?${query}`)
  const names = async () => {
    // Holds only for a list with items: a shop that stays empty makes the wait run out and the
    // test fail.
    await vi.waitUntil(() => shop.list.items.length && !shop.list.busy)
    return shop.list.items.map(({ name }) => name)
  }
  await names()
  return { shop, names }
}

test("online, an iPhone sees Apple's prices, after the packages", async () => {
  phone.os = 'ios'
  onTestFinished(() => void (phone.os = 'android'))
  const { shop } = await open('')
  // With neither studio, mode nor isTabs in the address the mode falls to 2, and the studio found
  // for the online classes is remembered.
  expect([storage.get('course_mode'), useAppStore().hallId]).toEqual(['2', 4])
  expect(shop.list.items.slice(0, 2)).toMatchObject([
    { isPackage: true },
    { price: '148.00', isForNew: true },
  ])
})

test('a tab shows its kind alone', async () => {
  const { shop, names } = await open('hall_id=1&mode=1')
  shop.tab = 2
  // Right after the switch the old list may still stand, not yet busy, so names is asked again
  // until the new one is there.
  await vi.waitFor(async () => expect(await names()).toEqual(['私教五次卡']))
  shop.tab = 4
  await vi.waitFor(async () => expect(await names()).toEqual(['新客体验套餐', '团课私教组合套餐']))
})

test('the first studio stands in for an unknown one, until the member picks another', async () => {
  // No studio has the id 99, so the first of the list is taken.
  storage.set('city_id', 99)
  const { shop } = await open('isTabs=true')
  expect(shop.seller.value?.id).toBe(1)
  storage.set('city_id', '3')
  // Leaves the page and comes back, which makes the shop look for its studio again.
  await handOver(async () => {})
  await vi.waitFor(() => expect(shop.list.items[0]?.address).toContain('hall_id=3'))
})

test('a card is opened in the mode of its shop, whatever a page in between has stored', async () => {
  await open('hall_id=1&mode=1')
  await handOver(async () => storage.set('course_mode', '2'))
  await vi.waitFor(() => expect(storage.get('course_mode')).toBe('1'))
})

test('cards are sold though the packages fail, and packages that were there stay', async () => {
  const { shop, names } = await open('hall_id=1&mode=1')
  const both = await names()
  line.trouble = ({ path }) => (path.endsWith('promotion-list') ? refusal(500) : undefined)
  // A refresh starts with items in place, so the failure of the packages is not swallowed and the
  // whole old list stays.
  await shop.list.refresh()
  expect(await names()).toEqual(both)
  await shop.list.reload()
  // After a reload the list began empty, so the cards come alone; the two packages had stood in
  // front of them.
  expect(await names()).toEqual(both.slice(2))
})

test('without a web page that sells packages the cards stand alone, and open', async () => {
  const { promotion_h5 } = appConfig
  onTestFinished(() => void (appConfig.promotion_h5 = promotion_h5))
  appConfig.promotion_h5 = ''
  // Opening a card needs a login, without which the route would not change.
  await enterAs('plain')
  const { shop } = await open('hall_id=1&mode=1')
  expect(shop.list.items.some(({ isPackage }) => isPackage)).toBe(false)
  await shop.buyCardDetail(shop.list.items[0]!)
  expect(pages().at(-1)?.route).toBe('pages/buyCard/detail/index')
})

test.each([
  ['2030-05-01 10:00:00', '2030-05-09 10:00:00', true],
  ['2030-05-06 10:00:00', '2030-05-09 10:00:00', false],
  ['2030-05-01 10:00:00', '2030-05-04 10:00:00', false],
  ['2031-01-01 00:00:00', undefined, true],
  [undefined, '2030-05-09 10:00:00', false],
])('a promotion from %s to %s runs on 5 May: %s', (promotion_start_time, promotion_end_time, runs) => {
  // Months count from 0, so 4 is May.
  expect(isPromotion({ promotion_start_time, promotion_end_time } as CardOnSale, new Date(2030, 4, 5))).toBe(
    runs,
  )
})
