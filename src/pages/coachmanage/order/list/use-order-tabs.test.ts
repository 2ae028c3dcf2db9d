/*
 * Makes the first load of a tab fail and checks that choosing the tab loads it again.
 */
import { expect, test, vi } from 'vitest'
import { inPage } from '../../../../../tests/in-page'
import { atWork } from '../../../../../tests/workbench'
import { useOrderTabs } from './use-order-tabs'

test('a tab whose first load failed is asked again when the coach comes back to it', async () => {
  const line = await atWork()
  const { tabList, current } = await inPage(useOrderTabs, 'pages/coachmanage/order/list/index?coach_id=1')
  const waiting = tabList[1]!.orders
  line.refuse('order-list')
  await waiting.loadMore()
  expect(waiting.failed).toBe(true)

  line.trouble = () => {}
  // The change of `current` triggers the refresh, because the list has failed and still has pages
  // to ask for.
  current.value = 1
  await vi.waitFor(() => expect(waiting.items).toHaveLength(2))
})
