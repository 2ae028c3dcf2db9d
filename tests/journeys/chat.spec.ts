/*
 * Runs the chat between two phones, `page` and `other`, that are signed in as different members of
 * one studio. What one does is mostly checked on the screen of the other, so messages, read marks,
 * withdrawals and group changes have to travel through the server. The helpers find things by role
 * and label inside the top page, and `rowOf` finds a conversation by its exact name. The later
 * tests look at one phone alone: its scrolling, the space above its keyboard and how much of a
 * long chat it draws.
 */
import type { Locator, Page, WebSocketRoute } from '@playwright/test'
import { findChromium } from '../../scripts/find-chromium.js'
import { button, expect, fill, tap, test as journey, top } from './journey'

const chats = 'pages/TUIKit/TUIPages/TUIConversation/index'

/** `other` is a second phone at the same studio. */
const test = journey.extend<{ other: Page }>({
  other: async ({ browser, context, baseURL, viewport }, use) => {
    const own = await browser.newContext({ baseURL, viewport, hasTouch: true, reducedMotion: 'reduce' })
    // The cookies have to be there before the first page opens, as they are what puts the second
    // phone into the same studio.
    await own.addCookies(await context.cookies())
    await use(await own.newPage())
    await own.close()
  },
})

// The fake devices give Chromium a microphone that makes sound, and the fake prompt grants its use
// without asking. Voice messages can so be recorded on a machine that has none.
test.use({
  contextOptions: { reducedMotion: 'reduce' },
  launchOptions: {
    executablePath: findChromium(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  },
})
test.beforeEach(() => test.slow())

const log = (page: Page) => top(page).getByRole('log')
const field = (page: Page) => top(page).getByLabel('消息内容')
const rowOf = (page: Page, name: string) =>
  top(page).locator('[data-hold]', { has: page.getByText(name, { exact: true }) })

async function openChat(page: Page, as: string, name: string) {
  await page.goto(`/?as=${as}#/${chats}`)
  await rowOf(page, name).click()
  // Attached is enough, since the first row of a chat that stands at its end may be out of view.
  await expect(log(page).locator('[data-row]').first()).toBeAttached()
}

async function write(page: Page, text: string) {
  await field(page).fill(text)
  await field(page).press('Enter')
}

/** Many texts, as fast as the field takes them. */
const writeAll = (page: Page, texts: string[]) =>
  field(page).evaluate(async (input: HTMLInputElement, all) => {
    for (const text of all) {
      input.value = text
      // A value set by script raises no event, so the field is told by hand. The pause after it
      // lets the app take the text in before the form is sent, and `requestSubmit` raises the
      // submit event that `submit` would skip.
      input.dispatchEvent(new Event('input'))
      await Promise.resolve()
      input.form!.requestSubmit()
      await Promise.resolve()
    }
  }, texts)

/**
 * Holds until the menu shows, lets go, and then chooses. `meanwhile` runs with the menu open, so a
 * test can let something happen between the opening and the choice.
 */
async function hold(target: Locator, choice: string, meanwhile = async () => {}) {
  const page = target.page()
  await target.hover()
  await page.mouse.down()
  const entry = page.getByRole('menuitem', { name: choice })
  await entry.waitFor()
  await page.mouse.up()
  await meanwhile()
  await entry.click()
}

async function sendPicture(page: Page) {
  await button(page, '照片和视频').click()
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '图片')
  // A picture made on the spot, 300 wide, which the receiving phone is later asked for as
  // `naturalWidth`.
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 300, height: 100 } })
  await (await chooser).setFiles({ name: 'mat.png', mimeType: 'image/png', buffer })
}

async function sendVoice(page: Page) {
  await button(page, '语音').click()
  await button(page, '按住 说话').hover()
  await page.mouse.down()
  await page.getByText('正在录音，上滑取消').waitFor()
  // Counted from the moment the recording shows, not from the press, so the time it takes to start
  // isn't taken for speech.
  const since = Date.now()
  // A recording has to last a second.
  await expect.poll(() => Date.now() - since, { intervals: [100] }).toBeGreaterThan(1100)
  await page.mouse.up()
  // Brings the text field back for whatever is written next.
  await button(page, '键盘').click()
}

