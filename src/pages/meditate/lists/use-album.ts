import { watch } from 'vue'
import { meditationApi } from '@/api/MeditationApi'
import { mixVideoApi } from '@/api/MixVideoApi'
import { mayPass } from '@/client/errors'
import { needLogin } from '@/hooks/account/need-login'
import { tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import { screen } from '@/platform/screen'
import { onShow, toast, usePage } from '@/shell'
import { useAppStore } from '@/store'

/** An album with its audios. Whether a visitor may collect it is left to the server. */
export function useAlbum() {
  const store = useAppStore()
  const { id = '' } = usePage().query
  const mark = { course_id: Number(id), course_type: 4 } as const
  const album = useLatest(() => meditationApi.getCateogryDetail({ id }))
  const isCollected = useLatest(async () => !!(await mixVideoApi.isCollect(mark))?.status)
  const [, once] = useBusy()

  async function toggleCollect() {
    // A visitor's status may be refused, and the collecting not.
    const collects = !(store.isLogin ? await isCollected.needed() : isCollected.value)
    await (collects ? mixVideoApi.getCollect(mark) : mixVideoApi.getUnCollect(mark))
    isCollected.value = collects
    toast(collects ? '收藏成功' : '取消收藏成功')
  }

  /** A visitor whom the server has refused learns what is missing. */
  function onFailure(error: unknown) {
    if (mayPass(error) || needLogin()) tellRefusal(error)
  }

  onShow(() => {
    screen.lockPortrait()
    if (isCollected.failed) void isCollected.retry()
  })
  void album.run()
  watch(
    () => store.isLogin,
    () => isCollected.run(),
    { immediate: true },
  )

  return { album, isCollected, toggleCollect: () => once(toggleCollect).catch(onFailure) }
}
