import { reactive } from 'vue'
import { recordOf } from '@/api/answers'
import { shortVideoApi, type CourseNode, type NodeVideo } from '@/api/ShortVideoApi'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { screen } from '@/platform/screen'
import type { Playback } from '@/platform/video/use-video-player'
import { phone, usePage } from '@/shell'
import { knownId, sameId } from '@/utils/ids'
import { isShut } from '../course-rules'
import { useLessonStudy } from './use-lesson-study'
import { useLessons } from './use-lessons'

/** Plays the lessons of a system course, one at a time. */
export function useLessonPlayer(video: () => Playback | null) {
  const page = usePage()
  const { course_id = '' } = page.query
  const lessons = useLessons(course_id, knownId(page.query.id))
  const study = useLessonStudy(lessons, video)
  /** Null when the server has nothing to say of the lesson. */
  const lessonAnswer = useLatest(
    async () => recordOf(await shortVideoApi.getCourseNodeVideo(lessons.id ?? '')) ?? null,
  )
  const [, switching] = useBusy()

  async function loadLesson() {
    const lesson = await lessonAnswer.run()
    // The member may have started the same lesson again meanwhile.
    if (lesson === undefined || !page.alive || study.hasPlayed) return
    if (lesson) {
      Object.assign(player, { lesson, isLoading: false, rate: '1' })
      lessons.id = lesson.id
    }
    study.startOver(lesson ?? { course_id, id: lessons.id })
    study.askStash()
  }

  async function load() {
    if ((await lessons.course.run()) && page.alive) await loadLesson()
  }

  /** Its study is left; what follows begins afresh. */
  function closeLesson(showsLoading: boolean) {
    study.startOver(player.lesson!)
    player.isLoading = showsLoading
  }

  const player = reactive({
    lessons,
    study,
    lesson: undefined as NodeVideo | undefined,
    rate: '1',
    /** A loading view stands in the place of the video. */
    isLoading: false,
    showsLocked: false,
    /** Nothing more is on its way, and there is no new lesson to show. */
    get hasFailed() {
      const { course } = lessons
      if (course.busy || lessonAnswer.busy) return false
      return course.failed || lessonAnswer.failed || !lessonAnswer.value
    },
    get lacksLogin() {
      return lessonAnswer.lacksLogin
    },
    load,

    pick: (node: CourseNode) =>
      switching(async () => {
        if (isShut(node)) return void (player.showsLocked = true)
        if (sameId(node.id, lessons.id) || !(await study.leaveForAnother())) return
        lessons.id = node.id
        closeLesson(true)
        void loadLesson()
      }),

    async onEnded() {
      if (!(await study.leaveAtEnd())) return
      video()?.exitFullScreen()
      // Started again during the leave, it would play on without a study.
      video()?.pause()
      video()?.seek(0)
      closeLesson(phone.os === 'android')
      void loadLesson()
      void load()
    },
  })

  screen.keepOn(true)
  void load()
  return player
}

export type LessonPlayer = ReturnType<typeof useLessonPlayer>
