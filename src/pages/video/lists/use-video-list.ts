/*
 * Runs one list of videos as its ListKind describes: it fetches the filters of the panel, finds
 * the one to open with and pages through the videos that match. Scope, chosen filter and sort are
 * read when a question is asked, so choose and sortBy just set a ref and have the list replaced.
 * The first page waits for opened, which settles once and serves every later page too.
 */
import { computed, ref, shallowReactive, shallowRef } from 'vue'
import { videoApi, type VideoListQuery } from '@/api/VideoApi'
import { isRefusal } from '@/client/errors'
import { noteFailure } from '@/hooks/asking/failures'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onReshow, usePage } from '@/shell'
import { sameId } from '@/utils/ids'
import type { Filter, FilterSource } from './filters'
import type { ListKind, Sort } from './kinds'

export const pageSize = 20

/** One group of the panel. It stays empty when its filters don't come. */
function useFilterGroup(heading: string, ask: FilterSource, showsIf?: () => Promise<boolean>) {
  // A group with a deciding question starts hidden and stays so if that question fails.
  const group = shallowReactive({ heading, filters: [] as Filter[], isShown: !showsIf })
  showsIf?.().then((isShown) => (group.isShown = isShown), noteFailure)
  const loaded = ask().then((filters) => (group.filters = filters ?? []), noteFailure)
  return Object.assign(group, { loaded })
}

/** A list of videos under its filter and its sort. */
export function useVideoList(kind: ListKind) {
  const { query } = usePage()
  const chosen = shallowRef<Filter>()
  const sortTitle = computed(() => chosen.value?.name ?? '')
  const sortValue = ref<Sort>()
  const isPanelOpen = ref(false)
  const isLocked = ref(false)

  const groups = Object.entries(kind.groups ?? {}).map(([heading, ask]) =>
    useFilterGroup(heading, ask, kind.showsIf?.[heading]),
  )

  /** What all questions of the list carry, once it knows where to begin. */
  async function open(): Promise<VideoListQuery | undefined> {
    if (kind.opensWith) {
      const filters = (await groups[0]?.loaded) ?? []
      // With 'first' this is false, so the id in the address is ignored.
      const named = kind.opensWith === 'named' && filters.find(({ id }) => sameId(id, query.id))
      chosen.value = named || filters[0]
      if (kind.opensWith === 'first' && !chosen.value) return
    }
    return kind.scope ? kind.scope() : {}
  }
  const opened = open().catch(noteFailure)

  const videoList = usePagedList(async (page) => {
    const scope = await opened
    if (!scope) return []
    // Remembered because another filter may be chosen while the question is out; a late answer
    // must not change the lock of the new one.
    const filter = chosen.value
    try {
      // Later parts win: where scope and filter name the same field, the filter's value is sent.
      const answer = await videoApi.getVideoList({
        size: pageSize,
        page,
        ...scope,
        ...filter?.query,
        sort: sortValue.value,
      })
      if (filter === chosen.value) isLocked.value = false
      return answer
    } catch (error) {
      // Another kind of failure, such as a 500, opens the lock again instead of leaving the last
      // verdict.
      if (kind.locks && filter === chosen.value) isLocked.value = isRefusal(error)
      throw error
    }
  })
  void videoList.loadMore()
  if (kind.reloadsAtReturn) onReshow(videoList.refresh)

  function choose(filter: Filter) {
    isPanelOpen.value = false
    // Filters are compared as objects, not by id, since ids of different groups may be equal.
    if (filter === chosen.value && !kind.reloadsAtSameChoice) return
    chosen.value = filter
    void videoList.replace()
  }

  function sortBy(value: Sort) {
    sortValue.value = value
    void videoList.replace()
  }

  return { videoList, groups, chosen, sortTitle, sortValue, isPanelOpen, isLocked, choose, sortBy }
}
