import { ref } from 'vue'
import { activityApi } from '@/api/ActivityApi'
import { listOf, openEnvelope } from '@/api/answers'
import type { Activity } from '@/api/records/activities'
import { usePagedList } from '@/hooks/asking/use-paged-list'

export const segments: { title: string; tag?: 'comp' | 'activity' }[] = [
  { title: '全部' },
  { title: '赛事', tag: 'comp' },
  { title: '活动', tag: 'activity' },
]

/** Activities and competitions by segment. The newest of them all is taken out of the grid and featured. */
export function useActivityList() {
  const segment = ref(0)
  const featured = ref<Activity>()

  const activities = usePagedList(async (page) => {
    const { tag } = segments[segment.value]!
    const answer = await activityApi.getActivityList({ page, size: 30, tag })
    const data = listOf(answer)
    if (page === 1 && !tag && data.length) featured.value = data.shift()
    return { ...openEnvelope(answer), data }
  })

  return { segment, featured, activities }
}
