import { recordOf } from '@/api/answers'
import { memberApi, noRights, vipMarks } from '@/api/MemberApi'
import { ums } from '@/ums'

/** After a login, or a visit to the VIP page. The platform's latest word counts, even that a right is gone. */
export async function refreshRights() {
  const detail = recordOf(await memberApi.platformDetail())
  if (!detail) return undefined
  ums.authService.setUser({
    is_test_account: undefined,
    ...noRights,
    ...detail,
    ...vipMarks(detail),
    // A new member may have saved one since this was asked.
    nickname: ums.authService.user?.nickname || detail.nickname,
    shortvideo_course: detail.shortvideo_course ?? {},
  })
  return detail
}
