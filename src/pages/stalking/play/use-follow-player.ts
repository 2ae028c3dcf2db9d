/*
 * Joins the film, the study that records the practice and the dialog on leaving into one player.
 * Once the course has come, its study is resumed from a stash or created. From then on the video's
 * events go to the film first and to the study after it, and the end of the film finishes the
 * study and leaves.
 */
import { computed, reactive } from 'vue'
import type { FollowDetail } from '@/api/FollowCourseApi'
import { bestRendition } from '@/api/records/renditions'
import { useStudy, type StudyOptions } from '@/hooks/study/use-study'
import { useStudyExit } from '@/hooks/study/use-study-exit'
import { screen } from '@/platform/screen'
import type { Playback, PlayTime } from '@/platform/video/use-video-player'
import { onShow, usePage } from '@/shell'
import { trackSection } from './sections'
import { useFilm } from './use-film'

const doubleTapTime = 300

/** A follow-along course that is practised as a study, section by section. */
export function useFollowPlayer(
  video: () => Playback | null,
  options: Pick<StudyOptions, 'onScore' | 'onLeft'> = {},
) {
  const { id = '', node } = usePage().query
  const study = useStudy({ ...options, leavesAtFurthest: true, withoutKey: ['upload', 'leave'] })
  const film = useFilm(video, openStudy)
  const exit = useStudyExit(study, {
    guards: () => !!film.course.value,
    pause: film.pause,
    onExit: () => video()?.exitFullScreen(),
  })
  const sections = computed(() => (node === 'true' ? film.sections : []))
  // Long enough ago that the first tap can't count as the second of a pair.
  let tappedAt = -Infinity

  async function openStudy({ id: recordId, practice }: FollowDetail) {
    study.prepare({ course_id: id, practice_id: practice?.id }, recordId)
    const stash = await study.resume()
    // With 'unknown' neither branch runs: no new study is created and the film starts at 0.
    if (stash === 'none') await study.create()
    else if (stash !== 'unknown') player.startAt = stash.position
  }

  const player = reactive({
    film,
    exit,
    sections,
    src: computed(() => bestRendition(film.renditions.value ?? [])?.PlayURL ?? ''),
    startAt: 0,
    sectionIndex: 0,
    showsControls: false,

    goToSection(index: number) {
      // Has to be set here, since `trackSection` never steps back by itself when the film is sent
      // to an earlier section.
      player.sectionIndex = index
      film.playFrom(sections.value[index]!.start)
    },

    /** They belong on the `VideoView`. */
    events: {
      ...film.events,
      play() {
        film.events.play()
        study.onPlay()
      },
      pause() {
        film.events.pause()
        study.onPause()
      },
      blocked() {
        film.events.blocked()
        // The film didn't start by itself, so the member needs the controls to start it.
        player.showsControls = true
      },
      timeupdate(time: PlayTime) {
        film.events.timeupdate(time)
        study.onTime(time)
        // It moves one section per report at most, so a jump over several sections catches up over
        // the next reports.
        player.sectionIndex = trackSection(sections.value, player.sectionIndex, time.currentTime)
      },
      ended() {
        film.pause()
        // Finished before it is left, so that the leave can report the study as finished.
        study.finish()
        exit.leave()
      },
      tap() {
        const isDouble = performance.now() - tappedAt < doubleTapTime
        // A double tap clears the time, so a third quick tap begins a new pair instead of toggling
        // again.
        tappedAt = isDouble ? -Infinity : performance.now()
        if (isDouble) film.toggle()
        else player.showsControls = !player.showsControls
      },
    },
  })

  screen.keepOn(true)
  onShow(() => (player.showsControls = false))
  return player
}

export type FollowPlayer = ReturnType<typeof useFollowPlayer>
