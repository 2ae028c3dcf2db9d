/** What a member does, for several parts of the bench. */

export const plainPage = 'pages/users/user_setting/index'

/** Opens an address; returns the page that it names. */
export async function visit(page, address) {
  await page.evaluate((hash) => void (location.hash = hash), `#/${address}`)
  const opened = page.locator(`.page[data-route="${address.split('?')[0]}"]`)
  await opened.waitFor()
  return opened
}

/** Opens a page above the others; returns the ms to its first picture and to the end of its slide. */
export const goTo = (page, route) =>
  page.evaluate(async (address) => {
    const started = performance.now()
    const before = document.querySelectorAll('.page').length
    location.hash = `#/${address}`
    const frame = () => new Promise(requestAnimationFrame)
    while (document.querySelectorAll('.page').length === before) await frame()
    await new Promise((done) => setTimeout(done))
    const first = performance.now() - started
    // Other moves may never end, such as a ring that turns, or stand still below the page.
    const slides = document.getAnimations().filter(({ effect }) => effect.target.matches('.page'))
    await Promise.allSettled(slides.map((slide) => slide.finished))
    return { first, end: performance.now() - started }
  }, route)

export const untilPages = (page, count) =>
  page.waitForFunction((left) => document.querySelectorAll('.page').length === left, count)

export async function goBack(page, pagesLeft = 1) {
  await page.goBack()
  await untilPages(page, pagesLeft)
}

/** Opens a group's chat above the list of conversations; returns its messages. */
export async function openChat(page) {
  const conversations = await visit(page, 'pages/TUIKit/TUIPages/TUIConversation/index')
  await conversations.getByText('晨练搭子', { exact: true }).click()
  const messages = page.getByRole('log')
  await messages.locator('[data-row]').last().waitFor()
  return messages
}
