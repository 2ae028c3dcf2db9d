/*
 * Checks which phone numbers the pattern takes, five digits being the fewest, and when a nickname
 * counts as made up: it needs both the word 用户 and the last four digits of the contact.
 */
import { expect, test } from 'vitest'
import { hasDefaultNickname, phonePattern } from './member'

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
