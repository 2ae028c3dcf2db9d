import { computed, reactive, ref, watch, type Ref } from 'vue'
import type { PlayTime } from '@/platform/video/use-video-player'
import { onReshow, usePage } from '@/shell'
import type { OpenClass } from './use-room'

/** The coach's own player waits so many ms for the command to reach the others. */
const headStart = 200

interface Player {
  play(): unknown
  pause(): void
  seek(seconds: number): void
}

/** Keeps a player in step with the room: the coach plays and pauses, everybody else follows. */
export function useCoursewareVideo(room: OpenClass, player: Readonly<Ref<Player | null>>) {
  const page = usePage()
  const { roomStore: store, handleVideoStateChange } = room
  /** The poster covers the video. */
  const playFirst = ref(true)
  /** It stands still on this phone alone, and waits for a tap. */
  const isBlocked = ref(false)
  /** The player offers another try, and nothing may lie over it. */
  const hasFailed = ref(false)
  /** The moment at which the room's video, played without a break, stood at its beginning. */
  let begunAt = 0
  let length = Infinity

  const isPlaying = computed(() => store.coursewareVideoState === 'play')
  /** The same message twice is obeyed twice: the coach's own video may have gone back in between. */
  const told = () => store.videoMessages

  watch([player, () => store.coursewareVideoState, told], ([video, state], _, onCleanup) => {
    isBlocked.value = false
    if (!video || state === 'end') return
    video.seek(store.videoCurrentTime)
    begunAt = Date.now() - store.videoCurrentTime * 1000
    if (state !== 'pause') playFirst.value = state === 'stop'
    if (state !== 'play') video.pause()
    else if (store.isDirector) onCleanup(page.after(headStart, video.play))
    else video.play()
  })

  /** A player rests while it is hidden or blocked, and the class goes on meanwhile. */
  function catchUp() {
    if (!player.value || !isPlaying.value) return
    const seconds = (Date.now() - begunAt) / 1000
    if (seconds >= length) return events.ended()
    player.value.seek(seconds)
    player.value.play()
  }

  onReshow(catchUp)

  const events = {
    play() {
      isBlocked.value = false
      if (!hasFailed.value) return
      // The member has tried again, wherever the class is by now.
      hasFailed.value = false
      if (isPlaying.value) catchUp()
      else player.value?.pause()
    },
    blocked: () => (isBlocked.value = true),
    /** A voice message or a call has paused it on this phone alone. */
    pause: () => (isBlocked.value = isPlaying.value),
    timeupdate({ currentTime, duration }: PlayTime) {
      length = duration || Infinity
      if (store.isDirector && player.value && isPlaying.value) store.videoCurrentTime = currentTime
    },
    /** Nothing is sent: every phone comes to the end by itself, and whoever enters later is told "stop". */
    ended() {
      playFirst.value = true
      store.rewindVideo(store.isDirector ? 'stop' : 'end')
    },
  }

  return reactive({
    events,
    hasFailed,
    playFirst,
    showsPlay: computed(() => isBlocked.value || ['pause', 'stop'].includes(store.coursewareVideoState)),
    takesTaps: computed(() => store.isDirector || isBlocked.value),
    onTap() {
      if (isBlocked.value) catchUp()
      else handleVideoStateChange(isPlaying.value ? 'pause' : 'play')
    },
  })
}
