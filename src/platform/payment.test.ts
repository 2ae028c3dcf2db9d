/*
 * Takes a charge of 88 from the studio's payments through the sheet to its outcome, once for each
 * way of answering. The cases share one stage, so each waits at its end until that is empty.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { pressBack } from '@/shell'
import { startStage } from '@/shell/stage/stage'
import { payments } from '../../server/trade/payments'
import { useStudio } from '../../tests/studio'
import { payment } from './payment'

const stage = document.createElement('div')
beforeAll(async () => {
  startStage(stage)
  // Their code takes its time on a busy machine.
  await Promise.all([import('./layers/Layer.vue'), import('./stand-ins/PaymentSheet.vue')])
})

const tap = (text: string) =>
  [...stage.querySelectorAll('button')].find((button) => button.textContent?.trim() === text)!.click()

test.each<[string, () => unknown, string]>([
  ['支付', () => tap('支付'), 'paid'],
  ['取消', () => tap('取消'), 'cancel'],
  ["the phone's back", () => pressBack(), 'cancel'],
])('the sheet names the price and ends by %s', async (_, answer, outcome) => {
  const onPaid = vi.fn()
  const trade = useStudio().use(payments).charge(88, onPaid)
  // Turning the rejection into its code lets one string comparison cover both outcomes.
  const paying = payment.wechat(trade!.app_order_data!).then(
    () => 'paid',
    (error) => error.code,
  )
  // The sheet opens only after the price has been fetched; answering sooner would find no button
  // to tap.
  await vi.waitFor(() => expect(stage.textContent).toContain('¥88.00'))
  answer()
  expect(await paying).toBe(outcome)
  expect(onPaid).toHaveBeenCalledTimes(outcome === 'paid' ? 1 : 0)
  await vi.waitFor(() => expect(stage.children).toHaveLength(0))
})
