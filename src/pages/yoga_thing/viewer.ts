import { computed } from 'vue'
import { momentApi } from '@/api/MomentApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow, push } from '@/shell'
import { useAppStore } from '@/store'
import { viewerId } from '@/utils/member'

/** The id of the member who looks; nothing for a visitor. */
export const viewer = () => viewerId(useAppStore().userInfo)

export const openMemberHome = (uid?: number) => push('/pages/yoga_thing/user/index', { user_id: uid })

/** Whether notices wait for the member: asked each time that the page shows. */
export function useUnreadNotices() {
  const store = useAppStore()
  const unread = useLatest(momentApi.hasNotice)
  onShow(() => {
    if (store.isLogin) void unread.run()
  })
  return computed(() => Boolean(typeof unread.value === 'number' ? unread.value : unread.value?.data))
}
