/*
 * Follows counsellors, mentors, a city partner and a shareholder through their work, from posters
 * and invitations to income, members and reports. Posters are checked as a phone would read them:
 * `saveAndScan` catches the download, `lowerPart` cuts and turns it inside the browser, `readCode`
 * decodes the pixels in Node, and the tests follow or match the link. `otherPhone` supplies the
 * person who receives such a link. Several tests hold back, refuse or lose an answer through
 * `page.route`, which has to be in place before the tap that asks.
 */
import { readFile } from 'node:fs/promises'
import type { Browser, Page } from '@playwright/test'
import { BinaryBitmap, HybridBinarizer, QRCodeReader, RGBLuminanceSource } from '@zxing/library'
import { button, enterCode, expect, fill, logInByCode, sees, tap, test, top } from './journey'

// Posters are drawn and scanned, a second phone starts, and a review takes its time.
test.slow()

/** The lower part of a poster, which holds the code, turned by some quarters. Runs in the browser. */
async function lowerPart({ src, quarters }: { src: string; quarters: number }) {
  const image = await createImageBitmap(await (await fetch(src)).blob())
  // The square taken is as wide as the poster and ends at its lower edge. A picture of 1200 by
  // 2000 gives a side of 1000 and loses its top 800 rows; the other 1200 are scaled down to 1000.
  const side = Math.min(image.width, 1000)
  const context = new OffscreenCanvas(side, side).getContext('2d')!
  // The origin moves to the middle first, so that the turn keeps the square within the canvas.
  context.translate(side / 2, side / 2)
  context.rotate((quarters * Math.PI) / 2)
  context.drawImage(
    image,
    0,
    image.height - image.width,
    image.width,
    image.width,
    -side / 2,
    -side / 2,
    side,
    side,
  )
  // `evaluate` hands back only what can be serialised, so the raw RGBA bytes, four to a pixel,
  // travel as the base64 part of a data URL.
  const reader = new FileReader()
  reader.readAsDataURL(new Blob([context.getImageData(0, 0, side, side).data]))
  // Set after the read has begun, yet in time: the event comes in a later task, once this code has
  // yielded.
  await new Promise((done) => (reader.onload = done))
  return { side, pixels: String(reader.result).split(',')[1]! }
}

function readCode(pixels: Uint8Array, side: number) {
  // Every four bytes become one number per pixel. This takes the whole underlying buffer, so
  // `pixels` must start at its beginning and share it with nothing; the caller's `Uint8Array.from`
  // makes such a copy, where a small `Buffer` may be a slice of a pool.
  const picture = new RGBLuminanceSource(new Int32Array(pixels.buffer), side, side)
  try {
    return new QRCodeReader().decode(new BinaryBitmap(new HybridBinarizer(picture))).getText()
  } catch {
    // It throws for a picture without a code.
  }
}

/** Taps a button that saves a poster, and scans the picture that reaches the album. */
async function saveAndScan(page: Page, name: string) {
  // The wait starts before the click, or a quick download could be missed.
  const [saved] = await Promise.all([page.waitForEvent('download'), button(page, name).click()])
  const src = `data:image/jpeg;base64,${await readFile(await saved.path(), 'base64')}`
  // In some codes the decoder takes data for a corner; from another side it doesn't.
  for (const quarters of [0, 1, 2, 3]) {
    const { side, pixels } = await page.evaluate(lowerPart, { src, quarters })
    const text = readCode(Uint8Array.from(Buffer.from(pixels, 'base64')), side)
    if (text) return text
  }
  throw new Error('The poster has no code that can be read')
}

/** Somebody else's phone, at the same studio. */
async function otherPhone(browser: Browser, page: Page) {
  // Cookies are all that is carried over; the new context's local storage starts empty, and the
  // tests log in there by code.
  const context = await browser.newContext()
  await context.addCookies(await page.context().cookies())
  return context.newPage()
}

test('a newcomer follows a counsellor’s poster, buys a card, and shows in members and sales', async ({
  page,
  open,
  browser,
}) => {
  await open('pages/mine/index', 'counsellor')
  for (const step of ['顾问中心', '更多推广码', '小程序推广码']) await tap(page, step)
  const link = await saveAndScan(page, '保存海报')
  expect(link).toMatch(/\/api\/partnerShare\?partner_id=3&partner_name=许知夏$/)

  const newcomer = await otherPhone(browser, page)
  await newcomer.goto(link)
  await logInByCode(newcomer, '13900000077')
  await newcomer.getByText('去注册').click()
  await sees(newcomer, '注册Lumora账号')
  await fill(newcomer, { 请输入手机号: '13900000077' })
  await enterCode(newcomer)
  await fill(newcomer, { 请输入昵称: '春野' })
  await tap(newcomer, '请阅读并同意')
  await button(newcomer, '注册').click()
  await expect(newcomer).toHaveURL(/pages\/index\/index/)
  await newcomer.goto('/#/pages/buyCard/detail/index?id=401&hall_id=4')
  await button(newcomer, '确认协议并购买').click()
  await newcomer.getByRole('region', { name: '付款' }).getByRole('button', { name: '支付' }).click()
  await sees(newcomer, '支付成功')
  await newcomer.context().close()

  await button(page, '返回').click()
  await sees(page, 'App推广码')
  await button(page, '返回').click()
  await tap(page, '我的会员')
  await fill(page, { 会员手机号: '13900000077' })
  await tap(page, '搜索')
  await expect(top(page).getByText(/^最近消费/)).toHaveCount(1)
  await sees(page, /最近消费：\d{4}/)
  await button(page, '返回').click()
  await tap(page, '我的业绩')
  await expect(top(page).getByRole('article').first()).toContainText(/互动小班课\s*128\.00.*会员：春野/)
})

