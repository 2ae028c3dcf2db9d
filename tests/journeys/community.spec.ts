/*
 * Follows posts through the feeds of one tab: publishing, reactions, editing, deleting, reporting,
 * shielding and keeping the scroll position. The tests act through the page as one member, and
 * where a second member is needed, `elsewhere` sends that member's requests. Most steps go through
 * `posts`, which looks only into the panel that shows, and `goBack`, which confirms the route
 * before the next step. The first test is one long chain: its counts of comments, likes and
 * pictures build on the steps before.
 */
import type { Page } from '@playwright/test'
import { button, expect, fill, sees, tap, test, top } from './journey'
import { elsewhere } from './past-the-app'

const tab = 'pages/yoga_thing/index'

/** The posts of the list that shows; the other feeds stay in the document. */
const posts = (page: Page) => top(page).locator('[role=tabpanel]:not([inert]) article')
const postWith = (page: Page, text: string) => posts(page).filter({ hasText: text })
const press = (page: Page, name: string) => button(page, name).first().click()
const answer = (page: Page, name: string) =>
  page.locator('.notices').getByRole('button', { name, exact: true }).click()

/**
 * Waiting for the route keeps the next step from acting on the page that is just being left.
 */
async function goBack(page: Page, route: string) {
  await press(page, '返回')
  await expect(top(page)).toHaveAttribute('data-route', route)
}

/**
 * Makes an upload in memory, so no image file is needed. The colour tells two pictures apart, and
 * the fixed 1080 by 720 size makes the displayed height predictable.
 */
const picture = (colour: string) => ({
  name: `${colour}.svg`,
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="720" style="background:${colour}"/>`,
  ),
})

test('a post is published, answered by another member, edited and deleted', async ({ page, open }) => {
  test.slow()
  await open(tab, 'mentor')
  await press(page, '发布')
  // The chooser event can fire during the tap, so the wait for it has to start together with the
  // tap.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), answer(page, '从相册中选择')])
  await chooser.setFiles([picture('teal'), picture('gold')])
  await expect(button(page, '移除')).toHaveCount(2)
  await fill(page, { 分享你的瑜伽生活: ' <b>早安</b> ' })
  // Going back with a draft raises a dialog. Cancelling it must keep the text and both pictures,
  // because the next step publishes them.
  await page.goBack()
  await page.getByRole('alertdialog').getByText('取消').click()
  // The double click tries to publish twice; the count of one further down shows that a single
  // post came of it.
  await button(page, '确定').dblclick()
  await expect(top(page)).toHaveAttribute('data-route', tab)

  await tap(page, 'Sela生活')
  // Finding the tags as text shows that they were not turned into markup.
  await expect(postWith(page, '<b>早安</b>')).toHaveCount(1)
  await postWith(page, '早安').getByText('早安').click()
  await sees(page, '共 0 条评论')
  // A picture of 1080 by 720 that is 390px wide is 390 × 720 / 1080 = 260px high.
  await expect(top(page).locator('.van-swipe')).toHaveCSS('height', '260px')
  const id = /id=(\d+)/.exec(page.url())![1]
  const vip = await elsewhere(page, 'vip')
  await vip.post('moment/message/member/praise', { id })
  await vip.post('moment/member/comment/create', { message_id: id, content: '早安呀' })
  await goBack(page, tab)

  await expect(top(page).getByRole('img', { name: '未读' })).toBeVisible()
  await press(page, '我的主页')
  await press(page, '互动消息')
  await sees(page, '赞了您的作品')
  await top(page).getByText('评论了您的作品').click()
  await sees(page, '早安呀')

  await tap(page, '说点什么吧')
  await expect(top(page).getByPlaceholder('说点什么吧')).toBeFocused()
  await fill(page, { 说点什么吧: '谢谢！' })
  // One comment is already there, so a double click that sent twice would give 3 instead of 2.
  await button(page, '发送').dblclick()
  await sees(page, '共 2 条评论')
  await expect(top(page).getByPlaceholder('说点什么吧')).toHaveValue('')
  // A tap beside the composer puts it away.
  await page.mouse.click(200, 200)

  await press(page, '更多')
  await answer(page, '编辑')
  // Takes away one of the two pictures; the edited post is later expected to show exactly one.
  await press(page, '移除')
  await fill(page, { 分享你的瑜伽生活: '晚安' })
  await tap(page, '确定')
  await sees(page, '共 2 条评论')
  await goBack(page, 'pages/yoga_thing/message/index')
  // Two notices came in, the like and the comment. Only the comment was opened, so one unread mark
  // remains.
  await expect(top(page).getByRole('img', { name: '未读' })).toHaveCount(1)
  await goBack(page, 'pages/yoga_thing/user/index')
  await goBack(page, tab)

  const edited = posts(page).first()
  // The `s` flag lets the dots run across line breaks between the text and the two counts.
  await expect(edited).toContainText(/晚安.*点赞1.*评论2/s)
  await expect(edited.getByRole('img', { name: /图片/ })).toHaveCount(1)
  await edited.getByRole('button', { name: '更多' }).click()
  await answer(page, '删除')
  await expect(top(page).getByText('自律', { exact: true })).toHaveCount(0)
  await press(page, '确定')
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(posts(page).first()).toContainText('六点半的湖边')
})

test('a post is reported, and its author shielded', async ({ page, open }) => {
  await open(tab, 'plain')
  await postWith(page, '六点半的湖边').getByRole('button', { name: '更多' }).click()
  await answer(page, '举报')
  await tap(page, '存在虛假、夸大等内容')
  const [report] = await Promise.all([page.waitForRequest('**/member/report'), tap(page, '提交')])
  expect(report.postDataJSON()).toEqual({ id: 1, reason: '存在虛假、夸大等内容' })
  await expect(top(page)).toHaveAttribute('data-route', tab)

  await postWith(page, '六点半的湖边').getByText('阿禾').click()
  await press(page, '已关注')
  await answer(page, '不再关注')
  await expect(button(page, '关注')).toBeVisible()
  await press(page, '更多操作')
  await answer(page, '屏蔽此人')
  // Besides showing the new first post, this proves the list is filled; the count of zero after it
  // would also hold for an empty one.
  await expect(posts(page).first()).toContainText('莫干山')
  await expect(postWith(page, '阿禾')).toHaveCount(0)
})

test('each feed keeps its place, also under a post and behind another tab', async ({ page, open }) => {
  await open(tab)
  const later = postWith(page, '写代码的肩颈')
  // Scrolling to the tenth post first gives the list a chance to grow before the later post is
  // looked for.
  await posts(page).nth(9).scrollIntoViewIfNeeded()
  await later.scrollIntoViewIfNeeded()
  const place = await later.boundingBox()

  await tap(page, '关注')
  await expect(top(page).getByText('您还没有登录，请先登录')).toBeInViewport()
  await tap(page, '推荐')
  await expect(posts(page).first()).toBeInViewport()
  await tap(page, '广场')
  // Polled because the position may settle only after the panel shows. While another tab is open,
  // `later` searches that tab's panel instead.
  await expect.poll(() => later.boundingBox()).toEqual(place)

  await later.getByText('写代码的肩颈').click()
  await goBack(page, tab)
  await tap(page, '自律')
  await expect(top(page)).toHaveAttribute('data-route', 'pages/discipline/index')
  await tap(page, '生活')
  await expect.poll(() => later.boundingBox()).toEqual(place)
})
