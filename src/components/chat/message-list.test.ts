/*
 * Calls the chat list's plain functions on hand-made messages that carry only the fields a case
 * reads, so no component or chat service is needed. The block test is the one with state: its
 * cutter remembers earlier calls, so the order of its two lists matters. The other cases stand
 * alone and fix edges such as exact limits, withdrawn messages and unknown sizes.
 */
import { expect, test } from 'vitest'
import type { ChatMessage } from '@/platform/chat/im'
import { caculateTimeago } from '@/utils/time-ago'
import {
  createBlocks,
  menuPosition,
  operationsOn,
  picturesAround,
  shownMessages,
  timeLines,
} from './message-list'
import { boxFor, handleTextMessageShowContext } from './show-context'

const message = (some: object) => some as ChatMessage

test('the time is said again after more than five minutes', () => {
  // At 400 the gap from 0 is over 300, so a line is set and counting restarts there. At 700 the
  // gap is exactly 300, which isn't enough.
  const messages = [0, 200, 400, 700].map((time) => message({ ID: String(time), time }))
  expect([...timeLines(messages).keys()]).toEqual(['400'])
})

test('what only concerns the app is left out, and so has no time above it', () => {
  const tip = (newGroupProfile: object) =>
    message({ type: 'TIMGroupTipElem', nick: '苏念', payload: { operationType: 6, newGroupProfile } })
  // Only the first tip has words to show; a change of custom fields alone gives an empty text.
  const [renamed, started] = [tip({ name: '周六公园' }), tip({ groupCustomField: [] })]
  expect(shownMessages([started, message({ type: 'TIMCustomElem' }), renamed])).toEqual([renamed])
})

test('older and newer messages leave the blocks that stand as they are', () => {
  const inBlocks = createBlocks()
  const from = (first: number, length: number) =>
    Array.from({ length }, (_, n) => message({ ID: String(first + n) }))
  const sizes = (list: ChatMessage[]) =>
    inBlocks(list).map(({ key, messages }) => `${key}:${messages.length}`)
  expect(sizes(from(100, 25))).toEqual(['100:20', '120:5'])
  // Ids 93 to 99 are new and fill a block of 7, since 100 keeps its old key. The block of 120 had
  // room and grows from 5 to 20, so 140 starts the next.
  expect(sizes(from(93, 50))).toEqual(['93:7', '100:20', '120:20', '140:3'])
})

const day = 86_400
test.each([
  [-5, ''],
  [59, '刚刚'],
  [60, ' 1分钟前'],
  [day - 1, ' 23小时前'],
  [7 * day - 1, ' 6天前'],
  [34 * day, ' 4周前'],
  [35 * day, '2026-03-05'],
])('%i seconds ago is "%s"', (seconds, text) => {
  // Months count from 0, so this is 9 April, and 35 days earlier is 5 March. Noon keeps a clock
  // change from shifting the date.
  const now = new Date(2026, 3, 9, 12).getTime()
  expect(caculateTimeago(now - seconds * 1000, now)).toBe(text)
})

test('the preview leaves out withdrawn pictures and addresses that are not of the web', () => {
  const list = ['https://a/1', 'javascript:alert(1)', 'https://a/2', 'https://a/3'].map((url, index) =>
    message({
      ID: url,
      type: 'TIMImageElem',
      isRevoked: index === 0,
      payload: { imageInfoArray: [{ url }] },
    }),
  )
  expect(picturesAround(list[3]!, list)).toEqual({ urls: ['https://a/2', 'https://a/3'], start: 1 })
  // A picture that was itself left out has no place, hence -1.
  expect(picturesAround(list[1]!, list).start).toBe(-1)
})

test('a picture keeps its shape, and has one when its sender told none', () => {
  expect([boxFor(150, 3000, 1000), boxFor(150, 0, 0)]).toEqual([
    { width: '150px', height: '50px' },
    { width: '150px', height: '150px' },
  ])
})

test('only the names of emoji become pictures', () => {
  // A name can't contain a bracket, so the first one stays text. The last piece is cut out like a
  // name but has no picture.
  expect(handleTextMessageShowContext('[[微笑]好[2条]').map(({ name, text }) => `${name} ${text}`)).toEqual([
    'text [',
    'img [微笑]',
    'text 好',
    'text [2条]',
  ])
})

test.each([
  ['out', 'success', ['revoke', 'delete']],
  ['in', 'success', ['delete']],
  ['out', 'fail', ['resend']],
  ['out', 'unSend', []],
])('the menu of a message that is %s and %s', (flow, status, operations) => {
  expect(operationsOn(message({ flow, status }))).toEqual(operations)
})

test('near the top the menu opens below its message', () => {
  const at = (top: number) =>
    menuPosition({ top, height: 40 }, message({ flow: 'out' }), { headroom: 124, inset: 56 })
  // 100 is under the headroom of 124, so the top is 100 + 40 + 10; at 200 it is 200 - 70.
  expect([at(100).top, at(200)]).toEqual(['150px', { top: '130px', right: '56px' }])
})
