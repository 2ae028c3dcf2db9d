import { ref } from 'vue'
import type { FormerAccount } from '@/api/records/videos'
import { videoApi } from '@/api/VideoApi'
import { appConfig } from '@/config/app'
import { needLogin } from '@/hooks/account/need-login'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow, push, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'

/** The former site's page, on a host from the settings, which carries the balance over. */
function transferAddress(token: string, mobile: string, { account }: FormerAccount) {
  const site = appConfig.zq_h5
  const balance = account && { points: account.points ?? 0, remaining_days: account.remaining_days ?? 0 }
  const pairs = Object.entries({ token, mobile, ...balance }).map(([key, value]) => [key, String(value)])
  // At the very end, so that a page whose path stands behind a "#" gets them too.
  return `${site}${site.includes('?') ? '&' : '?'}${new URLSearchParams(pairs)}`
}

/** Hands a member of the studio's older brand over to its site, if they still have a balance there. */
export function useAuthorisation() {
  const page = usePage()
  const store = useAppStore()
  const isAccepted = ref(false)
  const [, once] = useBusy()

  const former = useLatest(videoApi.zqmember)
  onShow(() => void former.run())

  async function authorise() {
    if (!needLogin()) return
    if (!appConfig.zq_h5) return toast('授权暂未开通')
    const account = former.value
    const sync = Number(account?.is_sync ?? -1)
    if (sync === 1) return toast('您已授权')
    if (!account || sync === -1) return toast('您没有剩余的Calmfield视频网余额，不能授权')
    if (!isAccepted.value) return toast('请勾选授权协议书')

    const token = await once(videoApi.zqtoken)
    if (!token || typeof token === 'object' || !page.alive) return
    await push('/pages/webview/index', { url: transferAddress(token, store.userInfo.contact ?? '', account) })
  }

  return { isAccepted, authorise }
}
