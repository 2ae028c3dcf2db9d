import { computed, reactive } from 'vue'
import { meditationApi } from '@/api/MeditationApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { usePage } from '@/shell'

const size = 10

/** The studio's name for a list says how it is laid out. */
const layouts: Record<string, 'grid' | 'albums' | undefined> = { 为你推荐: 'grid', 声音场景: 'albums' }

/** All of a shelf: the newest audios without an id, a selection with one, a group's albums with a type as well. */
export function useMoreList() {
  const { id, type } = usePage().query
  const isGroup = !!id && !!type

  /** A selection brings its name with every page; a group's is asked for apart. */
  const selection = usePagedList((page) => meditationApi.getCollectionsItemsList({ page, size, id: id! }))
  const groupHead = useLatest(() => meditationApi.getCollectionsItemsList({ page: 1, size, id: id! }))
  const albums = usePagedList((page) => meditationApi.getCollectionsList({ page, size, id: id! }))
  const newest = usePagedList((page) => meditationApi.getList({ page, size, sort: ['create_time', 'desc'] }))

  if (isGroup) {
    void albums.loadMore()
    void groupHead.run()
  }

  const head = computed(() => (isGroup ? groupHead.value : selection.answer))
  const title = computed(() => (id ? (head.value?.name ?? '') : '最新冥想'))

  return reactive({
    title,
    synopsis: computed(() => head.value?.describe),
    layout: computed(() => layouts[title.value] ?? 'rows'),
    audios: id ? selection : newest,
    group: isGroup ? { head: groupHead, albums } : undefined,
  })
}
