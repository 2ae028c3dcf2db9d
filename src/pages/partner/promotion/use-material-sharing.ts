/*
 * Shares, saves or copies one material. A material with a link goes to WeChat as a web card; one
 * without is painted as a poster first, from its cover and the strip of the session's user.
 * Sharing and saving are counted as they start, copying only after it has worked.
 */
import { computed, reactive, ref } from 'vue'
import type { PromotionMaterial } from '@/api/PartnerApi'
import { useBusy } from '@/hooks/asking/use-busy'
import { savePicture } from '@/hooks/outside/save-picture'
import type { LocalFile } from '@/platform/files'
import { media } from '@/platform/pictures/media'
import { useAppStore } from '@/store'
import { sized, toOssUrl } from '@/utils/pictures'
import { sendPoster, shareToWechat, type Scene } from '../sharing/hand-out'
import { stripPoster } from '../sharing/poster'
import { usePoster } from '../sharing/use-poster'
import { copyLink, countShare, materialPosterMeasures, materialStrip } from './material'

/** The ways in which a partner passes a material on. The server counts each. */
export function useMaterialSharing(material: PromotionMaterial) {
  const store = useAppStore()
  // Computed, so that codes which reach the session later still get onto the poster.
  const strip = computed(() => materialStrip(material, store.userInfo))
  const { title, desc, link, share_link, thumb_url, cover_url } = material
  const words = { title, summary: desc || title, href: share_link ?? undefined }

  // Yields nothing without a cover. The picture's size is asked for first, because the strip
  // starts where the scaled picture ends.
  const poster = usePoster(async () => {
    const url = toOssUrl(cover_url)
    if (url) return stripPoster({ url, ...(await media.imageSize(url)) }, strip.value, materialPosterMeasures)
  })

  /** The poster of a picture stays in view until it is closed. */
  const preview = ref<LocalFile>()
  const showsPreview = ref(false)
  async function makePoster() {
    preview.value = await poster.make()
    // A material with a link can still be saved as a poster, but isn't previewed.
    showsPreview.value = !link && Boolean(preview.value)
    return preview.value
  }

  async function share(scene: Scene) {
    countShare(material)
    if (link) await shareToWechat({ ...words, scene, kind: 'web', imageUrl: sized(thumb_url, 80, 80) })
    else await sendPoster(await makePoster(), scene, words)
  }

  async function save() {
    countShare(material)
    await savePicture(await makePoster(), 'success', 'error')
  }

  // Share, save and copy go through the same `once`, so none of them starts while another is under
  // way.
  const [, once] = useBusy()
  return reactive({
    strip,
    poster,
    preview,
    showsPreview,
    share: (scene: Scene) => once(() => share(scene)),
    save: () => once(save),
    copy: () => once(() => copyLink(material)),
  })
}
