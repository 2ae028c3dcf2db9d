/*
 * Checks that a WeChat binding is dropped only after a clear yes from the server.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { inPage } from '../../../../tests/in-page'
import { refusal, useLine } from '../../../../tests/line'
import { useWechatBinding } from './use-wechat-binding'

test.each([
  ['a yes', () => Response.json({ data: { success: true } }), false],
  ['an empty answer', () => Response.json({ data: null }), true],
  ['a refusal', () => refusal(400), true],
])('after %s WeChat is still bound, and the question open: %s', async (_, answer, stays) => {
  useLine().trouble = answer
  const wechat = await inPage(() => useWechatBinding(ref({ sns: { wechat: true } })))
  // The account starts out bound, so this merely opens the question. `unbind` handles a refusal
  // itself, and the await therefore doesn't throw.
  void wechat.change()
  await wechat.unbind()
  expect(wechat).toMatchObject({ isBound: stays, isAsking: stays })
})
