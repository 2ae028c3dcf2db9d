/*
 * Loads the categories, picks the one named in the page's address and keeps the articles in step
 * with it. The articles are replaced whenever the category changes, which includes the arrival of
 * the categories themselves.
 */
import { computed, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { newsApi } from '@/api/NewsApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { usePage } from '@/shell'
import { positionOf } from '@/utils/ids'

const tag = 'app_news'

/** The studio's articles: all, or those of one category. */
export function useNews() {
  const { id } = usePage().query
  const tabIndex = ref(0)
  const categorys = useLatest(async (): Promise<{ id?: number; name: string }[]> => {
    const entries = [{ name: '全部' }, ...listOf(await newsApi.categorylist({ tag }))]
    // Set before the entries are returned, so the category goes straight from undefined to the
    // chosen one, without a first list for another entry.
    tabIndex.value = positionOf(entries, id)
    return entries
  })
  const category = computed(() => categorys.value?.[tabIndex.value])

  const articles = usePagedList((page) =>
    newsApi.getNewsList({ tag, page, size: 20, category_id: category.value?.id }),
  )
  watch(category, articles.replace)
  void categorys.run()

  return { categorys, tabIndex, articles }
}
