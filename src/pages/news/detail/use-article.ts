import { computed, watch } from 'vue'
import { newsApi } from '@/api/NewsApi'
import { appConfig } from '@/config/app'
import { useLatest } from '@/hooks/asking/use-latest'
import type { ShareDetail } from '@/hooks/outside/share-card'
import { media } from '@/platform/pictures/media'
import { storage, usePage } from '@/shell'
import { decode, linkedQuery } from '@/utils/codes'
import { toOssUrl } from '@/utils/pictures'

/** Some links name their partner without a key: "?id=5=7". */
const barePartner = (link: string) => /\?id=[^=&]*=([^=&]*)/.exec(decode(link))?.[1]

/** An article by its id, its label or a shared link, and what friends get of it. */
export function useArticle() {
  const { query } = usePage()
  const { id = '', partner_id } = linkedQuery(query)
  // The partner of a shared link is told to the server now; one in the page's own address waits for the login.
  const sharedBy = query.q && (partner_id || barePartner(query.q))
  if (query.partner_id) storage.set('partner_member_id', query.partner_id)

  const detail = useLatest(() =>
    newsApi.getNewsDetail({ id, label: query.label || undefined, partner_id: sharedBy || undefined }),
  )
  void detail.run()

  // Without its size the poster shows the cover as a square.
  const coverSize = useLatest((url: string) => media.imageSize(url).catch(() => undefined))
  watch(
    () => detail.value?.thumb_media_url,
    (cover) => cover && coverSize.run(toOssUrl(cover)),
  )

  const shareDetail = computed((): ShareDetail => {
    // An article that was opened by its label is shared by its id, too.
    const articleId = id || (detail.value?.id ?? '')
    return {
      preview_cover_url: detail.value?.thumb_media_url ?? '',
      name: detail.value?.title ?? '',
      qr_url: `${appConfig.baseUrl}newsDetail?id=${articleId}`,
      page_url: `/pages/news/detail/index?id=${articleId}`,
    }
  })

  return { detail, coverSize, shareDetail }
}
