import { expect, test as base, type Page } from '@playwright/test'
import { demoCode } from '../../server/account/sms-codes'

/** A journey through the built app, with a studio server of its own. */
export const test = base.extend<{ open: (address: string, as?: string) => Promise<void> }>({
  context: async ({ context, baseURL }, use) => {
    await context.addCookies([{ name: 'studio', value: crypto.randomUUID(), url: baseURL }])
    await use(context)
  },
  /** Opens a page by its address, logged in as one of the demo members or as a visitor. */
  open: async ({ page }, use) => {
    await use(async (address, as) => {
      await page.goto(`/${as ? `?as=${as}` : ''}#/${address}`)
      await page.locator('.page').first().waitFor()
    })
  },
})

export { expect } from '@playwright/test'

/** The page on top; those below it stay in the document, and within reach until it has slid in. */
export const top = (page: Page) => page.locator('.page:not([inert])').last()

export const tap = (page: Page, text: string) => top(page).getByText(text, { exact: true }).click()

export const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })

export const sees = (page: Page, text: string | RegExp) =>
  expect(top(page).getByText(text).first()).toBeVisible()

export const seesExactly = (page: Page, text: string) =>
  expect(top(page).getByText(text, { exact: true })).toBeVisible()

/** Fields by what they ask for. */
export async function fill(page: Page, fields: Record<string, string>) {
  for (const [placeholder, text] of Object.entries(fields)) {
    await top(page).getByPlaceholder(placeholder).fill(text)
  }
}

/** Asks for a code by text message and types it in. */
export async function enterCode(page: Page) {
  // Some pages count down from the tap on, and know the code only with the answer.
  const answer = page.waitForResponse(/sms-code|consume-vcode/)
  await tap(page, '获取验证码')
  await (await answer).finished()
  await expect(top(page).getByText(/重新发送\(\d+\)/)).toBeVisible()
  await fill(page, { 请输入验证码: demoCode })
}

/** From the login page on. */
export async function logInByCode(page: Page, mobile: string) {
  await tap(page, '手机号登录')
  await page.getByText('同意并继续').click()
  await fill(page, { 请输入手机号: mobile })
  await enterCode(page)
  await tap(page, '登录')
}

export const paymentSheet = (page: Page) => page.getByRole('region', { name: '付款' })

/** Pays in the sheet of WeChat or Apple, which must name that. */
export async function pay(page: Page, shown: string) {
  await expect(paymentSheet(page)).toContainText(shown)
  await paymentSheet(page).getByRole('button', { name: '支付' }).click()
}
