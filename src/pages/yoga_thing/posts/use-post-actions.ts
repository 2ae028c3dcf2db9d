import { computed, reactive, ref } from 'vue'
import { recordOf } from '@/api/answers'
import { momentApi, type MomentMessage } from '@/api/MomentApi'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { shareCard } from '@/hooks/outside/share-card'
import { actionSheet, push } from '@/shell'
import { sized } from '@/utils/pictures'
import { countAfter, useMemberTap } from '../use-member-tap'
import { viewer } from '../viewer'
import { asPost, latestOf, tellChange, tellDeletion } from './post-changes'

export const detailRoute = '/pages/yoga_thing/detail/index'

export const openPost = (id: number) => push(detailRoute, { id })

/** Praising and collecting. Nothing changes before the server has agreed; then every view of the post follows. */
export function usePostToggles(current: () => MomentMessage) {
  function apply(change: Partial<MomentMessage>) {
    Object.assign(current(), change)
    void tellChange(current().id, change)
  }

  async function isAsShown() {
    const { id, praise, collection } = current()
    const detail = recordOf(await momentApi.getDetail({ id, from_uid: viewer() }))
    if (detail) apply(latestOf(asPost(detail)))
    return !current().praise === !praise && !current().collection === !collection
  }

  const praise = useMemberTap(async () => {
    const { id, praise, praise_number } = current()
    await momentApi.praiseMessage(id)
    apply({ praise: !praise, praise_number: countAfter(praise, praise_number) })
  }, isAsShown)

  const collect = useMemberTap(async () => {
    const { id, collection, collection_count } = current()
    await (collection ? momentApi.canlcelcollectionMessage(id) : momentApi.collectionMessage(id))
    apply({ collection: !collection, collection_count: countAfter(collection, collection_count) })
  }, isAsShown)

  return { praise, collect }
}

/** Sends the post to a WeChat chat, with its cover in the given size. */
export const sharePost = ({ id, info, front_cover }: MomentMessage, width: number, height: number) =>
  shareCard({ name: info ?? '', page_url: `${detailRoute}?id=${id}` }, sized(front_cover, width, height))

interface SheetOptions {
  onDeleted(): unknown
  /** The question before a deletion goes at "确定"; otherwise it stands until the post is gone. */
  closesAtOnce?: boolean
}

/** The sheet behind a post's more icon: its author may edit or delete it, anybody else report it. */
export function usePostSheet({ onDeleted, closesAtOnce }: SheetOptions) {
  /** The post that `DeleteQuestion` asks about. */
  const inQuestion = ref<number>()
  const [isDeleting, once] = useBusy()

  /** Answers what the member chose. */
  async function open({ id }: MomentMessage, isOwn: boolean) {
    const items = isOwn ? (['编辑', '删除'] as const) : (['举报'] as const)
    const chosen = items[(await actionSheet({ items: [...items] })) ?? -1]
    if (chosen === '编辑') await push('/pages/yoga_thing/publish/index', { message_id: id })
    if (chosen === '删除') inQuestion.value = id
    if (chosen === '举报') await push('/pages/users/report/index', { id })
    return chosen
  }

  const close = () => (inQuestion.value = undefined)

  async function remove() {
    const id = inQuestion.value
    if (!id) return
    if (closesAtOnce) close()
    await momentApi.deleteMessage(id)
    tellDeleted(id)
  }

  function tellDeleted(id: number) {
    if (inQuestion.value === id) close()
    void tellDeletion(id)
    onDeleted()
  }

  async function isStillThere() {
    const id = inQuestion.value
    const isThere = !id || !!recordOf(await momentApi.getDetail({ id }))
    if (!isThere) tellDeleted(id)
    return isThere
  }

  return reactive({
    open,
    asksToDelete: computed(() => inQuestion.value !== undefined),
    isDeleting,
    keep: close,
    remove: () => once(remove, isStillThere).catch(tellRefusal),
  })
}

export type PostSheet = ReturnType<typeof usePostSheet>