/** Taps a voice message, and says how its playing came out. */
async function listenTo(voice: Locator) {
  const heard = await voice.page().evaluateHandle(() => {
    const { play } = HTMLAudioElement.prototype
    const outcome = new Promise<string>((resolve) => {
      // Replaced before the tap, as the app calls `play` during it. The listeners go on the very
      // element that plays, and the real `play` still does the work.
      HTMLAudioElement.prototype.play = function () {
        this.addEventListener('ended', () => resolve('ended'))
        this.addEventListener('error', () => resolve(`error: ${this.error?.message}`))
        return play.call(this)
      }
    })
    // Wrapped in an object because a bare promise would be awaited right here, before the voice
    // has been tapped.
    return { outcome }
  })
  await voice.click()
  return heard.evaluate(({ outcome }) => outcome)
}

test('two members write, show and speak to each other, and see what was read and withdrawn', async ({
  page,
  other,
}) => {
  await openChat(page, 'plain', '苏念')
  await other.goto(`/?as=vip#/${chats}`)
  await rowOf(other, '林小满').waitFor()

  // Markup in a message has to arrive as plain text, while `[微笑]` becomes a picture.
  await field(page).fill('<b>周六见</b>')
  await button(page, '表情').click()
  await button(page, '[微笑]').click()
  await tap(page, '发送')
  await expect(rowOf(other, '林小满').getByLabel('1条未读')).toBeVisible()
  await expect(log(page).getByText('未读')).toHaveCount(1)

  await rowOf(other, '林小满').click()
  await expect(log(other).getByText('<b>周六见</b>').getByAltText('[微笑]')).toBeInViewport()
  await write(page, '写错了')
  // The mark goes once the other member has the chat open, and the message written since then is
  // read at once.
  await expect(log(page).getByText('未读')).toHaveCount(0)

  // A new message moves the list while the menu is open, and the choice must still fall on the
  // message that was held.
  await hold(log(page).getByText('写错了'), '撤回', async () => {
    await write(other, '几点？')
    await expect(log(page).getByText('几点？')).toBeInViewport()
  })
  await expect(log(other).getByText('林小满撤回了一条消息')).toBeVisible()
  await tap(page, '重新编辑')
  await expect(field(page)).toHaveValue('写错了')

  for (const [from, to] of [
    [page, other],
    [other, page],
  ] as const) {
    // Looked up anew at each use, so it means the picture first and the voice message after it.
    const last = log(to).locator('[data-row]').last()
    await sendPicture(from)
    await expect(last.getByLabel('查看图片').locator('img')).toHaveJSProperty('naturalWidth', 300)
    await sendVoice(from)
    expect(await listenTo(last.getByLabel(/^语音/))).toBe('ended')
  }
})

test('a cut line loses, doubles and reorders nothing; what failed is marked and can be sent again', async ({
  page,
  other,
}) => {
  // Beside the phone there is room for the panel.
  await page.setViewportSize({ width: 1280, height: 800 })
  const network = page.getByLabel('网络')
  const lines: WebSocketRoute[] = []
  let isCut = false
  // Set before the app opens its socket. Only this phone's line is cut; the other keeps its own
  // throughout.
  await page.routeWebSocket(/api\/socket/, (line) => {
    // Attempts to connect again fail as well, until the flag is taken back below.
    if (isCut) return void line.close()
    line.connectToServer()
    lines.push(line)
  })
  await Promise.all([openChat(page, 'plain', '苏念'), openChat(other, 'vip', '林小满')])

  const numbered = (word: string) => Array.from({ length: 50 }, (_, index) => `${word}${index}`)
  const [ours, theirs] = [numbered('去'), numbered('来')]
  // Numbers 0 to 19 go out over a whole line, and 20 to 49 are written by both while this phone is
  // cut off.
  await Promise.all([writeAll(page, ours.slice(0, 20)), writeAll(other, theirs.slice(0, 20))])
  isCut = true
  await Promise.all(lines.map((line) => line.close()))
  await Promise.all([writeAll(page, ours.slice(20)), writeAll(other, theirs.slice(20))])
  isCut = false
  for (const phone of [other, page]) {
    // Given a list, `toHaveText` wants the same number of rows in the same order, so a lost,
    // doubled or swapped message fails here.
    await expect(log(phone).getByText(/^去\d+$/)).toHaveText(ours)
    await expect(log(phone).getByText(/^来\d+$/)).toHaveText(theirs)
  }

  await network.selectOption('无网络')
  await write(page, '没有信号')
  await expect(log(page).getByLabel('发送失败')).toBeVisible()
  await network.selectOption('Wi-Fi')
  await hold(log(page).getByText('没有信号'), '重发')
  // Exactly one: sending again must not leave the failed try behind as a second message.
  await expect(log(other).getByText('没有信号')).toHaveCount(1)
  await expect(log(page).getByLabel('发送失败')).toBeHidden()
})

