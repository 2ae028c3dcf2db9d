/*
 * Checks the two sides of the shared promise in useResultPage: a failed opening clears it so that
 * another try can start, and calls made together wait on the same one.
 */
import { expect, test } from 'vitest'
import { pages } from '@/shell'
import { inPage } from '../../../tests/in-page'
import { useResultPage } from './use-result-page'

test('opens once, and again after it could not be opened', async () => {
  const result = await inPage(useResultPage, 'pages/course/pay/index')
  result.address = '/pages/nowhere'
  await expect(result.open()).rejects.toThrow()
  expect(result.isBarred).toBe(true)

  result.address = '/pages/course/create/index'
  await Promise.all([result.open(), result.open()])
  expect(pages().map(({ route }) => route)).toEqual(['pages/course/create/index'])
})
