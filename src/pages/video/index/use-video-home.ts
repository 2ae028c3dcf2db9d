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

  const newest = useLatest(() => videoApi.getVideoList({ is_show_front: 1 }))
  const free = useLatest(() => videoApi.getVideoList({ is_free: 1 }))

  let categories: Filter[] = []
  const playback = useLatest(async (): Promise<VideoPage | undefined> => {
    categories = (await watchable('playback')) ?? categories
    return categories[0] ? videoApi.getVideoList(categories[0].query) : playback.value
  })

  const sections = [
    { title: '最新视频', videos: newest, count: 16, page: '/pages/video/all/index' },
    { title: '免费专区', videos: free, count: 2, page: '/pages/video/free/index' },
    { title: '直播回放', videos: playback, count: 2, page: '/pages/video/playback/index' },
  ]
  onShow(() => sections.forEach(({ videos }) => videos.run()))

  return { banners: computed(() => listOf(material.value?.content)), sections }
}

type VideoPage = Awaited<ReturnType<typeof videoApi.getVideoList>>

export function jumpAuth(banner: Banner) {
  if (banner.title === 'calmfield_member_auth') return push('/pages/video/auth/index')
  return handleBannerTap(banner, { mayLeaveApp: false })
}
