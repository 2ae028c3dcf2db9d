import { ref, watch } from 'vue'
import { momentApi, type MomentMessage } from '@/api/MomentApi'
import type { CommunityList } from '@/api/types'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onShow } from '@/shell'
import { useAppStore } from '@/store'
import { keepInStep } from './posts/post-changes'
import { viewer } from './viewer'

export const feedTitles = ['推荐', '广场', '关注'] as const

const limit = 10
const nothing: CommunityList<MomentMessage> = { data: [], page: 1, totalPage: 1 }

/** The three feeds of the tab. Each keeps its own posts, and loads when it is first looked at. */
export function useFeeds() {
  const store = useAppStore()
  const feedOf = (ask: (page: number) => Promise<CommunityList<MomentMessage>>) =>
    usePagedList(ask, { unique: 'id' })
  const recommended = feedOf((page) => momentApi.getList({ limit, page, from_uid: viewer(), tag: 1 }))
  const square = feedOf((page) => momentApi.getList({ limit, page, from_uid: viewer() }))
  const followed = feedOf(async (page) => (viewer() ? momentApi.getFollowList({ limit, page }) : nothing))
  const feeds = [recommended, square, followed]
  feeds.forEach(keepInStep)

  const chosen = ref(1)
  const refresh = () => feeds[chosen.value]!.replace()

  watch(chosen, (index) => {
    const feed = feeds[index]!
    if (!feed.items.length && !feed.busy) void feed.reload()
  })

  // Posts say what the viewer has praised, so none that were loaded for somebody else may stay.
  watch(viewer, () => {
    for (const [index, feed] of feeds.entries()) {
      if (index === chosen.value || feed.items.length) void feed.reload()
    }
  })

  let shieldsKnown = store.shieldingNum
  onShow(() => {
    if (shieldsKnown === store.shieldingNum) return
    shieldsKnown = store.shieldingNum
    void square.replace()
    if (recommended.items.length) void recommended.replace()
  })

  return { feeds, followed, chosen, refresh }
}
