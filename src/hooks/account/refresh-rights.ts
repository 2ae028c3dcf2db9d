import { recordOf } from '@/api/answers'
import { memberApi, vipMarks } from '@/api/MemberApi'
import { ums } from '@/ums'

/** After a login, or a visit to the VIP page. The platform's latest word counts, even that a right is gone. */
export async function refreshRights() {
  const detail = recordOf(await memberApi.platformDetail())
  if (!detail) return
  ums.authService.setUser({
    is_test_account: undefined,
    vip_effective_date: undefined,
    shortvideo_follow_course: undefined,
    ...detail,
    ...vipMarks(detail),
    shortvideo_course: detail.shortvideo_course ?? {},
  })
}
