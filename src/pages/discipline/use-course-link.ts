import type { PracticeRecord } from '@/api/DisciplineApi'
import { shortVideoApi } from '@/api/ShortVideoApi'
import type { Id } from '@/api/types'
import { noteFailure } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { isOnTop, push, toast, usePage } from '@/shell'

/** Classes, which are of lower types, have no page to go back to. */
export const hasCourse = ({ course_type }: PracticeRecord) => course_type >= 10 && course_type <= 13

/** The player's query for the lesson that the member has reached; after the last one they begin again. */
async function reachedLesson(courseId: Id) {
  const { id, practice, nodes, node_total } = await shortVideoApi.getDetail(courseId)
  if (!practice) return
  const node = practice.node_num && practice.node_num < node_total ? practice.node_num - 1 : 0
  const lesson = nodes?.[node]
  return lesson && { id: lesson.id, practice_id: practice.id, node_name: lesson.name, course_id: id, node }
}

/** Leads from a record back to what was practised. */
export function useCourseLink() {
  const page = usePage()
  const [isLoading, once] = useBusy()

  async function openLesson(courseId: Id) {
    const lesson = await reachedLesson(courseId).catch(noteFailure)
    if (!lesson) return toast('加载失败')
    if (isOnTop(page)) void push('/pages/shortvideo/node/index', lesson)
  }

  async function open({ course_type, properties }: PracticeRecord) {
    const id = properties?.video_id
    if (course_type === 10) await push('/pages/stalking/detail/index', { id })
    if (course_type === 11) await once(() => openLesson(id ?? ''))
    if (course_type === 12) await push('/pages/video/detail/index', { id })
    if (course_type === 13) await push('/pages/meditate/audio', { id: properties?.audio_id })
  }

  return { isLoading, open }
}
