/*
 * Gathers what a member's home shows: whose home it is, the member's record, the open tab and its
 * paged rows. The uid in the page's query decides whether the home is one's own, and from that
 * follow the source of the record and the list that is asked for. Changing the tab replaces the
 * rows, and each answer carries a mark of its kind, so that the view can go by the rows it has.
 */
import { computed, ref, watch } from 'vue'
import { listOf, recordOf } from '@/api/answers'
import { momentApi, type CollectedMessage, type MomentMessage, type MomentUser } from '@/api/MomentApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onReshow, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { shortTime } from '@/utils/comment-time'
import { knownId, sameId } from '@/utils/ids'
import { keepInStep } from '../posts/post-changes'
import { usePostSheet } from '../posts/use-post-actions'
import { viewer } from '../viewer'

type Entry = MomentMessage & Partial<CollectedMessage>

const limit = 10

/** A member with their posts; on one's own home with the collections too. */
export function useMemberHome() {
  const store = useAppStore()
  const uid = knownId(usePage().query.user_id) ?? ''
  // Without a uid in the query the home counts as one's own, even for a visitor, whose member is
  // then undefined.
  const isOwn = computed(() => !uid || sameId(uid, viewer()))

  const other = useLatest(() => momentApi.getUserDetail({ to_uid: uid, from_uid: viewer() }))
  // One's own turns into a stranger's when the session ends.
  watch(isOwn, (own) => own || other.run(), { immediate: true })

  const member = computed((): MomentUser | undefined => {
    if (!isOwn.value) return recordOf(other.value)
    return store.isLogin ? { ...store.userInfo, uid: viewer() ?? 0 } : undefined
  })

  const tab = ref(0)
  const postTotal = ref(0)

  function ask(page: number) {
    if (tab.value === 1) return momentApi.collectList({ page, limit })
    if (isOwn.value) return momentApi.getWorkList({ page, limit })
    return momentApi.getUserWorkList({ page, limit, uid, from_uid: viewer() }, viewer())
  }

  async function askPosts(page: number) {
    // Read before the wait: the tab may change while the answer is under way, and the rows must be
    // treated as what was asked for.
    const isCollection = tab.value === 1
    const answer = await ask(page)
    const data = listOf<Entry>(answer).map((entry): Entry => ({
      ...entry,
      id: isCollection ? entry.message_id! : entry.id,
      nickname: member.value?.nickname,
      avatar: member.value?.avatar,
      created_at_label: shortTime(entry.created_at),
    }))
    // Collections leave the total alone, so it keeps the last count of posts while the other tab
    // is open.
    if (!isCollection) postTotal.value = answer?.total ?? 0
    return { ...answer, data, isCollection }
  }
  const posts = usePagedList(askPosts, { unique: 'id' })
  keepInStep(posts)
  watch(tab, posts.replace)
  /** Goes by the rows, which lag behind the tab. */
  const showsCollections = computed(() => Boolean(posts.answer?.isCollection))

  onReshow(() => {
    // One's own record comes from the store, so only another member's is asked for again.
    if (store.isLogin && !isOwn.value) void other.run()
    if (member.value) void posts.refresh()
  })

  const sheet = usePostSheet({ onDeleted: posts.replace, closesAtOnce: true })
  // Collected rows may be by others, so there each row is judged by its own author.
  const showOptions = (entry: Entry) =>
    sheet.open(entry, showsCollections.value ? sameId(entry.member_id, entry.uid) : isOwn.value)

  return { isOwn, other, member, tab, showsCollections, postTotal, posts, sheet, showOptions }
}
