import { onUnmounted, reactive, ref, watch } from 'vue'
import { watchStatuses, type RecordedVideo, type WatchStatus } from '@/api/records/videos'
import { videoApi } from '@/api/VideoApi'
import { noteFailure } from '@/hooks/asking/failures'
import { useLatest } from '@/hooks/asking/use-latest'
import { createReporter } from '@/hooks/study/reporter'
import { unsentReports } from '@/hooks/study/unsent-reports'
import { useEarnedPoints } from '@/hooks/study/use-earned-points'
import { useStudyExit } from '@/hooks/study/use-study-exit'
import { phone } from '@/shell'
import { useAppStore } from '@/store'
import { usePlayGate } from './use-play-gate'
import { useWatching } from './use-watching'

export interface PlaybackOptions {
  /** Each new record of it is checked anew. */
  video: () => RecordedVideo
  isGift?: boolean
  partnerId?: string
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
export function usePlayback({ video, isGift, partnerId, player, onEnd }: PlaybackOptions) {
  const store = useAppStore()
  const reachPercent = useSetting('watch_reach_progress')
  const noticeMinutes = useSetting('practice_push_rate')
  const earned = useEarnedPoints()

  const report = createReporter()

  const watching = useWatching({
    async send(record, isLast) {
      const body = { video_id: video().id, ...record }
      const sitting = `video ${body.video_id} ${body.start_watch_time}`
      // An older report of it must not follow this one.
      unsentReports.drop(sitting)
      const answer = await report(() => videoApi.watchRecord(body), { lastOf: isLast ? sitting : undefined })
      earned.show(answer?.score)
    },
    seek: (seconds) => player()?.seek(seconds),
    reachPercent: () => reachPercent.value,
  })

  const paused = useLatest(() => unsentReports.thenAsk(() => videoApi.watchPauses({ video_id: video().id })))
  watch(() => paused.value, watching.restore)

  const gate = usePlayGate({ video, isGift, partnerId, onAnswer: paused.run })
  watch(video, gate.check, { immediate: true })
  // A player that is taken away tells of no pause.
  watch(() => gate.rendition?.PlayURL, watching.pause)
  watch(() => store.isLogin, watching.forget)

  /** What the member has answered to the question before leaving. */
  let lastStatus: WatchStatus | undefined
  const exit = useStudyExit(
    {
      hold: watching.pause,
      progress: () => ({ ...watching.progress(), noticeTime: (noticeMinutes.value ?? 1) * 60 }),
      keep: () => (lastStatus = watchStatuses.watching),
      settle: () => (lastStatus = watchStatuses.abandoned),
    },
    {
      guards: () => !gate.notice && watching.hasBegun(),
      pause: () => player()?.pause(),
      onExit() {
        lastStatus ??= exit.progress.isEnd ? watchStatuses.completed : watchStatuses.abandoned
      },
    },
  )
  onUnmounted(() => watching.leave(lastStatus))

  return reactive({
    gate,
    exit,
    points: earned.points,
    onPlay() {
      if (!watching.hasBegun()) earned.points.value = 0
      watching.play()
    },
    onPause: watching.pause,
    onTime: watching.timeUpdate,
    onEnded() {
      watching.end()
      if (phone.os === 'android') gate.shut()
      onEnd()
    },
  })
}
