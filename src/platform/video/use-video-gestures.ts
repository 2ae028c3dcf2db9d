import { ref, type Ref } from 'vue'
import { stage } from '@/shell'
import { hms } from '@/utils/time'

/** Minutes and seconds, with hours only where there are some. */
export const playTime = (seconds: number) => hms(seconds).replace(/^00:/, '')

/** A slide over the whole width goes this far, in seconds, unless the video is shorter. */
const reach = 90

type Kind = 'progress' | 'volume' | 'brightness'

interface Slide {
  x: number
  y: number
  /** Unknown for the first 10 px. */
  kind?: Kind
  /** What it changes, before and now. */
  from: number
  to: number
}

const within = (most: number, value: number) => Math.min(most, Math.max(0, value))

/** Slides over the picture, and the words that tell what they do. */
export function useVideoGestures(options: {
  video: Ref<HTMLVideoElement | null>
  /** Whether a slide to the side moves through the video, and one up or down sets brightness and volume. */
  gestures: () => { progress: boolean; verticalSlide: boolean }
  seek: (seconds: number) => void
}) {
  const hint = ref('')
  const brightness = ref(1)
  let slide: Slide | null = null

  function kindOf(dx: number, dy: number, isOnLeft: boolean): Kind | undefined {
    const { progress, verticalSlide } = options.gestures()
    if (Math.abs(dx) > Math.abs(dy)) return progress ? 'progress' : undefined
    if (verticalSlide) return isOnLeft ? 'brightness' : 'volume'
  }

  function start(event: PointerEvent) {
    slide = { ...stage.toLocal(event), from: 0, to: 0 }
  }

  function move(event: PointerEvent) {
    const video = options.video.value
    if (!slide || !video?.duration) return
    const area = event.currentTarget as HTMLElement
    const { left, width, height } = stage.rect(area)
    const { x, y } = stage.toLocal(event)
    const [dx, dy] = [x - slide.x, y - slide.y]

    if (!slide.kind) {
      if (Math.hypot(dx, dy) < 10) return
      slide.kind = kindOf(dx, dy, slide.x < left + width / 2)
      if (!slide.kind) return end(event)
      const now = { progress: video.currentTime, volume: video.volume, brightness: brightness.value }
      slide.from = now[slide.kind]
      area.setPointerCapture(event.pointerId)
    }
    if (slide.kind === 'progress') {
      slide.to = within(video.duration, slide.from + (dx / width) * Math.min(reach, video.duration))
      hint.value = `${playTime(slide.to)} / ${playTime(video.duration)}`
      return
    }
    slide.to = within(1, slide.from - dy / height)
    hint.value = `${slide.kind === 'volume' ? '音量' : '亮度'} ${Math.round(slide.to * 100)}%`
    if (slide.kind === 'volume') video.volume = slide.to
    else brightness.value = Math.max(0.2, slide.to)
  }

  function end(event: PointerEvent) {
    if (slide?.kind === 'progress' && event.type === 'pointerup') options.seek(slide.to)
    slide = null
    hint.value = ''
  }

  const onPointer = { pointerdown: start, pointermove: move, pointerup: end, pointercancel: end }
  return { onPointer, hint, brightness }
}
