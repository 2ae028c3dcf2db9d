/*
 * Draws a poster to a local file, saves that to the album and tells the member how the saving
 * went. `paint` runs anew for each drawing, so the poster shows the report as it stands then.
 */
import { ref } from 'vue'
import { noteFailure } from '@/hooks/asking/failures'
import { useBusy } from '@/hooks/asking/use-busy'
import { localFiles } from '@/platform/files'
import { media } from '@/platform/pictures/media'
import { drawPoster, type Painting } from '@/platform/pictures/poster'
import { toast, usePage } from '@/shell'

/** Draws a report's poster into the phone's album: one at a time, and again after any outcome. */
export function useReportPoster(paint: () => Painting) {
  const page = usePage()
  const isDrawing = ref(false)
  const [, once] = useBusy()

  async function drawAndSave() {
    isDrawing.value = true
    const poster = await drawPoster(paint()).catch(noteFailure)
    isDrawing.value = false
    if (!poster) return
    try {
      await media.saveToAlbum(poster.file)
      toast('保存图片成功')
    } catch {
      toast('保存图片失败')
    }
    // Registered after a failed save too, so the drawn file doesn't outlive the page.
    page.onGone(() => localFiles.remove(poster.file.path))
  }

  return { isDrawing, generateImage: () => once(drawAndSave) }
}
