/*
 * Checks where a tapped banner leads and which banners are shown. A tap is judged by the page that
 * is on top of the stack afterwards, or by `launched`, where a fake WeChat notes the paths it is
 * told to open. The filter is judged by the titles it leaves, once the phone's system and the
 * store are set by hand.
 */
import { beforeEach, expect, test } from 'vitest'
import { wechat } from '@/platform/wechat'
import { formatAddress, pages, phone } from '@/shell'
import { useAppStore } from '@/store'
import { inPage } from '../../../tests/in-page'
import { filterBanners, handleBannerTap } from './content-links'

let launched: string[]

beforeEach(async () => {
  await inPage(() => {})
  launched = []
  wechat.use({
    available: async () => true,
    launchMiniProgram: async ({ path }) => void launched.push(path),
  })
})

const home = '/pages/index/index'
/**
 * The escaped `%26` must survive: inside the webview address it becomes `a%2526b`, so decoding
 * once gives back the same link.
 */
const shop = 'https://shop.example/sale?from=app&to=a%26b'

test.each([
  ['a kind of content', 21, '9', '/pages/buyCard/detail/index?id=9'],
  ['a kind without a page', 12, '9', home],
  ['a page of the app', 20, 'app://pages/course/index?mode=2', '/pages/course/index?mode=2'],
  ['a class whose id comes as a number', 11, 7, '/pages/course/detail/index?id=7'],
  ['a tab', 20, 'app://pages/mine/index', '/pages/mine/index'],
  ['no page', 20, 'app://', home],
  ['a web page, its query kept', 20, shop, `/pages/webview/index?url=${encodeURIComponent(shop)}`],
  ['a web page only', 30, shop, `/pages/webview/index?url=${encodeURIComponent(shop)}`],
  ['an app page where only web pages go', 30, 'app://pages/course/index', home],
  ['a script', 20, 'javascript:alert("https://shop.example")', home],
  ['nothing', 20, '', home],
])('a banner opens %s', async (_, link_type, link, address) => {
  await handleBannerTap({ link_type, link })
  const { route, query } = pages().at(-1)!
  expect(formatAddress({ route, query })).toBe(address)
})

test('an unknown page is refused', async () => {
  await expect(handleBannerTap({ link_type: 20, link: 'app://pages/none' })).rejects.toThrow('no such page')
})

test('a web page that asks for it opens in the mini program', async () => {
  const link = 'https://shop.example/?is_jump_mp=true'
  await handleBannerTap({ link_type: 20, link })
  expect(launched).toEqual([`/pages/webview/index?url=${encodeURIComponent(link)}`])
  expect(pages()).toHaveLength(1)
})

test('banners show to those they are meant for', () => {
  const store = useAppStore()
  const banner = (title: string, flags: string, link_type = 20) => ({
    title,
    link_type,
    link: `https://shop.example/?${flags}`,
    thumb_url: '',
  })
  const banners = [
    banner('all', ''),
    banner('iPhones', 'is_ios=true'),
    banner('phones', 'is_ios=true&is_android=true'),
    banner('newcomers', 'is_new_show=true&is_ios=true'),
    banner('wenzhou', ''),
    banner('content', 'is_ios=true', 7),
  ]
  const shown = () => filterBanners(banners).map(({ title }) => title)

  // Nobody is logged in yet, which hides `newcomers` and `wenzhou` whatever the phone.
  phone.os = 'android'
  expect(shown()).toEqual(['all', 'phones', 'content'])
  phone.os = 'ios'
  store.changeLoginStatus(true)
  store.setUserInfo({ is_participate_promotion: true })
  // `is_new_show` is decided before the system flags, and `wenzhou` stays hidden because its own
  // promotion flag is not set.
  expect(shown()).toEqual(['all', 'iPhones', 'phones', 'newcomers', 'content'])
})
