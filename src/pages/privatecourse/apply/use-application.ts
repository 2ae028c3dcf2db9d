/*
 * Loads the class directions and the member's application together, for the pages that show or
 * edit it.
 */
import { listOf } from '@/api/answers'
import { privateCourseApi } from '@/api/PrivateCourseApi'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow, usePage } from '@/shell'

/** The directions of the page's organisation, and the member's application when there is one. */
export function useApplication() {
  const { org_id = '' } = usePage().query
  // An answer with neither id nor name counts as no application.
  const loaded = useLatest(async () => {
    const directions = listOf(await privateCourseApi.classmode(1, org_id))
    const saved = await privateCourseApi.applydetail()
    return { directions, application: saved?.id || saved?.name ? saved : undefined }
  })
  // Tried at each showing until it has been answered, so a member back from the login gets the
  // data.
  onShow(() => {
    if (needLogin({ once: true }) && !loaded.answered) void loaded.run()
  })
  return loaded
}
