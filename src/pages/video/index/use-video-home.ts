/*
 * Feeds the video tab. Banners are fetched on creation, while each show runs the three section
 * lists anew. The playback section first needs its category, then asks for the videos in it.
 */
import { computed } from 'vue'
import { listOf } from '@/api/answers'
import type { Banner } from '@/api/types'
import { videoApi } from '@/api/VideoApi'
import { useLatest } from '@/hooks/asking/use-latest'
import { handleBannerTap } from '@/hooks/outside/content-links'
import { onShow, push } from '@/shell'
import { watchable, type Filter } from '../lists/filters'

/** The banners of the tab, asked for once, and its three sections, asked for at every show. */
export function useVideoHome() {
  const material = useLatest(videoApi.videoBanner)
  void material.run()

  const videoList = useLatest(() => videoApi.getVideoList({ is_show_front: 1 }))
  const freeDataList = useLatest(() => videoApi.getVideoList({ is_free: 1 }))

  // Outlives a single run, so a failed look-up of the categories falls back on those of the last
  // show.
  let categoryList: Filter[] = []
  const playBackList = useLatest(async (): Promise<VideoPage | undefined> => {
    categoryList = (await watchable('playback')) ?? categoryList
    // Only the first category is used. With none, the list already on show is handed back instead
    // of being emptied.
    return categoryList[0] ? videoApi.getVideoList(categoryList[0].query) : playBackList.value
  })

  const sections = [
    { title: '最新视频', videos: videoList, count: 16, page: '/pages/video/all/index' },
    { title: '免费专区', videos: freeDataList, count: 2, page: '/pages/video/free/index' },
    { title: '直播回放', videos: playBackList, count: 2, page: '/pages/video/playback/index' },
  ]
  onShow(() => sections.forEach(({ videos }) => videos.run()))

  return { banner: computed(() => listOf(material.value?.content)), sections }
}

/**
 * Named because `playBackList` reads its own value inside its initializer, where TypeScript can't
 * infer the type.
 */
type VideoPage = Awaited<ReturnType<typeof videoApi.getVideoList>>

export function jumpAuth(banner: Banner) {
  // Recognised by title alone, before the general handling gets to see its link.
  if (banner.title === 'calmfield_member_auth') return push('/pages/video/auth/index')
  return handleBannerTap(banner, { mayLeaveApp: false })
}
