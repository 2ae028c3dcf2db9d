/*
 * Leads members through activities in the running app: a paid sign-up and its refund, an artwork
 * that is voted on, a timed quiz, and signing in at a class. The tests tap what is labelled on the
 * screen and check the outcome by text, route or address. Where a second visit or another member
 * is needed, `open` starts the app again, and what was done before has to be there still. Results
 * that take the organisers a while are awaited by `comeBackUntil`, which reloads the page.
 */
import type { Page } from '@playwright/test'
import { button, expect, fill, sees, tap, test as journey, top } from './journey'

/** Each `open` starts the app anew, in the same studio. */
const test = journey.extend({
  open: ({ page, open }, use) =>
    use(async (...where) => {
      // Going to an address that differs only after the `#` doesn't load the document again. The
      // blank page in between makes it a real start.
      await page.goto('about:blank')
      await open(...where)
    }),
})

const goBack = (page: Page) => button(page, '返回').click()
const confirm = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
const arriveAt = (page: Page, route: string) =>
  expect(top(page)).toHaveAttribute('data-route', `pages/${route}`)

async function choose(page: Page, placeholder: string, option: string) {
  await tap(page, placeholder)
  await page.getByRole('dialog').getByRole('button', { name: option, exact: true }).click()
  // The next `choose` looks for a dialog too, and must not find this one while it is still
  // closing.
  await expect(page.getByRole('dialog')).toHaveCount(0)
}

async function signUpFree(page: Page) {
  await tap(page, '立即报名')
  await tap(page, '确认报名')
}

/** The organisers take some seconds, and the page asks again only when the member comes back to it. */
async function comeBackUntil(page: Page, text: string) {
  // Doubled before each use, so the tries wait 1, 2, 4 seconds and so on: the first reload comes
  // early, and a slow page gets longer to show the text before it is loaded again. `toPass` sets
  // no limit of its own, so the time of the whole test is what ends it.
  let timeout = 500
  await expect(async () => {
    await page.reload()
    await expect(top(page).getByText(text)).toBeVisible({ timeout: (timeout *= 2) })
  }).toPass()
}

/**
 * The width of 300 is looked for again as `naturalWidth` when another member reads the article,
 * which shows that the picture was really loaded and not just named there.
 */
const picture = {
  name: '垫子.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    '<svg xmlns="http://www.w3.org/2000/svg" width="300" height="120"><circle cx="60" cy="60" r="50" fill="teal"/></svg>',
  ),
}

test('a paid sign-up through a branching form, and its refund', async ({ page, open }) => {
  test.slow()
  await open('pages/activity/detail/index?id=1', 'vip')
  await tap(page, '立即报名')
  // Sent empty on purpose, to see the form refuse it before anything is filled in.
  await tap(page, '提交报名')
  await sees(page, '手机号不能为空')

  await fill(page, { 请输入真实姓名: '苏念', 请输入手机号: '13800000002' })
  await choose(page, '请选择出行方式', '统一接送')
  await choose(page, '请选择出发城市', '上海')
  await choose(page, '请选择上车点', '徐家汇')

  // A look at the activity in between costs nothing of what was typed.
  await top(page).getByRole('link').click()
  await arriveAt(page, 'activity/detail/index')
  await goBack(page)
  await tap(page, '提交报名')
  await sees(page, '上车点：徐家汇')

  // Loaded anew, the page still knows whose fee is open.
  await page.reload()
  await tap(page, '确认报名并支付')
  await expect(page.getByRole('dialog')).toContainText('¥1280.00')
  await page.getByRole('button', { name: '支付', exact: true }).click()
  await expect(button(page, '签到')).toBeVisible()

  await open('pages/users/order/activity_order/index', 'vip')
  await sees(page, '已完成')
  await tap(page, '查看详情')
  await tap(page, '申请退款')
  await fill(page, { 请输入退款理由: '临时出差' })
  await tap(page, '确认退款')
  await expect(page.getByText('申请退款成功')).toBeVisible()
  await expect(button(page, '申请退款')).toHaveCount(0)

  await open('pages/users/order/activity_order/index?tabIndex=3', 'vip')
  await comeBackUntil(page, '莫干山静修营')
})

