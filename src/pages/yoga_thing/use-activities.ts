import { computed, ref } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { listOf } from '@/api/answers'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'

// @unocss-include
export const activityTypes = [
  { key: 'all', label: '全部' },
  { key: '2', label: '线上公开课', icon: 'i-ph-monitor-play' },
  { key: '3', label: '线上训练营', icon: 'i-ph-tent' },
  { key: '1', label: '线下活动', icon: 'i-ph-map-pin' },
]

/** The studio's activities by type, under their banners. */
export function useActivities() {
  const type = ref('all')
  const list = usePagedList((page) =>
    activityApi.getActivityList({ size: 10, page, type: type.value === 'all' ? undefined : type.value }),
  )
  const material = useLatest(activityApi.activityBanner)
  void material.run()

  function choose(key: string) {
    type.value = key
    return list.reload()
  }

  const refresh = () => Promise.all([material.run(), list.refresh()])

  return { type, list, banners: computed(() => listOf(material.value?.content)), choose, refresh }
}
