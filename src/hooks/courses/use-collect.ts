import { followCourseApi, type CollectKind } from '@/api/FollowCourseApi'
import { toast } from '@/shell'
import { needLogin } from '../account/need-login'
import { useBusy } from '../asking/use-busy'

/** The star on a detail page: collects what it shows, or takes that back. */
export function useCollect(kind: CollectKind, shown: () => { id: number; isCollect: boolean } | undefined) {
  const [, once] = useBusy()

  async function toggle() {
    const record = shown()
    if (!record || !needLogin()) return
    const body = { course_id: record.id, course_type: kind }
    const isCollect = !record.isCollect
    await (isCollect ? followCourseApi.collect(body) : followCourseApi.cancelCollect(body))
    // The page may have loaded it anew meanwhile.
    Object.assign(shown() ?? record, { isCollect })
    toast(isCollect ? '收藏成功' : '取消收藏成功')
  }

  return () => once(toggle)
}