test('a page of members that failed is asked for at the end, whatever has been typed since', async ({
  page,
  open,
}) => {
  let isDown = true
  // `isDown` is read at every request, so the same handler fails the page now and lets it through
  // later.
  await page.route('**/member/list?page=2*', (route) =>
    isDown ? route.fulfill({ status: 400, json: {} }) : route.fallback(),
  )
  await open('pages/partner/member/index', 'counsellor')
  const members = top(page).getByText(/^绑定时间/)
  const failure = top(page).getByText('加载失败，点击重试')
  await failure.scrollIntoViewIfNeeded()
  const count = await members.count()

  // Typed but not searched: the page asked for next still belongs to the list on show, not to 999.
  await fill(page, { 会员手机号: '999' })
  // Scrolling away and back brings the failed end into view afresh, which is what asks again;
  // nobody taps it.
  await members.first().scrollIntoViewIfNeeded()
  isDown = false
  await failure.scrollIntoViewIfNeeded()
  await expect.poll(() => members.count()).toBeGreaterThan(count)

  await members.last().scrollIntoViewIfNeeded()
  await fill(page, { 会员手机号: '' })
  await tap(page, '搜索')
  await expect(members.first()).toBeInViewport()
})

test('the official account’s code appears though the home’s answer comes after the tap', async ({
  page,
  open,
}) => {
  await open('pages/mine/index', 'mentor')
  await sees(page, '顾问中心')
  // The home's answer is held until the address has changed, so the code's page opens without it.
  // The wait has to exist before the handler that leans on it.
  const tapped = page.waitForURL(/index\/qr/)
  await page.route('**/partner/partner/index*', (route) => tapped.then(() => route.continue()))
  await tap(page, '顾问中心')
  await tap(page, '公众号推广码')
  await expect(top(page).getByRole('img', { name: '二维码' })).toHaveCount(2)
})

test('each product’s poster carries its own code, or isn’t saved', async ({ page, open }) => {
  await open('pages/partner/product/list', 'counsellor')
  await button(page, '生成订单').first().click()
  await sees(page, /有效期至\d/)
  await button(page, '取消').click()

  // With no link saved there is no code to draw, and the poster must fail rather than go out
  // without one.
  await page.route('**/link/save*', (route) => route.fulfill({ status: 422, json: {} }))
  await button(page, '生成订单').nth(1).click()
  await button(page, '保存图片').click()
  await expect(page.getByText('海报保存失败！')).toBeVisible()

  await page.unrouteAll()
  await page.goto(await saveAndScan(page, '保存图片'))
  await expect(page).toHaveURL(/buyCard\/detail\/index\?id=402/)
})

test('a counsellor signs with the flexible-work platform and withdraws', async ({ page, open }) => {
  await open('pages/partner/income/index', 'counsellor')
  await sees(page, '未绑定')
  for (const step of ['提现', '去配置', '申请开通']) await button(page, step).click()
  await top(page).getByLabel('姓名:').fill('许知夏')
  await top(page).getByLabel('手机号:').fill('13800000005')
  await button(page, '我已完成签约').dblclick()
  await sees(page, '审核中，请等待')
  await expect(button(page, '申请开通')).toBeDisabled()

  // Approval comes after a while, so the page is loaded anew until it shows; the short timeout
  // leaves room for more rounds.
  await expect(async () => {
    await page.reload()
    await expect(top(page).getByText('已开通')).toBeVisible({ timeout: 2000 })
  }).toPass()

  await open('pages/partner/income/index')
  await button(page, '提现').click()
  await fill(page, { '0.00': '99999999' })
  await sees(page, '输入金额超过可提现余额')
  await fill(page, { '0.00': '250.5' })
  await button(page, '提交').dblclick()
  await sees(page, '平台将在3个工作日内完成审核')
  // Below it waits the page that showed the balance before.
  await page.goBack()
  await sees(page, '提现中 250.50')
  await tap(page, '提现记录')
  // A list of one pattern allows exactly one row, so a second withdrawal from the double tap would
  // fail here.
  await expect(top(page).getByRole('article')).toHaveText([/提现-到账户\(2468\)\s*250\.50.*待打款/])
  await button(page, '返回').click()
  await button(page, '余额变动明细').click()
  await tap(page, '支出')
  await expect(top(page).getByRole('article')).toHaveText([/提现\s*-250\.50/])
})

