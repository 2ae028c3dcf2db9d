import { test as base, type Page } from '@playwright/test'

/** A journey through the built app, with a studio server of its own. */
export const test = base.extend<{ open: (address: string, as?: string) => Promise<void> }>({
  context: async ({ context, baseURL }, use, info) => {
    await context.addCookies([{ name: 'studio', value: info.testId, url: baseURL }])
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

/** The page on top; those below it stay in the document. */
export const top = (page: Page) => page.locator('.page:not([inert])')
