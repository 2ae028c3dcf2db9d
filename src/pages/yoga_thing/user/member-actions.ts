import { momentApi, type MomentUser } from '@/api/MomentApi'
import { tellRefusal } from '@/hooks/asking/failures'
import { shareCard } from '@/hooks/outside/share-card'
import { actionSheet, dialog, isOnTop, switchTab, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { useMemberTap } from '../use-member-tap'

export const isFollowed = (member: MomentUser) => member.is_follow === 2

/** Follows, or after a question stops following. It stays busy until the member has been loaded again. */
export const useFollow = (current: () => MomentUser, reload: () => Promise<unknown>) =>
  useMemberTap(async () => {
    const member = current()
    if (!isFollowed(member)) await momentApi.follow(member.uid)
    else if (await dialog({ title: '不再关注该作者？', confirm: '不再关注' }))
      await momentApi.cancelFollow(member.uid)
    else return
    await reload()
  })

/** The sheet behind the more icon. It stands until what was chosen has worked, or the member gives up. */
export function useMemberSheet() {
  const page = usePage()
  const store = useAppStore()

  async function shield({ id, uid }: MomentUser) {
    try {
      await momentApi.shielding({ target_id: id || uid, type: 1 })
    } catch (error) {
      tellRefusal(error)
      return false
    }
    toast('屏蔽成功')
    store.shieldingChange()
    if (isOnTop(page)) await switchTab('/pages/yoga_thing/index')
    return true
  }

  const recommend = ({ uid, nickname, avatar }: MomentUser) =>
    shareCard({ name: nickname ?? '', page_url: `pages/yoga_thing/user/index?user_id=${uid}` }, avatar ?? '')

  return async function open(member: MomentUser) {
    const chosen = await actionSheet({ items: ['屏蔽此人', '推荐给朋友'] })
    if (chosen === null) return
    const hasWorked = await (chosen ? recommend(member) : shield(member))
    if (!hasWorked && isOnTop(page)) await open(member)
  }
}