test('a member follows a mentor’s invitation and applies; the mentor sees it', async ({
  page,
  open,
  browser,
}) => {
  await open('pages/partner/index/index', 'mentor')
  await sees(page, '导师')
  await tap(page, '我的团队')
  await sees(page, '申请中(2)')
  await tap(page, '发展下级顾问')
  const link = await saveAndScan(page, '保存图片')

  const invited = await otherPhone(browser, page)
  await invited.goto(link)
  // The login opens by itself once, and can be left.
  await expect(invited).toHaveURL(/users\/login\/index/)
  await button(invited, '返回').click()
  await sees(invited, '沈清和')
  await tap(invited, '申请加入')
  // Listening starts before the login, which may bring this answer at once; the second tap on the
  // invitation waits until it is there.
  const asked = invited.waitForResponse(/counselor\/detail/)
  await logInByCode(invited, '13800000001')
  await asked
  await tap(invited, '申请加入')
  await fill(invited, { 真实姓名: '林小满' })
  await button(invited, '女').click()
  await button(invited, '生日').click()
  // Confirmed without a choice, so the date the picker opens with is what the mentor reads later.
  await button(invited, '确定').click()
  await tap(invited, '阅读并同意')
  await tap(invited, '提交申请')
  await tap(invited, '查看详情')
  await sees(invited, '修改资料')
  await invited.context().close()

  await page.goBack()
  await tap(page, '申请中(2)')
  await sees(page, '申请中(3)')
  await tap(page, '林小满')
  await expect(top(page).getByRole('definition')).toContainText(['13800000001', '林小满', '女', '1993-06-18'])
})

test('a mentor whose session has ended logs in again before an invitation goes out', async ({
  page,
  open,
}) => {
  await open('pages/partner/index/index', 'mentor')
  await sees(page, '导师')
  await tap(page, '我的团队')
  await sees(page, '申请中(2)')
  const calls = /counselor\/list|member\/token/
  await page.route(calls, (route) => route.fulfill({ status: 401, json: {} }))
  // The rule may go only after the token call has had its 401; lifted sooner, that call could
  // reach the studio.
  const refused = page.waitForResponse(/member\/token/)
  await tap(page, '申请中(2)')
  await refused
  await page.unroute(calls)

  await tap(page, '发展下级顾问')
  await button(page, '保存图片').click()
  await logInByCode(page, '13800000006')
  await sees(page, '扫码申请加入')
  expect(await saveAndScan(page, '保存图片')).toMatch(/applyShare\?partner_id=2&/)
})

test('a city partner takes a member on, though the answer is lost, and renames them', async ({
  page,
  open,
}) => {
  await open('pages/partner/sales/list', 'partner')
  await button(page, '添加成员').click()
  const popup = page.getByRole('dialog')
  // Numeric keys turn into strings, as `fill` needs, and these are too large to count as array
  // indexes, so they keep the order written.
  for (const [mobile, answer] of Object.entries({
    13700000000: '未搜索到会员，请核对手机号',
    13800000002: '苏念',
  })) {
    await popup.getByPlaceholder('手机号').fill(mobile)
    await popup.getByText('搜索', { exact: true }).click()
    await expect(popup).toContainText(answer)
  }
  await page.route('**/sale/create*', async (route) => {
    // The studio does get the request and carries it out; only its answer is replaced.
    await route.fetch()
    await route.fulfill({ status: 504 })
  })
  await button(page, '确认').click()
  await page.getByRole('alertdialog').getByText('我知道了').click()
  await button(page, '关闭').click()
  await expect(popup).toBeHidden()

  await tap(page, '苏念')
  await popup.getByPlaceholder('姓名').fill('念念')
  await button(page, '确认').click()
  await expect(page.getByText('请选择性别')).toBeVisible()
  await button(page, '女').click()
  await button(page, '确认').click()
  await sees(page, '念念')
})

test('a shareholder reads two studios over two periods, and each adds up', async ({ page, open }) => {
  const seen = new Set<string>()
  async function expectNewReport() {
    const ring = top(page).getByRole('img', { name: /^营业额/ })
    // Retried until the ring's figures are new, since the former report may still stand there
    // after a tap.
    await expect(async () => {
      const figures = (await ring.getAttribute('aria-label'))!
      const lines = await top(page).locator('section', { hasText: '营业明细' }).locator('b').allTextContents()
      expect(seen).not.toContain(figures)
      // Lines of 120 and 80 need `营业额 200，`; the comma keeps 2000 from passing for 200.
      expect(figures).toContain(`营业额 ${lines.reduce((sum, line) => sum + Number(line), 0)}，`)
      seen.add(figures)
    }).toPass()
  }

  await open('pages/mine/index', 'shareholder')
  await tap(page, '营业报表')
  await sees(page, '团课耗卡')
  await expectNewReport()
  await tap(page, '上月')
  await expectNewReport()
  await tap(page, '静安店')
  await page.getByRole('radio', { name: '西湖店' }).click()
  await expectNewReport()
})
