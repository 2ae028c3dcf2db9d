/*
 * Offers the tabs that the user's range and role allow and lists the classes of the current one.
 * The kind of class picks the request: small classes come from the manager's list, activity
 * classes from the inspector's.
 */
import { computed, ref, watch } from 'vue'
import { bookingApi } from '@/api/BookingApi'
import type { PagedList } from '@/api/types'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onPullDownRefresh, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { smallClassLabel, type OnlineClass } from '../online-classes'

const size = 10

const typeList = [
  { type: 0, label: smallClassLabel },
  { type: 2, label: '线上公开课' },
  { type: 3, label: '线上训练营' },
] as const

/** `range` "1" allows the small classes, as does being their manager; "2" the classes of activities. */
export function tabsFor(range: string[] | undefined, isManager: boolean) {
  const isSmallClass = isManager || range?.includes('1')
  const isActivityClass = range?.includes('2')
  // Type 0 is falsy and so takes the small-class answer; 2 and 3 both hang on the activity answer.
  return typeList.filter(({ type }) => (type ? isActivityClass : isSmallClass))
}

/** The online classes that somebody of the staff may look in on, by their kind. */
export function usePatrolList() {
  const store = useAppStore()
  const isManager = usePage().query.type === 'true'
  const tabs = computed(() => tabsFor(store.userInfo.patrolman?.range, isManager))
  const current = ref(0)
  // The current tab is a position among the allowed ones, not a type: with range "2" alone,
  // position 0 is type 2.
  const type = computed(() => tabs.value[current.value]?.type)

  const classes = usePagedList(async (page): Promise<Pick<PagedList<OnlineClass>, 'data'>> => {
    // With no tab allowed the list is empty and nothing is asked. The test is for undefined, since
    // 0 is a real type.
    if (type.value === undefined) return { data: [] }
    if (type.value === 0) return bookingApi.getManagerCourseList({ size, page })
    return bookingApi.getInspectorList({ size, page, type: type.value })
  })
  // Watches the type, not the position, so it also reloads when the allowed tabs change under the
  // same position.
  watch(type, classes.reload)
  onPullDownRefresh(classes.refresh)

  return { tabs, current, classes }
}
