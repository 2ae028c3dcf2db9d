/*
 * Pages through the activities of the chosen type, ten at a time, and fetches the banners at once.
 */
import { computed, ref } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { listOf } from '@/api/answers'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'

/** The studio's activities by type, under their banners. */
export function useActivities() {
  const type = ref<number>()
  const list = usePagedList((page) => activityApi.getActivityList({ size: 10, page, type: type.value }))
  const material = useLatest(activityApi.activityBanner)
  void material.run()

  // `type` is read at each request and nobody here watches it, so a new choice needs this or
  // `list.replace`.
  const refresh = () => Promise.all([material.run(), list.replace()])

  return { type, list, banners: computed(() => listOf(material.value?.content)), refresh }
}
