/*
 * Pins the wording of consumeNote and consumeNotice for the same terms. With order type 2 a limit
 * replaces the note and the notice stays empty; with order type 1 the note keeps the amount and
 * the limit moves to the notice.
 */
import { expect, test } from 'vitest'
import { consumeNote, consumeNotice } from './welfare-places'

/**
 * The unit 天 is reworded to 日, giving 本日, while 周 passes through as 本周.
 */
const today = { error: 'frequency_limited', error_info: { duration: '天' } }
const week = { error: 'frequency_limited', error_info: { duration: '周' } }
const spent = { error: 'consume_limited' }

test.each([
  [{ order_type: 2 }, '耗卡单价:24.00，余额不足时现金补足', ''],
  [{ order_type: 2, ...today }, '本日课程次数已约完', ''],
  [{ order_type: 2, ...week }, '本周课程次数已约完', ''],
  [{ order_type: 2, ...spent }, '公益约课耗卡金额已达上限', ''],
  [{ order_type: 1 }, '可耗卡金额:24.00，余额不足时现金补足', ''],
  [
    { order_type: 1, ...today },
    '可耗卡金额:24.00，余额不足时现金补足',
    '您本日的公益席位约课次数已用完，仅支持部分耗卡',
  ],
  [
    { order_type: 1, ...spent },
    '可耗卡金额:24.00，余额不足时现金补足',
    '您的公益席位耗卡金额已达上限，仅支持部分耗卡',
  ],
] as const)('%o reads "%s" and warns "%s"', (terms, note, notice) => {
  expect([consumeNote(terms, '24.00'), consumeNotice(terms)]).toEqual([note, notice])
})
