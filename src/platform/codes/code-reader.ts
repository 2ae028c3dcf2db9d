export type CodeFormat = 'qr' | 'ean8' | 'ean13'

/** The browser's own detector, where it has one. */
interface Detector {
  detect(source: CanvasImageSource): Promise<{ rawValue: string }[]>
}
interface DetectorClass {
  new (options: { formats: string[] }): Detector
  getSupportedFormats(): Promise<string[]>
}

const names: Record<CodeFormat, string> = { qr: 'qr_code', ean8: 'ean_8', ean13: 'ean_13' }

/** Reads one picture of the camera: the text of a code, or null. */
type ReadCode = (video: HTMLVideoElement) => Promise<string | null>

export async function createCodeReader(formats: CodeFormat[]): Promise<ReadCode> {
  const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass }
  const known = (await BarcodeDetector?.getSupportedFormats()) ?? []
  const wanted = formats.map((format) => names[format])
  if (BarcodeDetector && wanted.every((name) => known.includes(name))) {
    const detector = new BarcodeDetector({ formats: wanted })
    return async (video) => (await detector.detect(video))[0]?.rawValue ?? null
  }

  const { createDecoder } = await import('./code-decoder')
  const decode = createDecoder(formats)
  const canvas = document.createElement('canvas')
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  return async (video) => {
    const scale = Math.min(1, 640 / Math.max(video.videoWidth, video.videoHeight))
    canvas.width = video.videoWidth * scale
    canvas.height = video.videoHeight * scale
    context.drawImage(video, 0, 0, canvas.width, canvas.height)
    return decode(context.getImageData(0, 0, canvas.width, canvas.height))
  }
}
