import { whenever } from '@vueuse/core'
import { watch } from 'vue'
import { recordOf } from '@/api/answers'
import { momentApi } from '@/api/MomentApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { backOrHome, onReshow, onShareCard, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { sameId } from '@/utils/ids'
import { asPost, tellLatest } from '../posts/post-changes'
import { detailRoute, usePostSheet } from '../posts/use-post-actions'
import { viewer } from '../viewer'

/** One post with its comments. Coming back to it loads the post again; the comments stay. */
export function usePost() {
  const page = usePage()
  const store = useAppStore()
  const { id = '' } = page.query

  const post = useLatest(async () => {
    const detail = recordOf(await momentApi.getDetail({ id, from_uid: viewer() }))
    return detail && asPost(detail)
  })
  void post.run()
  onReshow(post.run)

  // It is newer than what the feeds have.
  whenever(() => post.value, tellLatest)

  const comments = usePagedList(
    (page) => momentApi.getComment({ message_id: id, size: 10, page }, viewer()),
    { unique: 'id' },
  )
  void comments.loadMore()
  // They say which of them the viewer has praised.
  watch(viewer, comments.refresh)

  const sheet = usePostSheet({
    onDeleted() {
      toast('删除成功')
      if (page.alive) void backOrHome()
    },
  })

  /** The report page opens above the sheet, and so leads back to it. */
  let isReporting = false
  async function showOptions() {
    isReporting = false
    if (post.value) isReporting = (await sheet.open(post.value, sameId(post.value.uid, viewer()))) === '举报'
  }
  onReshow(() => isReporting && showOptions())

  onShareCard(() => {
    const { partner_id } = store.userInfo
    const query = partner_id ? `partner_id=${partner_id}&id=${id}` : `id=${id}`
    return { title: 'Lumora瑜伽', path: `${detailRoute}?${query}` }
  })

  return { post, comments, sheet, showOptions }
}
