/*
 * Checks that useQuote shows a refusal only while the refused question is still the chosen one.
 * The fake server keeps one reject function per question, so the test decides the order in which
 * refusals arrive.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { ApiError } from '@/client/errors'
import { notices } from '@/shell/notices'
import { inPage } from '../../../tests/in-page'
import { useQuote } from './use-quote'

test('a price that the server refuses says why, unless something else has been chosen since', async () => {
  const way = ref('card')
  const refuse = new Map<string, () => void>()
  const ask = (asked: string) =>
    new Promise<never>((_, reject) => {
      refuse.set(asked, () => reject(new ApiError(422, { message: `${asked} won't do` })))
    })
  const quote = await inPage(() => useQuote(() => way.value, ask))
  way.value = 'balance'
  await vi.waitUntil(() => refuse.has('balance'))
  refuse.get('balance')!()
  await vi.waitUntil(() => quote.failed)
  // The older question is refused last. By now the current text is "balance", so the comparison
  // with "card" fails and the toast keeps its words.
  refuse.get('card')!()
  await Promise.resolve()
  expect(notices.toast?.text).toBe("balance won't do")
})
