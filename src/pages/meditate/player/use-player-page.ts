import { computed, watch } from 'vue'
import { listOf } from '@/api/answers'
import { shortVideoApi } from '@/api/ShortVideoApi'
import { needLogin } from '@/hooks/account/need-login'
import { useLatest } from '@/hooks/asking/use-latest'
import { useEarnedPoints } from '@/hooks/study/use-earned-points'
import { useStudyExit } from '@/hooks/study/use-study-exit'
import { audio as sounds } from '@/platform/audio'
import { toast, usePage } from '@/shell'
import { useAppStore } from '@/store'
import { linkedQuery } from '@/utils/codes'
import { useAudioPlayer } from './use-audio-player'
import { useGatedAudio } from './use-gated-audio'

/** Joins the player to its page: the audio behind its gate, the points, and the question before leaving. */
export function usePlayerPage() {
  const page = usePage()
  const store = useAppStore()
  const audio = useGatedAudio()
  const { points, show: showPoints } = useEarnedPoints()

  const sound = sounds.create()
  // Its address may have run out. Heard before the player, which stops at an error.
  sound.on('error', () => state.isPlaying && source.retry())

  const player = useAudioPlayer(sound, {
    audioId: linkedQuery(page.query).id ?? '',
    recordId: () => audio.detail.value?.id,
    onScore: showPoints,
    onOpened() {
      points.value = 0
      store.setPlayLeave(false)
    },
    onLeft: () => store.setPlayLeave(true),
  })
  const { state, listening } = player
  const length = computed(() => state.length || audio.detail.value?.course_duration || 1)

  // The sound is set once: the detail is asked for at each return, and what plays then must play on.
  const source = useLatest(
    async (ali_video_id: string) => listOf(await shortVideoApi.getFollowCourse({ ali_video_id }))[0],
  )
  watch(
    () => audio.detail.value?.ali_video_id,
    (id) => id && source.run(id),
  )
  watch(
    () => source.value,
    (rendition) => rendition && player.load(rendition),
  )

  watch(
    () => !!source.value && audio.gate === 'open',
    (mayHear) => {
      if (mayHear) void player.resume()
      else if (audio.gate) player.stop()
      else player.reset()
    },
  )

  /** Nothing can play, and nothing is on its way: the sound is missing, or the gate after a login. */
  const isStuck = computed(() => !audio.detail.busy && !source.busy && (!source.value || !audio.gate))
  function askAgain() {
    const soundId = audio.detail.value?.ali_video_id
    if (soundId && !source.value) void source.run(soundId)
    if (!soundId || !audio.gate) void audio.load()
  }

  const exit = useStudyExit(listening, { guards: listening.isOpen, pause: player.pause })

  return {
    audio,
    isStuck,
    askAgain,
    player,
    length,
    points,
    exit,
    goBack: () => (listening.isOpen() ? exit.showStudyModal() : exit.leave()),
    togglePlay: () => (state.isPlaying ? player.pause() : needLogin() && player.play()),
    toggleLoop() {
      state.loops = !state.loops
      toast(state.loops ? '单曲循环' : '取消单曲循环', { icon: 'success', ms: 2000 })
    },
  }
}
