// @unocss-include
import { reactive, ref, watch } from 'vue'
import { partnerApi } from '@/api/PartnerApi'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onReshow } from '@/shell'
import { posterKinds } from './material'

/**
 * These numbers are the page's own; `question` turns them into the server's fields.
 */
export const libraryTabs = { articles: 0, posters: 1, shared: 2 }

export const filters = [
  { text: '全部', kind: undefined },
  { text: '公众号海报', kind: posterKinds.official },
  { text: '产品海报', kind: posterKinds.product },
  { text: '顾问海报', kind: posterKinds.counsellor },
]

/**
 * `as const` keeps 'newest' and 'views' as literal types, from which `order` takes its type.
 */
export const orders = [
  { text: '最新', by: 'newest', icon: 'i-ph-clock' },
  { text: '最热', by: 'views', icon: 'i-ph-fire' },
] as const

/** The library by tab. Another tab resets the posters' filter, but not the order of the shares. */
export function useMaterials() {
  const tab = ref(libraryTabs.articles)
  const kind = ref<number>()
  const order = ref<(typeof orders)[number]['by']>('newest')

  // Read anew for each page of the list, so a request follows the tab, filter and order of that
  // moment.
  function question() {
    if (tab.value === libraryTabs.posters) return { type: 0, promotion_type: kind.value }
    return tab.value === libraryTabs.shared
      ? ({ type: 1, shared: 1, order_by: order.value } as const)
      : { type: 1 }
  }

  const list = usePagedList((page) => partnerApi.getArticleList({ page, size: 20, ...question() }))
  // Sync, so the filter is cleared before the watcher below runs. Leaving the posters with a
  // filter set then reloads once, not twice.
  watch(tab, () => (kind.value = undefined), { flush: 'sync' })
  watch([tab, kind, order], list.reload)
  onReshow(list.refresh)

  return reactive({ tab, kind, order, list })
}
