/*
 * Covers the ways to find something and the pages that send or save a picture: search, categories,
 * news, feedback and posters. Search and posters run the same steps over a small table of cases,
 * each becoming a test of its own. Two tests break the network on purpose, one by going offline
 * during a search, the other by aborting a single image. `card` picks the first matching link on
 * the top page, so several matches do no harm.
 */
import type { Page } from '@playwright/test'
import { expect, tap, test, top } from './journey'

const card = (page: Page, name: string) => top(page).getByRole('link').filter({ hasText: name }).first()

for (const [type, word, route] of [
  ['stalking', '肩颈', 'pages/stalking/detail/index'],
  ['shortvideo', '脊柱', 'pages/shortvideo/detail/index'],
  ['meditate', '雨', 'pages/meditate/audio'],
] as const) {
  test(`search finds a course of the kind "${type}", opens it, and remembers the word`, async ({
    page,
    open,
    context,
  }) => {
    await open(`pages/index_course/search?type=${type}`, 'vip')
    const field = page.getByRole('search').getByRole('textbox')
    await expect(field).toBeFocused()
    await field.fill(word)
    // Cut off only after the word is typed, so that the search itself fails and leaves an error to
    // retry from.
    await context.setOffline(true)
    await field.press('Enter')
    // Made anew, the page would have lost the word.
    await page.getByText('我知道了').click()
    await context.setOffline(false)
    // The connection has to be back before this, and the retry must use the word still in the
    // field.
    await top(page).getByRole('button', { name: '重试' }).click()
    await card(page, word).click()
    await expect(top(page)).toHaveAttribute('data-route', route)

    await page.goBack()
    await field.click()
    // An array demands exactly these items, so the word is remembered once although it was sent
    // twice.
    await expect(top(page).getByRole('listitem')).toHaveText([word])
  })
}

test('a category follows its chips, and narrows by labels', async ({ page, open }) => {
  // A low window keeps the sections from all fitting at once, which gives the scrolling below
  // something to do.
  await page.setViewportSize({ width: 390, height: 640 })
  await open('pages/index_course/category?type=stalking&c_id=2')
  const chip = (name: string) => top(page).getByRole('button', { name, exact: true })
  await chip('骨盆与髋').click()
  await expect(card(page, '经期温柔修复')).toBeInViewport()
  await expect(chip('骨盆与髋')).toHaveAttribute('aria-pressed', 'true')
  // The reverse of the click above: here the scrolling has to move the pressed state to the chip
  // of the section reached.
  await card(page, '久坐族').scrollIntoViewIfNeeded()
  await expect(chip('肩颈舒展')).toHaveAttribute('aria-pressed', 'true')

  await chip('目标').click()
  await expect(page.getByRole('tab', { name: '目标' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByRole('heading', { name: '目标' })).toBeInViewport()
  await chip('增强力量').click()
  await chip('确定').click()
  // One pattern in an array means that exactly one course is left after filtering.
  await expect(top(page).getByRole('link')).toHaveText([/倒立入门准备/])
})

test('an article of the news is read and shared as a poster', async ({ page, open }) => {
  await open('pages/news/index')
  await top(page).getByRole('tab', { name: '养生' }).click()
  await card(page, '练习前后怎么吃').click()
  await expect(top(page).getByText('一根香蕉')).toBeVisible()
  await top(page).getByRole('button', { name: '分享' }).click()
  await expect(page.getByRole('region', { name: '分享' }).getByRole('img', { name: /怎么吃/ })).toBeVisible()
})

test('feedback with a picture stands first in the list', async ({ page, open }) => {
  await open('pages/users/feedback/index', 'plain')
  await tap(page, '我要反馈')
  await top(page).getByPlaceholder('请输入您的反馈内容').fill('想要更多晨课')
  const chooser = page.waitForEvent('filechooser')
  await top(page).getByLabel('添加图片').click()
  // The path is relative to the working directory, so the tests must be started where `docs` lies.
  await (await chooser).setFiles('docs/stage.webp')
  await expect(top(page).getByLabel('移除')).toBeVisible()
  await tap(page, '确定')

  const sent = top(page).getByRole('article')
  // Exactly three articles in this order, the new one first.
  await expect(sent).toHaveText([/想要更多晨课/, /靠窗的教室/, /回复:/])
  await expect(sent.first().locator('img')).toHaveAttribute('src', /admin\/.*stage/)
})

for (const address of ['pages/users/user_report/index', 'pages/users/user_report/hall?org_id=1']) {
  test(`the poster of ${address} is saved without a picture that doesn’t come`, async ({ page, open }) => {
    await open(address, 'plain')
    await expect(top(page).getByText('静安')).toBeVisible()
    const button = top(page).getByRole('button', { name: '生成海报' })

    // Set after the page has shown its content but before the poster is made, so the missing image
    // meets the poster while it is being drawn.
    await page.route('**/*footer.png', (route) => route.abort())
    const [saved] = await Promise.all([page.waitForEvent('download'), button.click()])
    expect(saved.suggestedFilename()).toMatch(/\.jpg$/)
    await expect(page.getByText('保存图片成功')).toBeVisible()
  })
}
