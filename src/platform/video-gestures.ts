import { ref, type Ref } from 'vue'
import { stage } from '@/shell'
import { hms } from '@/utils/time'

export interface VideoGestures {
  /** A slide to the side moves through the video. */
  progress?: boolean
  /** A double tap plays and pauses. */
  play?: boolean
  /** In full screen a slide up or down sets the brightness on the left half and the volume on the right. */
  verticalSlide?: boolean
}

/** Minutes and seconds, with hours only where there are some. */
export const playTime = (seconds: number) => hms(seconds).replace(/^00:/, '')

/** A slide over the whole width goes this far, in seconds, unless the video is shorter. */
const reach = 90

interface Slide {
  x: number
  y: number
  from: number
  to: number
  kind: 'progress' | 'volume' | 'brightness' | null
}

/** Slides over the picture, and the words that tell what they do. */
export function useVideoGestures(options: {
  video: Ref<HTMLVideoElement | null>
  gestures: () => VideoGestures
  seek: (seconds: number) => void
}) {
  const hint = ref('')
  const brightness = ref(1)
  let slide: Slide | null = null

  function start(event: PointerEvent) {
    slide = { ...stage.toLocal(event), from: 0, to: 0, kind: null }
  }

  /** The first 10 px decide what a slide does. */
  function decide(dx: number, dy: number, middle: number, video: HTMLVideoElement) {
    const { progress, verticalSlide } = options.gestures()
    if (Math.hypot(dx, dy) < 10) return
    if (Math.abs(dx) > Math.abs(dy)) {
      if (progress && video.duration) Object.assign(slide!, { kind: 'progress', from: video.currentTime })
    } else if (verticalSlide) {
      const onLeft = slide!.x < middle
      Object.assign(slide!, {
        kind: onLeft ? 'brightness' : 'volume',
        from: onLeft ? brightness.value : video.volume,
      })
    }
    if (!slide!.kind) slide = null
  }

  function move(event: PointerEvent) {
    const video = options.video.value
    if (!slide || !video) return
    const area = event.currentTarget as HTMLElement
    const { x, y } = stage.toLocal(event)
    const [dx, dy] = [x - slide.x, y - slide.y]
    const { left, width, height } = stage.rect(area)
    if (!slide.kind) {
      decide(dx, dy, left + width / 2, video)
      if (!slide?.kind) return
      area.setPointerCapture(event.pointerId)
    }
    if (slide.kind === 'progress') {
      const to = slide.from + (dx / width) * Math.min(reach, video.duration)
      slide.to = Math.min(video.duration, Math.max(0, to))
      hint.value = `${playTime(slide.to)} / ${playTime(video.duration)}`
      return
    }
    const part = Math.min(1, Math.max(0, slide.from - dy / height))
    if (slide.kind === 'volume') video.volume = part
    else brightness.value = Math.max(0.2, part)
    hint.value = `${slide.kind === 'volume' ? '音量' : '亮度'} ${Math.round(part * 100)}%`
  }

  function end(event: PointerEvent) {
    if (slide?.kind === 'progress' && event.type === 'pointerup') options.seek(slide.to)
    slide = null
    hint.value = ''
  }

  const onPointer = { pointerdown: start, pointermove: move, pointerup: end, pointercancel: end }
  return { onPointer, hint, brightness }
}
