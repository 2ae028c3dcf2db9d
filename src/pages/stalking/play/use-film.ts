/*
 * Loads the course that the page's `id` names, then the renditions of its video, and keeps the
 * playing state in one reactive object. Commands such as `pause` change that state and the
 * playback together, while `events` carry what the video reports back into the same fields. The
 * playback is fetched anew by `video()` for each command, as it may still be null.
 */
import { computed, reactive } from 'vue'
import { listOf, recordOf } from '@/api/answers'
import { followCourseApi, type FollowDetail } from '@/api/FollowCourseApi'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { useLatest } from '@/hooks/asking/use-latest'
import type { Playback, PlayTime } from '@/platform/video/use-video-player'
import { push, usePage } from '@/shell'
import { sectionsOf } from './sections'

/** The film of the follow-along course that a player's address names, and how it plays. */
export function useFilm(video: () => Playback | null, onCourse?: (course: FollowDetail) => void) {
  const page = usePage()

  const renditions = useLatest(async (ali_video_id: string) =>
    listOf(await shortVideoApi.getFollowCourse({ ali_video_id })),
  )
  const course = useLatest(async () => {
    const answer = recordOf(await followCourseApi.getDetail(page.query.id ?? ''))
    // The page may have gone while the answer was on its way; then no title is set, no renditions
    // are asked for and `onCourse` isn't called.
    if (!answer || !page.alive) return undefined
    page.title = answer.name
    // Not awaited, so a slow or failed answer about the renditions doesn't hold up the course.
    void renditions.run(answer.ali_video_id)
    onCourse?.(answer)
    return answer
  })
  void course.run()

  const film = reactive({
    course,
    renditions,
    sections: computed(() => sectionsOf(course.value?.nodes)),
    /** It starts by itself. */
    isPlaying: true,
    isFull: false,
    position: 0,
    duration: 0,

    pause() {
      film.isPlaying = false
      video()?.pause()
    },
    play() {
      // A film that is still on its way starts by this once it has come.
      film.isPlaying = true
      void video()?.play()
    },
    toggle: (): void => (film.isPlaying ? film.pause() : film.play()),
    playFrom(seconds: number) {
      // Set at once, so that the position shown needn't wait for the next `timeupdate`.
      film.position = seconds
      video()?.seek(seconds)
      film.play()
    },
    castToTv(screen: 0 | 1) {
      video()?.exitFullScreen()
      film.pause()
      void push('/pages/shortvideo/tv/index', {
        video_id: course.value?.ali_video_id,
        type: 'stalking',
        screen,
      })
    },

    /** They belong on the `VideoView`. */
    events: {
      play: () => void (film.isPlaying = true),
      pause: () => void (film.isPlaying = false),
      // `play` sets the flag before the video has really started, so a blocked start has to take
      // it back.
      blocked: () => void (film.isPlaying = false),
      timeupdate({ currentTime, duration }: PlayTime) {
        Object.assign(film, { position: currentTime, duration })
      },
      fullscreenchange({ fullScreen }: { fullScreen: boolean }) {
        film.isFull = fullScreen
        if (!fullScreen) page.landscape = false
      },
    },
  })
  return film
}

export type Film = ReturnType<typeof useFilm>
