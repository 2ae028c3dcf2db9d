import { expect, test } from 'vitest'
import { knownId, sameId } from './ids'
import { hasDefaultNickname, phonePattern } from './member'
import { distanceText, parseJson, videoPlayCount } from './text'

test('ids compare as text, and missing ones match nothing', () => {
  expect(sameId(12, '12')).toBe(true)
  expect(sameId('', undefined)).toBe(false)
  expect(sameId('null', null)).toBe(false)
  expect(knownId('undefined')).toBeUndefined()
})

test.each([
  ['13800138000', true],
  ['+86 138-0013-8000', true],
  ['12345', true],
  ['(010)12345678', true],
  ['1234', false],
  ['1380013800a', false],
  ['', false],
])('phone number "%s"', (number, valid) => {
  expect(phonePattern.test(number)).toBe(valid)
})

test('a nickname made from the phone number', () => {
  expect(hasDefaultNickname({ nickname: '用户8000', contact: '13800138000' })).toBe(true)
  expect(hasDefaultNickname({ nickname: '用户8001', contact: '13800138000' })).toBe(false)
  expect(hasDefaultNickname({ nickname: '小满8000', contact: '13800138000' })).toBe(false)
  expect(hasDefaultNickname({})).toBe(false)
})

test('distances', () => {
  expect([0.05, 0.53, '0.999', 12.3, ''].map(distanceText)).toEqual(['50m', '530m', '1.00km', '12.30km', ''])
})

test('play counts', () => {
  expect([undefined, 9999, 10_000, 11_250].map(videoPlayCount)).toEqual(['0 ', '9999 ', '1.00 万', '1.13 万'])
})

test('JSON in a text field', () => {
  expect(parseJson('[3,8]', [])).toEqual([3, 8])
  expect(parseJson('', [])).toEqual([])
  expect(parseJson('{broken', null)).toBeNull()
})
