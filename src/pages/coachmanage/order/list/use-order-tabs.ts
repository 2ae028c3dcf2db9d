import { ref, watch } from 'vue'
import { coachApi } from '@/api/CoachApi'
import { orderStatus } from '@/api/records/workbench'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onReshow, usePage } from '@/shell'
import { currentOrg } from '../../current-org'
import { statusNames } from '../order'

const keys = [undefined, orderStatus.waiting, orderStatus.confirmed, orderStatus.cancelled]

/** The coach's private orders, one list for each status. A list loads when it is first looked at. */
export function useOrderTabs() {
  const { coach_id = '' } = usePage().query
  const orgId = currentOrg()
  const tabList = keys.map((status) => ({
    title: status ? statusNames[status]! : '全部',
    orders: usePagedList((page) => coachApi.getOrderList({ page, size: 10, coach_id, status }, orgId)),
  }))
  const current = ref(0)

  // A tab that has all its pages keeps them.
  watch(current, (index) => {
    const { orders } = tabList[index]!
    if (orders.more && (orders.answer || orders.failed)) void orders.refresh()
  })
  onReshow(() => tabList[current.value]!.orders.refresh())

  return { tabList, current }
}
