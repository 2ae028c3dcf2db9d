import { reactive } from 'vue'
import type { Id } from '@/api/types'
import { useEarnedPoints } from '@/hooks/study/use-earned-points'
import { useStudy } from '@/hooks/study/use-study'
import { useStudyExit } from '@/hooks/study/use-study-exit'
import type { Playback } from '@/platform/video/use-video-player'
import { pages, usePage } from '@/shell'
import { knownId } from '@/utils/ids'
import type { useLessons } from './use-lessons'

const badgeTime = 10_000

/** The lowest course page shows the new locks and counts when the member is back on it. */
function refreshCoursePage() {
  const page = pages().find(({ route }) => route === 'pages/shortvideo/detail/index')
  const detail = page?.exposed as { getDetail?: () => void } | null | undefined
  detail?.getDetail?.()
}

/** The study of the lesson that plays: created at its first play, and asked to open the next at its end. */
export function useLessonStudy(lessons: ReturnType<typeof useLessons>, video: () => Playback | null) {
  const page = usePage()
  const { points, show: showPoints } = useEarnedPoints({ fromLatest: true })
  let lessonSeconds = 0
  /** What the server knows of an earlier study today. A new one would take its place, so the first play waits. */
  let stash: ReturnType<typeof study.resume> | undefined
  /** Set at the end of a lesson, until the server has refused or the lesson is left. */
  let wantsNext = false
  /** The lesson's end has been dealt with; it counts again after a reload, or when the member practises on. */
  let hasEnded = false
  let isNextLocked = false
  let forgetBadge = () => {}

  const study = useStudy({
    asksUnlock: () => wantsNext && !!lessons.next?.lock,
    onScore: showPoints,
    onLeft: refreshCoursePage,
    onUpload({ unlock_message }) {
      forgetBadge()
      const { next } = lessons
      state.hasUnlocked = !!next?.lock && !!unlock_message
      if (!next || !state.hasUnlocked) return
      next.lock = false
      forgetBadge = page.after(badgeTime, () => (state.hasUnlocked = false))
    },
  })

  const exit = useStudyExit(study, {
    guards: study.isOpen,
    pause: () => video()?.pause(),
    isNextLocked: () => isNextLocked && lessons.next?.lock !== false,
    onExit: () => (wantsNext = false),
    onContinue() {
      hasEnded = isNextLocked = false
      video()?.seek(lessonSeconds / 2)
      void video()?.play()
    },
  })

  function hideBadges() {
    points.value = 0
    state.hasUnlocked = false
  }

  /** No study is open, and the next play is the first. */
  function startOver(lesson: { course_id: Id; id?: Id; stime?: number }) {
    const { course } = lessons
    study.prepare({
      course_id: lesson.course_id,
      course_node_id: lesson.id,
      practice_id: course.value ? (course.value.practice?.id ?? '') : knownId(page.query.practice_id),
    })
    lessonSeconds = lesson.stime ?? 0
    stash = undefined
    wantsNext = hasEnded = isNextLocked = state.hasPlayed = false
  }

  async function begin() {
    const asked = stash
    const stashed = await asked
    // Meanwhile the member may have gone on to another lesson.
    if (asked !== stash || !page.alive) return
    if (typeof stashed === 'object' && stashed.position) video()?.seek(stashed.position)
    else await create()
  }

  async function create() {
    hideBadges()
    // Who has only now become a member of the course gets other locks and counts.
    if ((await study.create()) && !lessons.isMember && page.alive) await lessons.course.run()
  }

  /** True when the study is over. Else the video stands still, so that no second goes uncounted. */
  async function leave() {
    const outcome = await study.leave()
    if (!page.alive) return false
    if (outcome === 'refused') {
      wantsNext = false
      isNextLocked = true
      exit.showStudyModal()
    }
    if (outcome === 'failed') video()?.pause()
    return outcome === 'left'
  }

  const state = reactive({
    exit,
    points,
    hasUnlocked: false,
    hasPlayed: false,
    startOver,
    askStash() {
      stash = study.resume()
    },

    onPlay() {
      if (!state.hasPlayed) void begin()
      state.hasPlayed = true
      study.onPlay()
    },
    onPause: study.onPause,
    onTime: study.onTime,

    async leaveAtEnd() {
      study.hold()
      if (hasEnded || !study.isOpen()) return false
      hasEnded = wantsNext = true
      return leave()
    },
    leaveForAnother() {
      study.hold()
      hideBadges()
      const leaving = leave()
      video()?.seek(0)
      return leaving
    },
  })
  return state
}
