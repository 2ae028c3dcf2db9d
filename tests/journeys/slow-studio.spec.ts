/*
 * Runs every shop in `shops` through the same trouble: the order or payment is answered with a
 * 504, and the member comes back and tries again. `beSlow` goes first, so that it sees the first
 * request; `visit` then starts the app afresh, `submit` taps through to the payment, and both are
 * repeated for the second try. That one must end in a question and not in another request, which
 * the count from `beSlow` proves at the end.
 */
import type { Page } from '@playwright/test'
import { button, expect, fill, pay, paymentSheet, sees, tap, test, top } from './journey'
import { classWith, inDays } from './past-the-app'

interface Shop {
  as: string
  address: string | (() => string)
  /** What is chosen before the tap that pays. */
  choose?: (page: Page) => Promise<unknown>
  /** The buttons of that tap; some ask once more. */
  buttons: (string | RegExp)[]
  /** What is asked of the studio, where nothing is left to pay in another app. */
  order?: RegExp
}

/** Answers POSTs to a path with a gateway's error, and counts them. What they ask is never done. */
async function beSlow(page: Page, path: RegExp) {
  // Lives in the closure, so the function returned reads the count as it stands when called.
  let count = 0
  await page.route(path, (route) => {
    // Reading calls on the same path go through and aren't counted.
    if (route.request().method() !== 'POST') return route.fallback()
    count++
    return route.fulfill({ status: 504, body: 'Gateway Timeout' })
  })
  return () => count
}

let visits = 0

async function visit(page: Page, { as, address, choose }: Shop) {
  // An address that differs in nothing but its hash wouldn't start the app anew.
  const start = `/?as=${as}&visit=${++visits}`
  await page.goto(`${start}#/${typeof address === 'string' ? address : address()}`)
  await choose?.(page)
}

async function submit(page: Page, { buttons }: Shop) {
  for (const name of buttons) {
    // Looked up for each name in turn, as a later button may come only with the tap before it.
    const action = top(page).getByRole('button', { name })
    await action.waitFor()
    // Nothing is ordered before its price is there.
    await expect(top(page).getByRole('img', { name: '正在计算价格' })).toBeHidden()
    await action.click()
  }
}

const agree = (page: Page) =>
  top(page)
    .getByRole('checkbox', { name: /阅读并同意/ })
    .click()
const amount = (page: Page, text: string) => fill(page, { '0.00': text })
/**
 * A function, so the class is looked up at each visit; `private1` is put together once, as the
 * file loads.
 */
const class1 = () => `pages/course/pay/index?id=${classWith((free) => free > 3)}`
const private1 = `pages/privatecourse/coursepay?course_id=1&coach_id=1&hall_id=1&courseDate=${inDays(5)} 10:00`

/**
 * The names become part of the test titles, so they have to read on after "for".
 */
const shops: Record<string, Shop> = {
  'a class by WeChat': {
    as: 'fresh',
    address: class1,
    choose: (page) => top(page).getByRole('radio', { name: '微信支付' }).click(),
    buttons: ['立即支付'],
  },
  'a class by card': {
    as: 'plain',
    address: class1,
    buttons: ['立即支付'],
    order: /course-plan-order\/create/,
  },
  'a course card': {
    as: 'fresh',
    address: 'pages/buyCard/detail/index?id=102&hall_id=1',
    buttons: ['确认协议并购买'],
  },
  'the next period of a card': {
    as: 'plain',
    address: 'pages/users/course_card/list/index',
    async choose(page) {
      await tap(page, '团课四十八次卡')
      await tap(page, '立即续期')
    },
    buttons: ['确认续期', '不使用'],
  },
  'a package of a web page': {
    as: 'plain',
    address: 'pages/buyCard/payment/index?price=1299&pack_promotion_id=42',
    buttons: ['确认支付'],
  },
  VIP: {
    as: 'fresh',
    address: 'pages/users/vip/index',
    choose: (page) => tap(page, '阅读并同意'),
    buttons: ['立即开通'],
  },
  'a coupon': {
    as: 'fresh',
    address: 'pages/users/coupons/list/index',
    async choose(page) {
      await tap(page, '购买优惠券')
      await button(page, '购买').first().click()
    },
    buttons: ['立即购买'],
  },
  'a recharge': {
    as: 'plain',
    address: 'pages/video/user/recharge/index',
    buttons: ['确认协议并充值'],
  },
  'a course': { as: 'plain', address: 'pages/shortvideo/buy/index?id=102', choose: agree, buttons: [/支付/] },
  'a private class': {
    as: 'vip',
    address: private1,
    choose: (page) => top(page).getByRole('radio', { name: '微信支付' }).click(),
    buttons: ['立即支付'],
  },
  'an activity': {
    as: 'fresh',
    address: 'pages/activity/segment/index?activity_id=13',
    buttons: ['确认报名并支付'],
  },
  'a video for points': {
    as: 'plain',
    address: 'pages/video/detail/index?id=7',
    buttons: ['确定'],
    order: /view\/payment$/,
  },
  "a coach's withdrawal": {
    as: 'coach',
    address: 'pages/coachmanage/index/index?org_id=1',
    async choose(page) {
      await tap(page, '课时费结算')
      await button(page, '提现').click()
      await tap(page, '灵工付款')
      await amount(page, '88.5')
    },
    buttons: [/^提交$/],
    order: /account-withdraw/,
  },
  "a partner's withdrawal": {
    as: 'mentor',
    address: 'pages/partner/income/detail',
    choose: (page) => amount(page, '88.5'),
    buttons: [/^提交$/],
    order: /withdraw-order\/create/,
  },
}

for (const [name, shop] of Object.entries(shops)) {
  test(`a studio that is slow, or hears late of a payment, charges once for ${name}`, async ({ page }) => {
    // Shops without an `order` are paid in another app, so it is the payment call that fails and
    // is counted.
    const orders = await beSlow(page, shop.order ?? /demo\/pay/)
    await visit(page, shop)
    await submit(page, shop)
    if (shop.order) {
      await expect(page.getByText(/提交结果未知/)).toBeVisible()
      // Told once, without the path that failed.
      await expect(page.getByRole('alertdialog')).toBeHidden()
    } else {
      // Only the currency sign is asked for, as the amounts differ from shop to shop.
      await pay(page, '¥')
      await expect(paymentSheet(page)).toBeHidden()
    }

    // The member comes back, reads that nobody knows yet, and looks first.
    await visit(page, shop)
    await submit(page, shop)
    // The second attempt meets this dialog before anything more is sent.
    const question = page.getByRole('alertdialog', { name: '上次提交的结果未知' })
    // The dialog names the place to look between “ and ”; group 1 holds the name without the
    // quotes, and the page opened next has to show it.
    const list = (await question.textContent())!.match(/“(.+)”/)![1]!
    await question.getByRole('button', { name: '去确认' }).click()
    await sees(page, list)
    // One request over both attempts: a second would make it 2.
    expect(orders()).toBe(1)
  })
}
