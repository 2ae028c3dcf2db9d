/*
 * Checks who is shown which card, and when the pack's status is asked for at all. The rule for a
 * single pack is tested on plain objects; the rest logs in demo members or fakes the server's
 * answer, then goes through receiveNewbieGift, which starts the requests behind the card.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { phone } from '@/shell'
import { ums } from '@/ums'
import type { DemoName } from '../../../../server/account/data/members'
import { inPage } from '../../../../tests/in-page'
import { useLine } from '../../../../tests/line'
import { useStudio } from '../../../../tests/studio'
import { isToBeHad, useGiftCard } from './use-gift-card'

/**
 * The extra half second leaves time between building the table and checking it, with a whole
 * second still to go.
 */
const inOneSecond = () => new Date(Date.now() + 1500).toISOString()

test.each([
  ['not unlocked', {}, true],
  ['unlocked and running', { status: 1, receive_time: '2030-01-01', expire_time: inOneSecond() }, true],
  ['run out', { status: 1, receive_time: '2030-01-01', expire_time: new Date().toISOString() }, false],
  ['refused', { status: 1 }, false],
])('a pack that is %s', (_, pack, isShown) => expect(isToBeHad(pack)).toBe(isShown))

// The phone is shared by all tests here, and one of them takes WeChat away.
afterEach(() => void (phone.wechatInstalled = true))

test.each<[DemoName, 'official' | 'gift' | undefined]>([
  ['plain', 'official'],
  ['fresh', 'gift'],
  ['vip', undefined],
])('%s is shown: %s', async (as, card) => {
  const { app } = useStudio()
  const answer = await app.request('/api/demo/login', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ as }),
  })
  await ums.authService.setTokenAndSync((await answer.json()).data)
  const gift = await inPage(useGiftCard)
  await gift.receiveNewbieGift()
  await vi.waitFor(() => expect(gift.card).toBe(card))
  // The card is computed, so it has to vanish without a new request.
  phone.wechatInstalled = false
  expect(gift.card).toBeUndefined()
})

// The pack is asked about only when the answer to receiving says something; an empty record counts
// as silence, like null.
test.each([
  ['a bare yes', true, true],
  ['a pack', { key: 'newbie_pack' }, true],
  ['an empty record', {}, false],
  ['nothing', null, false],
])('asks about the pack after %s', async (_, data, isAsked) => {
  const line = useLine()
  // Every request gets this same answer, as only the paths called matter here.
  line.trouble = () => Response.json({ data })
  const gift = await inPage(useGiftCard)
  await gift.receiveNewbieGift()
  expect(line.calls.some(({ path }) => path.endsWith('pack-status'))).toBe(isAsked)
})
