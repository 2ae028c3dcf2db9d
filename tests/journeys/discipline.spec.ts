import { expect, tap, test, top } from './journey'

test('a typed goal is stored, and the rings measure against it', async ({ page, open }) => {
  await open('pages/discipline/index', 'plain')
  await tap(page, '设定目标')
  const times = top(page).getByRole('region', { name: '每日练习次数目标' })
  await expect(times).toContainText('2')
  await times.getByRole('button', { name: '增加' }).click()
  await expect(times).toContainText('量力而行')

  await tap(page, '30')
  await top(page).getByLabel('练习分钟').fill('七')
  await tap(page, '确定')
  await expect(top(page).getByText('目标需要大于5分钟哦')).toBeVisible()
  await top(page).getByLabel('练习分钟').fill('7')
  await tap(page, '确定')
  await top(page).getByRole('button', { name: '增加' }).first().click()
  await tap(page, '确定目标')
  await expect(top(page).getByText('/12分钟')).toBeVisible()
  await expect(top(page).getByText('/3次')).toBeVisible()
})
