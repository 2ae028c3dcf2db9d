/*
 * Loads an activity and then the flow of the member's first registration, and derives the share
 * card and footer buttons from both. The page loads on opening and again whenever it is shown
 * anew. `signUp` and `carryOn` are the two actions that the footer's buttons name.
 */
import { computed, reactive, ref } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { recordOf } from '@/api/answers'
import type { Activity } from '@/api/records/activities'
import { appConfig } from '@/config/app'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import type { ShareDetail } from '@/hooks/outside/share-card'
import { onReshow, onShareCard, push, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { deriveActivityStatus } from '@/utils/activity-status'
import { parseScannedLink } from '@/utils/codes'
import { knownId } from '@/utils/ids'
import { hasDefaultNickname } from '@/utils/member'
import { footerButtons, signUpRefusal } from './footer'

/** One activity, opened by its id or by a scanned link, and the ways from it into a registration. */
export function useActivityDetail() {
  const { query } = usePage()
  // A scanned link takes the place of the id and the code in the query.
  const link = query.q ? parseScannedLink(query.q) : { id: query.id, privilegeCode: query.privilege_code }
  const activity_id = knownId(link.id)
  const privilege_code = knownId(link.privilegeCode)
  const isInvited = privilege_code !== undefined
  // Leaves out the privilege code, so sharing the page doesn't pass the invitation on.
  const path = `pages/activity/detail/index?id=${activity_id}`

  const flow = useLatest(({ id, users }: Activity) => activityApi.process(id, users?.[0]?.id))
  const activity = useLatest(async () => {
    const found = activity_id
      ? recordOf(await activityApi.findActivityById(activity_id, privilege_code))
      : undefined
    // Not awaited: the activity shows first, and the buttons are computed again when the flow
    // arrives.
    if (found) void flow.run(found)
    return found
  })
  void activity.run()
  onReshow(activity.run)
  onShareCard(() => ({ title: activity.value?.title ?? '', path: `/${path}` }))

  const share = computed(
    (): ShareDetail | undefined =>
      activity.value && {
        name: activity.value.title,
        page_url: path,
        qr_url: `${appConfig.baseUrl}activity?id=${activity_id}`,
        preview_cover_url: activity.value.image_urls?.[0] ?? '',
      },
  )
  // Follows the activity and the flow but not the clock, which is why `signUp` asks for a refusal
  // again.
  const buttons = computed(() => (activity.value ? footerButtons(activity.value, flow.value, isInvited) : []))
  const asksNickname = ref(false)

  function signUp(shown: Activity) {
    if (!needLogin()) return
    // Without a form, the nickname is all that the organisers learn of the member.
    const goesByNickname = !flow.value?.current?.form && deriveActivityStatus(shown) === 11
    // Set anew at each tap, so it falls back to false once the member has a nickname of their own.
    asksNickname.value = goesByNickname && hasDefaultNickname(useAppStore().userInfo)
    // The tap ends here, before any refusal is looked for or page opened.
    if (asksNickname.value) return
    const refusal = signUpRefusal(shown, isInvited)
    return refusal ? toast(refusal) : push('/pages/activity/segment/index', { activity_id, privilege_code })
  }

  // With two registrations and the first one's flow ended, the list of them opens; otherwise the
  // flow of the first is continued.
  function carryOn({ users }: Activity) {
    return users && users.length > 1 && flow.value?.user_ended
      ? push('/pages/users/user_activity/index', { id: activity_id })
      : push('/pages/activity/segment/index', { activity_id, user_id: users?.[0]?.id })
  }

  return reactive({ activity, share, buttons, asksNickname, actions: { signUp, continue: carryOn } })
}
