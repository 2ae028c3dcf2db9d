import { layOutText, type PosterText } from '@/utils/poster-text'
import { localFiles, type LocalFile } from '../files'
import { createCanvas, toBlob, traceBox } from './canvas'
import { fetchPicture } from './pictures'

export interface Painting {
  width: number
  height: number
  /** Each is drawn over those before it. */
  views: PosterView[]
}

interface PosterImage {
  type: 'image'
  /** An address of the web, or the path of a local file. */
  url: string
  top?: number
  left?: number
  width?: number
  height?: number
  /** Degrees, around its middle. */
  deg?: number
}

interface PosterRect {
  type: 'rect'
  background: string
  top?: number
  left?: number
  width?: number
  height?: number
  borderRadius?: number
  /** The outline of a rounded one. */
  lineColor?: string
  lineWidth?: number
}

type PosterView = PosterImage | PosterRect | PosterText

type Context = CanvasRenderingContext2D

/** A painting of a phone's width is measured in points, and drawn as sharp as its screen; a wider one in pixels. */
const scaleOf = (width: number) => (width < 750 ? 3 : 1)

const fontOf = (size: number) => `${size}px 'PingFang SC', 'Noto Sans CJK SC', system-ui, sans-serif`

/** Draws a poster into a JPEG file. What couldn't be fetched is left out, and named in `missing`. */
export async function drawPoster(
  { width, height, views }: Painting,
  { quality = 0.92 } = {},
): Promise<{ file: LocalFile; missing: string[] }> {
  const urls = [...new Set(views.flatMap((view) => (view.type === 'image' ? [view.url] : [])))]
  const pictures = new Map(
    await Promise.all(urls.map(async (url) => [url, await fetchPicture(url).catch(() => null)] as const)),
  )

  const scale = scaleOf(width)
  const context = createCanvas(width * scale, height * scale)
  const { canvas } = context
  context.imageSmoothingQuality = 'high'
  context.scale(scale, scale)
  // Where a picture is missing, a JPEG would be black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  for (const view of views) {
    context.save()
    if (view.type === 'rect') drawRect(context, view)
    else if (view.type === 'text') drawText(context, view)
    else drawImage(context, view, pictures.get(view.url))
    context.restore()
  }

  const blob = await toBlob(context, 'image/jpeg', quality)
  const file = new File([blob], `lumora-${Date.now()}.jpg`, { type: blob.type })
  return {
    file: localFiles.add(file, { width: canvas.width, height: canvas.height }),
    missing: urls.filter((url) => !pictures.get(url)),
  }
}

function drawImage(context: Context, view: PosterImage, picture: CanvasImageSource | null | undefined) {
  const { left = 0, top = 0, width = 0, height = 0, deg = 0 } = view
  if (!picture) return
  context.translate(left + width / 2, top + height / 2)
  context.rotate((deg * Math.PI) / 180)
  context.drawImage(picture, -width / 2, -height / 2, width, height)
}

function drawRect(context: Context, view: PosterRect) {
  const {
    background,
    left = 0,
    top = 0,
    width = 0,
    height = 0,
    borderRadius = 0,
    lineColor,
    lineWidth = 1,
  } = view
  context.fillStyle = background
  traceBox(context, [left, top, width, height], borderRadius)
  context.fill()
  if (!borderRadius || !lineColor) return
  context.strokeStyle = lineColor
  context.lineWidth = lineWidth
  context.stroke()
}

function drawText(context: Context, view: PosterText) {
  context.textBaseline = 'top'
  const pieces = layOutText(view, (text, fontSize) => {
    context.font = fontOf(fontSize)
    return context.measureText(text).width
  })
  for (const { text, x, y, fontSize, color, width } of pieces) {
    context.font = fontOf(fontSize)
    context.fillStyle = color
    context.fillText(text, x, y)
    // Not every phone has a bold font for Chinese.
    if (view.bolder) context.fillText(text, x + 0.3, y + 0.3)
    const line = { underline: 1.2, 'line-through': 0.6, none: 0 }[view.textDecoration ?? 'none']
    if (line) context.fillRect(x - 1, y + line * fontSize, width + 3, 1)
  }
}
