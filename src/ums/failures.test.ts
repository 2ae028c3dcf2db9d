/*
 * Checks which dialogs and toasts people get when calls of `memberRequest` fail. A test sets
 * `line.trouble` or `phone.network`, makes its calls, and `shown` waits for them before it reads
 * the open dialogs. Time is faked, so what waits for a timer appears when a test moves the clock.
 * Open notices and the phone's network outlast a test and are put back after it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { phone, toast } from '@/shell'
import { notices } from '@/shell/notices'
import { refusal, useLine } from '../../tests/line'
import { memberRequest } from '.'

let line: ReturnType<typeof useLine>

beforeEach(() => {
  vi.useFakeTimers()
  line = useLine()
  return () => {
    phone.network = 'wifi'
    notices.dialogs.forEach(({ answer }) => answer(false))
  }
})

/** What people see of some calls that fail together. */
async function shown(...calls: Promise<unknown>[]) {
  await Promise.allSettled(calls)
  // Dialogs come a little after the failures, so that a burst can be told as one.
  await vi.advanceTimersByTimeAsync(300)
  return notices.dialogs.map(({ title, content }) => [title, content])
}
const ask = (path: string) => memberRequest.get(path)

// A network failure has no status, hence the lone space before its path. A row without a dialog
// expects that none opens.
test.each([
  ['a missing path', refusal(404), ['接口错误', '功能暂不可用，请稍后重试。\n[404] /api/some/path']],
  ['a refusal', refusal(409, '', '已经约过了'), ['请求失败', '已经约过了。\n[409] /api/some/path']],
  ['a server in trouble', refusal(503, '', '系统维护中'), ['请求失败', '系统维护中。\n[503] /api/some/path']],
  [
    'a server without a word',
    refusal(502, '', ''),
    ['请求失败', '服务器错误，请稍后重试。\n[502] /api/some/path'],
  ],
  [
    'no answer in time',
    new DOMException('', 'TimeoutError'),
    ['网络超时', '请求超时，请检查网络状况后重试\n(错误码: NET_TIMEOUT)。\n /api/some/path'],
  ],
  [
    'a line without trust',
    new Error('SSL Handshake failed'),
    ['连接异常', '无法建立安全连接，请稍后重试\n(错误码: NET_SSL)。\n /api/some/path'],
  ],
  ['a form with mistakes', refusal(422), undefined],
  ['a right that is missing', refusal(403), undefined],
])('tells people of %s', async (_, answer, dialog) => {
  line.trouble = () => answer
  expect(await shown(ask('some/path'))).toEqual(dialog ? [dialog] : [])
})

test('tells a burst of failures once, by the worst of them, and the same one not again for a while', async () => {
  line.trouble = ({ path }) => refusal(path === 'b' ? 503 : 500, '', path)
  // The statuses are 500, 503, 500 and 500: b wins although a failed first.
  expect(await shown(...['a', 'b', 'c', 'a'].map(ask))).toEqual([['请求失败', 'b。\n[503] /api/b']])
  notices.dialogs[0]!.answer(true)
  expect(await shown(ask('a'))).toEqual([])
  await vi.advanceTimersByTimeAsync(3000)
  expect(await shown(ask('a'))).toHaveLength(1)
})

test('tells another failure after the one that is open, but not the same again', async () => {
  // a and b fail alike and share a dialog; c has other words and gets its own.
  line.trouble = ({ path }) => refusal(409, '', path === 'c' ? '名额已满' : '已经约过了')
  await shown(...['a', 'b', 'c'].map(ask))
  expect(notices.dialogs.map(({ content }) => content?.split('。')[0])).toEqual(['已经约过了', '名额已满'])
})

test('offers one retry when nothing on a page reaches the server', async () => {
  phone.network = 'none'
  expect(await shown(...['a', 'b', 'c'].map(ask))).toMatchObject([['网络未连接', expect.anything()]])
})

// A GET counts as reading and a POST as sending, unless `onlyReads` says otherwise, as in the last
// two rows.
test.each([
  ['a POST', () => memberRequest.post('comment', { content: '很好' }), '我知道了'],
  ['a GET that saves', () => memberRequest.get('link/save', { onlyReads: false }), '我知道了'],
  ['a POST that only asks', () => memberRequest.read('class/list', { page: 1 }), '重试'],
])('opens a page anew only when nothing was to be sent from it: %s', async (_, call, confirm) => {
  phone.network = 'none'
  await shown(call())
  expect(notices.dialogs).toMatchObject([{ title: '网络未连接', confirm }])
})

// `SMS_LIMIT` is in `worded`, so the page's own toast stays; `DESTROYING` is in
// `answeredElsewhere`, so nothing shows. In the first row the server's words win over the page's.
test.each([
  ['', '预约失败', '名额已满'],
  ['SMS_LIMIT', '请30秒后再试', '请30秒后再试'],
  ['DESTROYING', undefined, undefined],
])('after a 400 with the code "%s" and the toast %s of the page, people read %s', async (code, own, read) => {
  line.trouble = () => refusal(400, code, '名额已满')
  await shown(ask('a').catch(() => own && toast(own)))
  expect(notices.toast?.text).toBe(read)
})
