/*
 * Plays a course through without the member choosing: loading a lesson opens its study, and the
 * video's end reports that study and loads the next. The link between the two is `opened`, which
 * each load replaces. The course is asked for again after each report, as its practice says how
 * far the member has come.
 */
import { saysNothing, recordOf } from '@/api/answers'
import type { StudySession } from '@/api/records/studies'
import { shortVideoApi, type NodeVideo } from '@/api/ShortVideoApi'
import type { Id } from '@/api/types'
import { noteFailure } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { push, storage, usePage } from '@/shell'
import { wholeSeconds } from '@/utils/time'

/** One lesson after the other, each a study that opens when it is loaded and is reported at its end. */
export function useLessonRun() {
  const page = usePage()
  const { id = '', practice_id, study_key = '' } = page.query
  const [, once] = useBusy()
  /** Settles with nothing when the study couldn't be created. */
  let opened: Promise<{ session: StudySession; startedAt: string } | void> | undefined

  async function openStudy({ id, course_id, num }: NodeVideo) {
    const asked = { study_key, practice_id, course_node_id: id, course_id, node_num: num }
    const created = recordOf(await shortVideoApi.getStudyStart({ ...asked, platform: 'app' }))
    if (!created) return
    return {
      session: { ...asked, study_key: created.study_key || study_key },
      startedAt: created.create_time,
    }
  }

  const lesson = useLatest(async (lessonId: Id) => {
    const video = recordOf(await shortVideoApi.getCourseNodeVideo(lessonId))
    // Kept as a promise, so that an end can wait for a creation still under way. A failure is
    // noted here and leaves nothing to report.
    if (video && page.alive) opened = openStudy(video).catch(noteFailure)
    return video
  })

  async function finish() {
    const study = await opened
    // Loading the lesson again also tries again to open its study.
    if (!study) return lesson.retry()
    // A start ahead of this clock counts as 0, and so does one that gives NaN.
    const time = Math.max(0, wholeSeconds(study.startedAt)) || 0
    if (saysNothing(await shortVideoApi.getStudyEnd({ ...study.session, time, state: 1 }))) return

    const course = recordOf(await shortVideoApi.getDetail(study.session.course_id))
    if (!course?.practice || !page.alive) return
    const { node_num, node_total, complete_count } = course.practice
    if (node_num === node_total) {
      const haveCall = complete_count > Number(storage.get('complete') ?? 0)
      return push('/pages/shortvideo/detail/index', { id: course.id, haveCall })
    }
    // node_num counts from 1 and the list from 0: after lesson 1, nodes[1] is the second.
    const next = course.nodes?.[node_num]
    if (next) await lesson.run(next.id)
  }

  void lesson.run(id)
  return { lesson, onEnded: () => once(finish).catch(noteFailure) }
}
