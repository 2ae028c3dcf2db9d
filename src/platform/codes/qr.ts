import { encode } from 'uqr'
import { localFiles, type LocalFile } from '../files'
import { createCanvas, toBlob, traceBox } from '../pictures/canvas'
import { fetchPicture } from '../pictures/pictures'
import { service } from '../service'

export interface QrOptions {
  /** The width that the code is shown at, in px; the picture is drawn sharper. */
  size: number
  /** White around the code, in squares of it. */
  margin?: number
  /** A picture in the middle. */
  logo?: { src: string; width: number; height: number; border?: number; radius?: number }
}

/** Draws a text as a QR code. */
async function draw(text: string, { size, margin = 1, logo }: QrOptions): Promise<LocalFile> {
  // A covered middle needs a code that can spare it.
  const { data, size: squares } = encode(text, { border: margin, ecc: logo ? 'H' : 'M' })
  const square = Math.ceil((size * 3) / squares)
  const width = squares * square
  const context = createCanvas(width, width)
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, width)
  context.fillStyle = '#000'
  data.forEach((row, y) =>
    row.forEach((dark, x) => dark && context.fillRect(x * square, y * square, square, square)),
  )
  if (logo) await drawLogo(context, logo, width / size)
  const blob = await toBlob(context)
  return localFiles.add(new File([blob], 'qrcode.png', { type: blob.type }), { width, height: width })
}

type Logo = NonNullable<QrOptions['logo']>

/** A code without its picture still reads, so a missing one is left out. */
async function drawLogo(context: CanvasRenderingContext2D, logo: Logo, scale: number) {
  const { src, width, height, border = 4, radius = 6 } = logo
  const picture = await fetchPicture(src).catch(() => null)
  if (!picture) return
  const middle = context.canvas.width / scale / 2
  context.scale(scale, scale)
  context.translate(middle - width / 2, middle - height / 2)
  context.fillStyle = '#fff'
  traceBox(context, [-border, -border, width + border * 2, height + border * 2], radius + border)
  context.fill()
  traceBox(context, [0, 0, width, height], radius)
  context.clip()
  context.drawImage(picture, 0, 0, width, height)
}

export const qr = service({ draw })
