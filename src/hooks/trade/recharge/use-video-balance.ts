import { computed, reactive, watch } from 'vue'
import { videoMemberApi } from '@/api/VideoMemberApi'
import { onShow } from '@/shell'
import { useAppStore } from '@/store'
import { useLatest } from '../../asking/use-latest'

/** The member's video points and viewing days, asked for at every show and after a login. */
export function useVideoBalance() {
  const store = useAppStore()
  const detail = useLatest(async () => (store.isLogin ? videoMemberApi.getUserDetail() : undefined))

  onShow(() => void detail.run())
  watch(
    () => store.isLogin,
    () => {
      detail.value = undefined
      void detail.run()
    },
  )

  return reactive({
    points: computed(() => Number(detail.value?.account?.points ?? 0)),
    days: computed(() => Number(detail.value?.account?.days_remaining ?? 0)),
    expiring: computed(() => Number(detail.value?.expired_points ?? 0)),
    /** Nothing is known yet. */
    isComing: computed(() => !detail.answered && !detail.failed),
    refresh: () => detail.run(),
  })
}
