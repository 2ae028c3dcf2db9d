import { computed, ref } from 'vue'
import { listOf } from '@/api/answers'
import { followCourseApi, type CollectedItem } from '@/api/FollowCourseApi'
import { videoApi } from '@/api/VideoApi'
import { seenPart } from '@/hooks/asking/seen-part'
import { usePagedList, type GrowingList } from '@/hooks/asking/use-paged-list'
import { onReshow } from '@/shell'

/** The `id` is the kind of course that the server is asked for. Videos have a collection of their own. */
export const tabs = [
  { id: 1, name: '跟练课' },
  { id: 0, name: '系统课' },
  { id: 4, name: '录播课' },
  { id: 3, name: '冥想' },
  { id: 2, name: '系列课' },
] as const

/** What the member has collected, one kind at a time. */
export function useCollections() {
  const tabIndex = ref(0)
  const tab = computed(() => tabs[tabIndex.value]!)

  const videos = usePagedList(async () => listOf(await videoApi.getMemberCollectList()))
  const courses: GrowingList<CollectedItem> = usePagedList(async (page) => {
    const answer = await followCourseApi.getCollectList({
      ...seenPart(courses, page),
      course_type: tab.value.id,
    })
    // Cards open a course by its own id, not by that of its entry.
    return { ...answer, data: listOf(answer).map((entry) => ({ ...entry, id: entry.course_id })) }
  })
  const shown = () => (tab.value.name === '录播课' ? videos : courses)

  function changeTab(index: number) {
    if (index === tabIndex.value || shown().busy) return
    tabIndex.value = index
    void shown().reload()
  }
  onReshow(() => void shown().refresh())

  return { tabIndex, tab, videos, courses, changeTab }
}
