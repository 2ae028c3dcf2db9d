/*
 * Pages through the notices of the chosen tab and opens what they lead to. A notice is marked on
 * the server first, then its target opens, and only then does it show as read here.
 */
import { ref, watch } from 'vue'
import { saysNothing } from '@/api/answers'
import { momentApi, type MomentNotice } from '@/api/MomentApi'
import { useBusy } from '@/hooks/asking/use-busy'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { isOnTop, usePage } from '@/shell'
import { openPost } from '../posts/use-post-actions'
import { useMemberTap } from '../use-member-tap'
import { openMemberHome } from '../viewer'

/**
 * `tab` is an index into this list; the first entry has no type and so doesn't narrow the request.
 */
export const noticeTabs = [{ title: '全部' }, { title: '评论', type: 3 }]

export const isNewFollower = ({ type }: MomentNotice) => type === 4

/** What others did, and where it leads. */
export function useNotices() {
  const page = usePage()
  const tab = ref(0)
  const notices = usePagedList(
    (page) => momentApi.getNoticeList({ size: 20, page, type: noticeTabs[tab.value]?.type }),
    { unique: 'id' },
  )
  watch(tab, notices.replace)

  const [, once] = useBusy()

  async function read(notice: MomentNotice) {
    if (saysNothing(await momentApi.getstatus({ id: notice.id, status: 0 }))) return
    // Whoever has moved on meanwhile isn't pulled to another page, but the notice still counts as
    // read.
    if (isOnTop(page)) {
      if (isNewFollower(notice)) await openMemberHome(notice.fromuid)
      else if (notice.detail) await openPost(notice.detail.message_id)
    }
    notice.status = 0
  }

  const open = (notice: MomentNotice) => once(() => read(notice))

  // A refusal throws before the loop, so the notices keep their marks.
  const readAll = useMemberTap(async () => {
    await momentApi.noticeAll()
    for (const notice of notices.items) notice.status = 0
  })

  return { tab, notices, open, readAll }
}

export const useFollowBack = (current: () => MomentNotice) =>
  useMemberTap(async () => {
    await momentApi.follow(current().fromuid)
    current().is_follow = true
  })
