import { computed, ref, watch } from 'vue'
import { listOf } from '@/api/answers'
import { homeApi } from '@/api/HomeApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { usePage } from '@/shell'
import { positionOf } from '@/utils/ids'
import { askCourses } from '../course-kinds'

const catalogues = {
  stalking: { title: '跟练课分类', tree: 'follow_course', course_type: 1 },
  shortvideo: { title: '系统课程分类', tree: 'course', course_type: 0 },
} as const

/** The follow-along or the system courses: all of them page by page, or a category's in its sections. */
export function useCatalogue() {
  const { type, c_id: oneClassId } = usePage().query
  const kind: keyof typeof catalogues = type === 'stalking' ? type : 'shortvideo'
  const { title, tree, course_type } = catalogues[kind]

  const categoryIndex = ref(0)
  const categoryList = useLatest(async (): Promise<{ id?: number; name: string }[]> => {
    const entries = [{ name: '全部课程' }, ...listOf(await homeApi.videoTree({ type: tree }))]
    categoryIndex.value = positionOf(entries, oneClassId)
    return entries
  })
  const category = computed(() => categoryList.value?.[categoryIndex.value])

  /** The labels that a course must have. */
  const tags_id = ref<number[]>([])
  const filter = () => {
    const ids = tags_id.value
    if (!ids.length) return {}
    // System courses have one label at most: the difficulty.
    return { tag: kind === 'stalking' ? ids.join(',') : ids[0] }
  }

  const courses = usePagedList((page) => askCourses(kind, page, filter()))
  const sections = usePagedList(async () => {
    const answer = await homeApi.categoryList({ id: category.value!.id!, course_type, ...filter() })
    return listOf(answer).filter((section) => section.courses?.length)
  })

  const list = () => (categoryIndex.value ? sections : courses)
  // A filter that fails leaves the courses as they were; those of another category would be wrong.
  watch(category, () => list().reload())
  watch(tags_id, () => category.value && list().replace())
  void categoryList.run()

  return { kind, title, categoryList, categoryIndex, tags_id, courses, sections }
}
