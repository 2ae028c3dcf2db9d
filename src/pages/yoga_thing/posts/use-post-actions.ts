import { momentApi, type MomentMessage } from '@/api/MomentApi'
import { tellRefusal } from '@/hooks/asking/failures'
import { shareCard } from '@/hooks/outside/share-card'
import { actionSheet, dialog, push, usePage } from '@/shell'
import { sized } from '@/utils/pictures'
import { countAfter, useToggle } from '../use-toggle'
import { tellChange, tellDeletion } from './post-changes'

export const detailRoute = '/pages/yoga_thing/detail/index'

export const openPost = (id: number) => push(detailRoute, { id })

/** Praising and collecting. Nothing changes before the server has agreed; then every view of the post follows. */
export function usePostToggles(current: () => MomentMessage) {
  function apply(change: Partial<MomentMessage>) {
    Object.assign(current(), change)
    void tellChange(current().id, change)
  }

  const praise = useToggle(async () => {
    const { id, praise, praise_number } = current()
    await momentApi.praiseMessage(id)
    apply({ praise: !praise, praise_number: countAfter(praise, praise_number) })
  })

  const collect = useToggle(async () => {
    const { id, collection, collection_count } = current()
    await (collection ? momentApi.canlcelcollectionMessage(id) : momentApi.collectionMessage(id))
    apply({ collection: !collection, collection_count: countAfter(collection, collection_count) })
  })

  return { praise, collect }
}

/** Sends the post to a WeChat chat, with its cover in the given size. */
export const sharePost = ({ id, info, front_cover }: MomentMessage, width: number, height: number) =>
  shareCard({ name: info ?? '', page_url: `${detailRoute}?id=${id}` }, sized(front_cover, width, height))

/** The sheet behind a post's more icon: its author may edit or delete it, anybody else report it. */
export function usePostSheet({ onDeleted, asksAgain = true }: { onDeleted(): unknown; asksAgain?: boolean }) {
  const page = usePage()

  /** With `asksAgain` the question stands until the post is gone or the member gives up. */
  async function remove(id: number) {
    if (!(await dialog({ title: '确定删除该作品？' }))) return
    try {
      await momentApi.deleteMessage(id)
    } catch (error) {
      tellRefusal(error)
      if (asksAgain && page.alive) await remove(id)
      return
    }
    void tellDeletion(id)
    onDeleted()
  }

  return async function open({ id }: MomentMessage, isOwn: boolean) {
    const items = isOwn ? ['编辑', '删除'] : ['举报']
    const chosen = items[(await actionSheet({ items })) ?? -1]
    if (chosen === '编辑') await push('/pages/yoga_thing/publish/index', { message_id: id })
    if (chosen === '删除') await remove(id)
    if (chosen === '举报') await push('/pages/users/report/index', { id })
  }
}
