/*
 * Checks who may carry a balance over to the former site, and the address they are sent to.
 */
import { expect, test, vi } from 'vitest'
import { pages } from '@/shell'
import { notices } from '@/shell/notices'
import { ums } from '@/ums'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { member } from '../../../../tests/studio'
import { useAuthorisation } from './use-authorisation'

async function open(account: object | null, accepts = true) {
  const line = useLine()
  await ums.authService.login(member(1))
  // The token holds a plus and an ampersand, which would change the query if they weren't encoded.
  // Paths other than the token's answer with the account.
  line.trouble = ({ path }) => Response.json({ data: path.endsWith('/token') ? 'a+b&c' : account })
  const { isAccepted, authorise } = await inPage(useAuthorisation)
  isAccepted.value = accepts
  return authorise
}

test.each([
  [{ is_sync: 1 }, '您已授权'],
  [{ is_sync: -1 }, '您没有剩余的Calmfield视频网余额，不能授权'],
  [null, '您没有剩余的Calmfield视频网余额，不能授权'],
  [{ is_sync: 0 }, '请勾选授权协议书'],
])('the account %o is told "%s"', async (account, text) => {
  const authorise = await open(account, false)
  // Tried repeatedly because the account loads in the background, and until then the answer is
  // that there is no balance.
  await vi.waitFor(async () => {
    await authorise()
    expect(notices.toast?.text).toBe(text)
  })
})

test.each([
  [undefined, ''],
  [{ remaining_days: 30 }, '&points=0&remaining_days=30'],
])('with the balance %o the former site gets its values encoded', async (account, balance) => {
  const authorise = await open({ is_sync: 0, account })
  await vi.waitFor(async () => {
    await authorise()
    // Without an account the balance is left out altogether; with one, missing points are sent as
    // 0.
    expect(pages().at(-1)?.query.url?.split('?')[1]).toBe(`token=a%2Bb%26c&mobile=13800000001${balance}`)
  })
})
