import { watch } from 'vue'
import { listOf } from '@/api/answers'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { noteFailure } from '@/hooks/asking/failures'
import { usePagedList } from '@/hooks/asking/use-paged-list'
import { onReshow, storage } from '@/shell'
import { useAppStore } from '@/store'
import { sameId } from '@/utils/ids'

const askPage = (page: number) => shortVideoApi.getList({ size: 10, page, duration_type: 1 })

/** All system courses. A member signs in to their service first, since the list may then say more. */
export function useCourseList() {
  const store = useAppStore()
  let isSignedIn = false

  async function signIn() {
    if (store.isLogin && !isSignedIn)
      await shortVideoApi.getShortInfo().then(() => (isSignedIn = true), noteFailure)
  }

  const courses = usePagedList(async (page) => {
    if (page === 1) await signIn()
    return askPage(page)
  })

  /** The course that the member has just looked at, where it stands. */
  async function refreshCard(id: string) {
    const answer = await askPage(courses.answer?.current_page ?? 1)
    const isIt = (course: { id: number }) => sameId(course.id, id)
    const listed = courses.items.find(isIt)
    if (listed) Object.assign(listed, listOf(answer).find(isIt))
  }

  storage.remove('shortvideo_id')
  onReshow(() => {
    const id = storage.get<string>('shortvideo_id')
    if (id) refreshCard(id).catch(noteFailure)
  })
  watch(
    () => store.isLogin,
    (isLogin) => isLogin && !isSignedIn && courses.refresh(),
  )
  return courses
}