test('from an article with a picture to another member’s vote and the certificate', async ({
  page,
  open,
}) => {
  test.slow()
  await open('pages/activity/detail/index?id=6', 'vip')
  await signUpFree(page)
  await tap(page, '立即上传')
  await arriveAt(page, 'activity/upload-artwork/index')
  await fill(page, { 请输入作品名称: '第一百次下犬式' })
  await top(page).getByRole('textbox', { name: '输入作品内容' }).click()
  await top(page).getByLabel('加粗').click()
  await page.keyboard.type('脚跟 终于落地')
  // The wait starts before the tap. Started after it, it could miss the event and hang.
  const chooser = page.waitForEvent('filechooser')
  await top(page).getByLabel('插入图片').click()
  await (await chooser).setFiles(picture)
  await expect(top(page).getByAltText('图像')).toBeVisible()
  await tap(page, '立即上传')

  await tap(page, '下一步')
  await confirm(page)
  await sees(page, '我的作品')
  await goBack(page)
  await top(page).getByRole('button', { name: /^去/ }).click()
  await arriveAt(page, 'activity/segment/index')
  // What follows `#/` is the form in which `open` takes an address. It is kept here because the
  // member comes back to this page after the vote.
  const flow = page.url().split('#/')[1]!
  await comeBackUntil(page, '评审得分')
  await tap(page, '去拉票')
  await arriveAt(page, 'activity/work-detail/index')
  await button(page, '分享').click()
  await page.getByText('发送', { exact: true }).click()

  // Read while the page still shows the work, so the other member opens the very same one.
  await open(page.url().split('#/')[1]!, 'plain')
  // A space typed into an editor may be kept as a non-breaking one; `\s` matches both.
  await expect(top(page).locator('.rich-text b').first()).toHaveText(/脚跟\s终于落地/)
  await expect(top(page).getByAltText('图像')).toHaveJSProperty('naturalWidth', 300)
  await tap(page, '投票')
  await expect(page.getByText('投票成功！还可以投2票')).toBeVisible()
  await sees(page, '1票数')

  await open(flow, 'vip')
  await comeBackUntil(page, '恭喜你，获得一等奖！')
  await open('pages/users/prizes/index', 'vip')
  await tap(page, '一等奖')
  const download = page.waitForEvent('download')
  await tap(page, '下载证书')
  await download
})

test('a quiz with one time-out, its record and an appeal', async ({ page, open }) => {
  // The clock has to be in place before the app loads, so that its countdown runs on it and can be
  // moved forward.
  await page.clock.install()
  await open('pages/activity/detail/index?id=7', 'vip')
  await signUpFree(page)
  await tap(page, '开始答题')

  await sees(page, '倒计时')
  // Longer than the first question lasts, so it passes unanswered and the loop below begins at the
  // second.
  await page.clock.fastForward(21_000)
  for (const options of [
    ['B.一至两小时'],
    ['D.树式', 'A.战士二式', 'B.三角式'],
    ['A.五节'],
    ['A.退出体式'],
  ]) {
    // Waits for the question itself, as the options are tapped without a further look at which
    // question is shown.
    await sees(page, options[0]!)
    // A tap that comes sooner is taken for one at the question before.
    await page.clock.fastForward(1000)
    for (const option of options) await tap(page, option)
    await top(page)
      .getByRole('button', { name: /^(下一题|提交)$/ })
      .click()
  }
  // Five questions: the first timed out and the fourth, `A.五节`, is wrong. That leaves 3 right of
  // 5, or 60 points, and the two are found again by number in the record.
  await sees(page, '答对题数:3/5')

  await tap(page, '查看答题记录')
  await sees(page, '当前成绩：60分')
  await tap(page, '查看详情')
  await expect(top(page).getByLabel('第1题，未答')).toBeVisible()
  await top(page).getByLabel('第4题，答错').click()
  await tap(page, '题库纠错')
  await choose(page, '下拉选择纠错答案', 'A')
  await fill(page, { 请输入申诉理由: '我数过' })
  await tap(page, '提交申诉')
  await expect(page.getByText('提交成功')).toBeVisible()
  await arriveAt(page, 'activity/answer-details/index')
})

test('signing in: by a scanned code, by the member’s own, and into a live class', async ({ page, open }) => {
  test.slow()
  await open('pages/users/user_activity/index', 'plain')
  await tap(page, '颂钵音疗工作坊')
  await tap(page, '扫码签到')
  // The scan ends in a choice of activities, and this picks the one the member came for.
  await page.getByRole('button', { name: '颂钵音疗工作坊' }).click()
  await confirm(page)
  await sees(page, '已签到')

  await open('pages/activity/segment/index?activity_id=3', 'plain')
  await fill(page, { 请输入真实姓名: '林小满', 请输入手机号: '13800000001' })
  await tap(page, '确认报名')
  await sees(page, '请出示活动二维码')
  await expect(top(page).getByText('已签到')).toBeVisible()

  await open('pages/activity/detail/index?id=2', 'plain')
  await tap(page, '去上课')
  await tap(page, '签到上课')
  await arriveAt(page, 'room/open-class')
  // The class is open only if its room has come along in the address.
  await expect(page).toHaveURL(/room_id=700200/)
})
