/** Older phones have neither `OffscreenCanvas` nor `roundRect`. */
export function createCanvas(width: number, height: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  return canvas.getContext('2d')!
}

export const toBlob = ({ canvas }: CanvasRenderingContext2D, type = 'image/png', quality?: number) =>
  new Promise<Blob>((done, fail) =>
    canvas.toBlob((blob) => (blob ? done(blob) : fail(new Error('The picture is too large'))), type, quality),
  )

/** Begins a path: a box with round corners, to be filled, stroked or clipped to. */
export function traceBox(
  context: CanvasRenderingContext2D,
  [left, top, width, height]: [number, number, number, number],
  corner: number,
) {
  const radius = Math.max(0, Math.min(corner, width / 2, height / 2))
  const [right, bottom] = [left + width, top + height]
  context.beginPath()
  context.moveTo(left + radius, top)
  context.arcTo(right, top, right, bottom, radius)
  context.arcTo(right, bottom, left, bottom, radius)
  context.arcTo(left, bottom, left, top, radius)
  context.arcTo(left, top, right, top, radius)
  context.closePath()
}
