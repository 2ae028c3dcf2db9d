/*
 * Works out the role flags for the entries from the user record in the store and from two
 * requests. The organisations are asked for at each show, the activity coach's record whenever the
 * user record changes, and the computed flags follow as answers arrive. A flag whose answer is
 * still out is false.
 */
import { computed, watch } from 'vue'
import { listOf } from '@/api/answers'
import { hallCourseApi } from '@/api/HallCourseApi'
import { memberApi } from '@/api/MemberApi'
import { noteFailure } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { onShow } from '@/shell'
import { useAppStore } from '@/store'
import { sameId } from '@/utils/ids'
import type { Roles } from './entries'

/** The roles that the server tells apart from the member's own record. */
export function useRoles() {
  const store = useAppStore()
  const orgs = useLatest(() => memberApi.orgGroup().then(listOf))
  const activityCoach = useLatest(memberApi.getCoachInfo)

  const leadsActivities = () =>
    Boolean(store.userInfo.coach?.status && store.userInfo.coach.service?.includes('event'))
  // Runs at once too, because the user record may already be in the store when the page opens.
  watch(
    () => store.userInfo,
    () => leadsActivities() && activityCoach.run(),
    { immediate: true },
  )

  onShow(async () => {
    void orgs.run()
    if (store.hallId) return
    const hall = await hallCourseApi.hallId({ type: 'online' }).catch(noteFailure)
    // Unless the member has chosen one meanwhile.
    if (hall && !store.hallId) store.setHallId(hall.id)
  })

  // The coach flag tests the user record again, since an answer may remain from an earlier record.
  return computed<Roles>(() => ({
    showOnline: Boolean(store.userInfo.video_manager_halls?.some((id) => sameId(id, store.hallId))),
    showPartner: Boolean(orgs.value?.some(({ app }) => app === 'partner')),
    isOnLine: leadsActivities() && Boolean(activityCoach.value?.id),
  }))
}
