/*
 * Saves the poster of a class and compares it with the preview, then sends it on to friends.
 */
import { readFile } from 'node:fs/promises'
import { expect, test, top } from './journey'

test('the poster of a class is saved as it was previewed, and goes to friends', async ({ page, open }) => {
  await open('pages/course/index?mode=2', 'plain')
  await top(page).getByRole('link').filter({ hasText: '上至' }).first().click()
  await top(page).getByRole('button', { name: '分享' }).click()
  const preview = page.getByRole('region', { name: '分享' }).getByRole('img')
  // Decoding is awaited so that the picture is there to fetch. Its size in bytes stands in for the
  // content: the saved file must have the same.
  const shown = await preview.evaluate(async (img: HTMLImageElement) => {
    await img.decode()
    return (await (await fetch(img.src)).blob()).size
  })

  const [saved] = await Promise.all([page.waitForEvent('download'), page.getByText('保存图片').click()])
  expect(saved.suggestedFilename()).toMatch(/\.jpg$/)
  expect((await readFile(await saved.path())).length).toBe(shown)
  await expect(page.getByText('保存图片成功')).toBeVisible()

  await page.getByText('朋友圈').click()
  await page.getByText('发送', { exact: true }).click()
  await expect(page.getByRole('dialog', { name: '分享预览' })).toBeHidden()
})
