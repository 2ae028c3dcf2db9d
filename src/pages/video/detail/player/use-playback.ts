import { computed, onUnmounted, reactive, ref, watch } from 'vue'
import { watchStatuses, type RecordedVideo, type WatchStatus } from '@/api/records/videos'
import { videoApi } from '@/api/VideoApi'
import { noteFailure } from '@/hooks/asking/failures'
import { createReporter } from '@/hooks/study/reporter'
import { unsentReports } from '@/hooks/study/unsent-reports'
import { untilAnswered } from '@/hooks/study/until-answered'
import { useEarnedPoints } from '@/hooks/study/use-earned-points'
import { useStudyExit } from '@/hooks/study/use-study-exit'
import { onReshow, phone } from '@/shell'
import { useAppStore } from '@/store'
import { wait } from '@/utils/wait'
import { usePlayGate } from './use-play-gate'
import { useWatching } from './use-watching'

/** How long the player waits for the paused record, in ms. */
const patience = 10_000

export interface PlaybackOptions {
  /** Each new record of it is checked anew. */
  video: () => RecordedVideo
  newMemberGift?: boolean
  partner_id?: string
  player: () => { pause(): void; seek(seconds: number): void } | null
  onEnd: () => void
}

/** A figure among the video site's settings; undefined until it has come, and when there is none. */
function useSetting(label: string) {
  const figure = ref<number>()
  videoApi.systemConfig(label).then((setting) => {
    const value = parseFloat(String(setting?.value))
    if (!isNaN(value)) figure.value = value
  }, noteFailure)
  return figure
}

/** Joins the gate, the watch records and the question before leaving to one player. */
export function usePlayback({ video, newMemberGift, partner_id, player, onEnd }: PlaybackOptions) {
  const store = useAppStore()
  const watchConfig = useSetting('watch_reach_progress')
  const noticeMinutes = useSetting('practice_push_rate')
  const notice_time = computed(() => (noticeMinutes.value ?? 1) * 60)
  const { points: viewScore, show: showScore } = useEarnedPoints()

  const report = createReporter()

  const watching = useWatching({
    async send(record, isLast) {
      const body = { video_id: video().id, ...record }
      const sitting = `video ${body.video_id} ${body.start_watch_time}`
      // An older report of it must not follow this one.
      unsentReports.drop(sitting)
      const answer = await report(() => videoApi.watchRecord(body), { lastOf: isLast ? sitting : undefined })
      showScore(answer?.score)
    },
    seek: (seconds) => player()?.seek(seconds),
    reachPercent: () => watchConfig.value,
  })

  /** The player waits for it: its first report would take the place of the paused record. */
  const isPlaceKnown = ref(false)
  async function findPlace() {
    const question = () => videoApi.watchPauses({ video_id: video().id })
    const restored = untilAnswered(question, () => !isPlaceKnown.value).then(watching.restore, noteFailure)
    await Promise.race([restored, wait(patience)])
    isPlaceKnown.value = true
  }
  // The same video may have been watched further on a page above.
  onReshow(() => isPlaceKnown.value && findPlace())

  const gate = usePlayGate({
    video,
    newMemberGift,
    partner_id,
    onAnswer: () => isPlaceKnown.value || findPlace(),
  })
  watch(video, gate.check, { immediate: true })
  // A player that is taken away tells of no pause.
  watch(() => gate.playUrl, watching.pause)
  watch(() => store.isLogin, watching.forget)

  /** What the member has answered to the question before leaving. */
  let palyerStatus: WatchStatus | undefined
  const exit = useStudyExit(
    {
      hold: watching.pause,
      progress: () => ({ ...watching.progress(), noticeTime: notice_time.value }),
      keep: () => (palyerStatus = watchStatuses.watching),
      settle: () => (palyerStatus = watchStatuses.abandoned),
    },
    {
      guards: () => !gate.notice && watching.hasBegun(),
      pause: () => player()?.pause(),
      onExit() {
        palyerStatus ??= exit.progress.isEnd ? watchStatuses.completed : watchStatuses.abandoned
      },
    },
  )
  onUnmounted(() => watching.leave(palyerStatus))

  return reactive({
    gate,
    isPlaceKnown,
    exit,
    viewScore,
    playVideo() {
      if (!watching.hasBegun()) viewScore.value = 0
      watching.play()
    },
    pausevideo: watching.pause,
    videoTimeUpdate: watching.timeUpdate,
    ended() {
      watching.end()
      if (phone.os === 'android') gate.shut()
      onEnd()
    },
  })
}
