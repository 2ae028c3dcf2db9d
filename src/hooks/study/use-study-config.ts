import { reactive } from 'vue'
import type { shortVideoApi } from '@/api/ShortVideoApi'
import { noteFailure } from '../asking/failures'

/** When a study is long enough to be kept, and when it is complete. The usual values hold until the server's come. */
export function useStudyConfig(ask: typeof shortVideoApi.noticeConfig) {
  const config = reactive({
    /** Seconds. */
    noticeTime: 60,
    /** Percent. */
    completeRate: 80,
    isEnough: (practised: number, duration: number): boolean =>
      duration > 0 && practised >= (duration * config.completeRate) / 100,
  })

  ask().then((answer) => {
    if (answer?.practice_push_time != null) config.noticeTime = answer.practice_push_time * 60
    if (answer?.study_complete_rate != null) config.completeRate = answer.study_complete_rate
  }, noteFailure)

  return config
}
