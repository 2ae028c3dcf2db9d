import { reactive, ref } from 'vue'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { toast, usePage } from '@/shell'
import { askCourses, typeList, type CourseKind } from '../course-kinds'
import { useSearchHistory } from './use-search-history'

/** Finds the courses of one kind by a word. While the member types, earlier words show in place of the result. */
export function useSearch() {
  const { type = '' } = usePage().query
  const kind = Object.hasOwn(typeList, type) ? (type as CourseKind) : 'stalking'
  const history = reactive(useSearchHistory(kind))
  const keyword = ref('')
  const showHistory = ref(true)

  /** Further pages belong to the word that was searched for, whatever has been typed since. */
  let searched = ''
  const courses = usePagedList((page) => askCourses(kind, page, { keyword: searched }))

  function searchBtn(word = keyword.value) {
    if (!word) return toast('请输入搜索内容')
    keyword.value = searched = word
    showHistory.value = false
    void courses.replace()
    history.add(word)
  }

  function searchFocus() {
    history.read()
    showHistory.value = true
  }

  return { kind, keyword, history, showHistory, courses, searchBtn, searchFocus }
}
