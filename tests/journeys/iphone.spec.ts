/*
 * Makes one purchase of each kind with `os=ios` in the address and checks that the page and the
 * payment sheet ask for the same sum. A table of cases feeds one shared test, whose optional steps
 * depend on the fields a case sets: an offer to open, an agreement to tick, a notice to put away.
 * Each purchase has to end in a message of success.
 */
import { button, expect, pay, tap, test, top } from './journey'

/** Each member holds coupons for what they buy here, and some links promise a lower price: Apple knows of neither. */
const cards = 'pages/buyCard/detail/index'
/**
 * Encoded because it travels whole inside `q`: bare, its `&hall_id=1` would be read as a parameter
 * of the page that receives it.
 */
const scannedPlan = encodeURIComponent('https://lumora.test/plan?spec_id=103&hall_id=1&installment_id=10303')
const shops = [
  { shop: 'VIP', as: 'plain', at: 'pages/users/vip/index', sum: '228', action: '立即开通', agree: true },
  { shop: 'an online card', as: 'plain', at: `${cards}?id=401&hall_id=4`, sum: '148.00' },
  {
    shop: 'a card with a discount',
    as: 'plain',
    at: `${cards}?id=402&hall_id=4&temporary_discount_id=1`,
    sum: '488.00',
    isTold: true,
  },
  {
    shop: 'a card in instalments',
    as: 'coach',
    at: `pages/buyCard/detail/installment?q=${scannedPlan}`,
    sum: '2880.00',
    isTold: true,
  },
  {
    shop: 'a recharge',
    as: 'plain',
    at: 'pages/video/user/recharge/index',
    sum: '68',
    action: '确认协议并充值',
  },
  {
    shop: 'a course on offer',
    as: 'plain',
    at: 'pages/shortvideo/detail/index?id=102&discount_single_id=1',
    sum: '99',
    open: '¥99 立即购买',
    action: '¥ 99.00 立即支付',
    agree: true,
  },
]

for (const { shop, as, at, sum, open, action = '确认协议并购买', agree, isTold } of shops) {
  test(`on an iPhone ${shop} costs what Apple takes`, async ({ page }) => {
    await page.goto(`/?as=${as}&os=ios#/${at}`)
    if (open) {
      await expect(page.getByText(/按统一价格收费/)).toBeVisible()
      await button(page, open).click()
    }
    if (agree) await tap(page, '阅读并同意')
    if (isTold) {
      const note = page.getByRole('dialog', { name: '优惠提示' })
      await expect(note).toContainText('按统一价格收费')
      // What lies around the text: it can be tapped once it has come to rest.
      await note
        .locator('> div')
        .first()
        .click({ position: { x: 195, y: 100 } })
    }
    await expect(button(page, action)).toBeEnabled()
    await expect(top(page)).toContainText(sum)
    // `toBeHidden` passes for an absent element, too, so this comes after the sum has shown that
    // the page is filled.
    await expect(top(page).getByText(/张可用/)).toBeHidden()
    await button(page, action).click()
    // The table holds a sum as the page words it, while the sheet has two decimals: '228' is
    // looked for as ¥228.00, and '148.00' stays ¥148.00.
    await pay(page, `¥${Number(sum).toFixed(2)}`)
    await expect(page.getByText(/购卡成功|充值成功|支付成功/).first()).toBeVisible()
  })
}
