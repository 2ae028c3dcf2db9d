import { listOf } from '@/api/answers'
import type { PagedList } from '@/api/types'
import { usePagedList } from './use-paged-list'

/** A list whose request takes no page number: asked for at once, and never for more. */
export function useFirstPage<Row>(ask: () => Promise<PagedList<Row> | Row[]>) {
  const list = usePagedList(async () => listOf<Row>(await ask()))
  void list.loadMore()
  return list
}
