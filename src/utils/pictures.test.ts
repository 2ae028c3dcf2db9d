/*
 * Checks how the address of a picture is completed and how the wish for a size is added to it.
 */
import { expect, test } from 'vitest'
import { appConfig } from '@/config/app'
import { sized, toOssUrl } from './pictures'

const fill = 'x-oss-process=image/resize,m_fill,w_200,h_100'

test('stored paths get the store in front, full addresses stay', () => {
  expect(toOssUrl('a.png')).toBe(`${appConfig.ossPath}a.png`)
  expect(toOssUrl('https://pictures.example/a.png')).toBe('https://pictures.example/a.png')
  expect(toOssUrl(null)).toBe('')
})

// An old treatment is taken off before the new one goes on. What is left decides the sign: "?" for
// a bare address, "&" after "?v=2".
test.each([
  ['https://p.example/a.png', `https://p.example/a.png?${fill}`],
  ['https://p.example/a.png?x-oss-process=image/resize,w_9', `https://p.example/a.png?${fill}`],
  ['https://p.example/a.png?v=2', `https://p.example/a.png?v=2&${fill}`],
  ['https://p.example/a.HEIC', `https://p.example/a.HEIC?${fill},image/format,png`],
  ['blob:http://app.example/1', 'blob:http://app.example/1'],
  ['', ''],
])('%s in size', (path, url) => {
  expect(sized(path, 200, 100)).toBe(url)
})
