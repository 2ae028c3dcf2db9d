/*
 * Checks how links and sign-in codes are read, including links encoded as a whole, a stray second
 * question mark and a percent sign that can't be decoded.
 */
import { expect, test } from 'vitest'
import { parseScannedLink, parseSignCode } from './codes'

test.each([
  ['https://s.example/course?id=7&hall_id=12', { id: '7', hall_id: '12' }],
  ['https%3A%2F%2Fs.example%2Fcourse%3Fid%3D7', { id: '7' }],
  ['https://s.example/course?id=7?utm=x', { id: '7' }],
  ['https://s.example/?name=%E7%91%9C%E4%BC%BD&rate=100%&flag', { name: '瑜伽', rate: '100%', flag: '' }],
  ['https://s.example/', {}],
  [undefined, {}],
])('%s', (link, query) => {
  expect(parseScannedLink(link)).toEqual(query)
})

// An `id` in the query wins over what follows the first "=": with "hall=4&id=123" that would be 4.
test.each([
  ['https://s.example/sign?id=123', '123', false],
  ['https://s.example/sign?hall=4&id=123', '123', false],
  ['https://s.example/sign?code=123&hall=4', '123', false],
  ['a=123=member_sign_code', '123', true],
  ['a=55=other', '55', false],
  ['no code', '', false],
])('sign-in code %s', (text, id, member) => {
  expect(parseSignCode(text)).toEqual({ id, member })
})
