/*
 * Loads a video and, whenever its record is replaced, the first 20 comments on it. A change of
 * login fetches the record again, and the comments follow through the watcher. Collecting takes
 * another path: it edits the present record in place, so neither watcher fires.
 */
import { computed, watch } from 'vue'
import { recordOf } from '@/api/answers'
import type { Id } from '@/api/types'
import { videoApi } from '@/api/VideoApi'
import { videoMemberApi } from '@/api/VideoMemberApi'
import { appConfig } from '@/config/app'
import { noteFailure, tellRefusal } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { useLatest } from '@/hooks/asking/use-latest'
import type { ShareDetail } from '@/hooks/outside/share-card'
import { useAppStore } from '@/store'

/** A video with its comments, and what the bar above it does with it. */
export function useVideoDetail(id: Id | undefined) {
  const store = useAppStore()
  // Without an id nothing is asked, and there are no comments or share card either.
  const ask = async () => (id ? recordOf(await videoApi.getVideoById(id)) : undefined)
  const detail = useLatest(ask)
  const comments = useLatest((id: Id) => videoApi.getVideoComments({ id, size: 20, page: 1 }))

  void detail.run()
  watch(
    () => detail.value,
    (video) => video && comments.run(video.id),
  )
  watch(
    () => store.isLogin,
    () => {
      videoMemberApi.getMemberVideoInfo().catch(noteFailure)
      void detail.run()
    },
  )

  const share = computed((): ShareDetail | undefined => {
    const video = detail.value
    if (!video) return
    return {
      name: video.title,
      preview_cover_url: video.image ?? '',
      page_url: `pages/video/detail/index?id=${video.id}`,
      qr_url: `${appConfig.baseUrl}video?id=${video.id}`,
      qr_imgUrl: '',
    }
  })

  const [, once] = useBusy()

  /** Only the mark and the count change: a new record would be checked again, under the member's eyes. */
  const collectionVideo = () =>
    once(async () => {
      // Kept across the requests, so that the changes land on the record that was tapped.
      const video = detail.value
      if (!video || !store.isLogin) return
      try {
        await (video.is_collection ? videoApi.cancelCollectVideo : videoApi.collectVideo)(video.id)
        video.is_collection = !video.is_collection
        // The mark has been turned already and decides the direction: 4 becomes 5 on collecting,
        // and 0 stays 0 on cancelling.
        video.collection_number = Math.max(0, (video.collection_number ?? 0) + (video.is_collection ? 1 : -1))
      } catch (error) {
        tellRefusal(error)
      }
      // Asked after a refusal too, as the server's figures outrank the ones reckoned here. It
      // bypasses `detail.run`, which would put a new record in place; if it fails, the present
      // figures stay.
      const fresh = await ask().catch(noteFailure)
      if (!fresh) return
      video.is_collection = fresh.is_collection
      video.collection_number = fresh.collection_number
    })

  return { detail, comments, share, collectionVideo }
}