test('a group is made, renamed and dismissed, and its member sees each step', async ({
  page,
  other,
  open,
}) => {
  await Promise.all([open(chats, 'plain'), other.goto(`/?as=vip#/${chats}`)])
  await rowOf(page, '苏念').waitFor()
  await button(page, '发起聊天').click()
  await page.getByRole('menuitem', { name: '社交群' }).click()
  await fill(page, { 请输入用户ID: '2' })
  await page.keyboard.press('Enter')
  await tap(page, '苏念')
  await tap(page, '确认创建')
  // A new group bears the names of its members until it is renamed.
  await expect(rowOf(other, '苏念、林小满')).toBeVisible()

  await button(page, '更多').click()
  await button(page, '修改群名称').click()
  await top(page).getByRole('textbox').fill('周六公园')
  await page.keyboard.press('Enter')
  await expect(rowOf(other, '周六公园')).toBeVisible()

  await tap(page, '群公告')
  await button(page, '返回').click()
  await tap(page, '解散群聊')
  await expect(top(page)).toHaveAttribute('data-route', chats)
  await expect(rowOf(other, '周六公园')).toBeHidden()
  await rowOf(other, '系统通知').click()
  await expect(top(other).getByText('群聊“周六公园”已被 林小满 解散')).toBeVisible()
})

test('the newest message and the input stay above the keyboard, and older ones come without a jump', async ({
  page,
}) => {
  await openChat(page, 'plain', '苏念')
  await field(page).focus()
  // The lower viewport plays the part of the keyboard. A ratio of 1 asks that nothing of the field
  // or the newest message is cut off.
  await page.setViewportSize({ width: 390, height: 500 })
  await expect(field(page)).toBeInViewport({ ratio: 1 })
  await expect(log(page).getByText('就这片草地吧')).toBeInViewport({ ratio: 1 })
  await page.setViewportSize({ width: 390, height: 844 })
  // In the next frame the list notices, and goes back to its end.
  await page.evaluate(() => new Promise(requestAnimationFrame))

  const rows = log(page).locator('[data-row]')
  // Held by its own number, because `rows.first()` would mean another row as soon as older ones
  // are loaded.
  const oldest = log(page).locator(`[data-row="${await rows.first().getAttribute('data-row')}"]`)
  await oldest.evaluate((row) => row.scrollIntoView({ block: 'end' }))
  const place = async () => Math.round((await oldest.boundingBox())!.y)
  const before = await place()

  // Raw touch events, as a drag with the mouse wouldn't scroll the list as a finger does.
  const finger = await page.context().newCDPSession(page)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 200, y: 200 }] })
  for (const y of [230, 300, 400])
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 200, y }] })
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect(rows).toHaveCount(40)
  // Older rows have been put in above, and the row that was at the top before still lies where it
  // was.
  await expect.poll(place).toBe(before)
})

test('a long chat draws only what is near, and all of it can still be reached', async ({ page }) => {
  await openChat(page, 'plain', '晨练搭子')
  await writeAll(
    page,
    Array.from({ length: 200 }, (_, index) => `第${index}条`),
  )
  await expect(log(page).getByText('第199条')).toBeInViewport()
  // More than 200 messages are in the chat, yet fewer than 100 rows may be in the document.
  await expect.poll(() => log(page).locator('[data-row]').count()).toBeLessThan(100)

  const height = async () => (await log(page).boundingBox())!.height
  const before = await height()
  await log(page).evaluate((list) => list.scrollIntoView())
  await expect(log(page).getByText('以后约晨练就在这个群里说吧')).toBeInViewport()
  // The height is the same with the first rows drawn as with the last, so the rows left out keep
  // their space.
  expect(await height()).toBe(before)
})

test('alone, a member is answered by the studio, and pins and mutes a conversation', async ({ page }) => {
  await openChat(page, 'plain', 'Lumora 小助手')
  await write(page, '谢谢')
  await expect(log(page).getByText('不客气')).toBeVisible()
  await button(page, '返回').click()
  // The answer came while the chat was open, so it counts as read.
  await expect(rowOf(page, 'Lumora 小助手').getByLabel(/未读/)).toBeHidden()

  await hold(rowOf(page, '肩颈舒缓小班'), '置顶会话')
  await expect(top(page).locator('[data-hold]').first()).toContainText('肩颈舒缓小班')
  await hold(rowOf(page, '苏念'), '消息免打扰')
  await expect(rowOf(page, '苏念')).toContainText('[2条]')
})
