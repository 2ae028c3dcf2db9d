import { expect, test, top } from './journey'

test('a web page of the studio greets the member, sells a card and hears that it wasn’t paid', async ({
  page,
  open,
  baseURL,
}) => {
  const address = new URL('api/h5/new-welfare-h5/index', baseURL).href
  await open(`pages/webview/index?url=${encodeURIComponent(address)}`, 'plain')
  const web = page.frameLocator('iframe')
  await expect(web.getByText('您好，林小满')).toBeVisible()
  await expect(top(page).getByRole('heading')).toHaveText('公益专区')

  await web.getByText('购买', { exact: true }).click()
  await page.getByText('取消', { exact: true }).click()
  await expect(web.getByText('付款没有完成，可以再试一次。')).toBeVisible()
})
