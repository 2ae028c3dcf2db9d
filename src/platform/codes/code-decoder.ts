/*
 * Finds a code in a picture's pixels with ZXing. The reader is set up once for the wanted formats
 * and then used for each picture, which is turned to grey, then to black and white, and searched.
 */
import {
  BarcodeFormat,
  BinaryBitmap,
  DecodeHintType,
  HybridBinarizer,
  MultiFormatReader,
  RGBLuminanceSource,
} from '@zxing/library'
import type { CodeFormat } from './code-reader'

const formatOf: Record<CodeFormat, BarcodeFormat> = {
  qr: BarcodeFormat.QR_CODE,
  ean8: BarcodeFormat.EAN_8,
  ean13: BarcodeFormat.EAN_13,
}

/** For browsers without a detector. Large, so that only a scan loads it. */
export function createDecoder(formats: CodeFormat[]) {
  const reader = new MultiFormatReader()
  reader.setHints(
    new Map<DecodeHintType, unknown>([
      [DecodeHintType.POSSIBLE_FORMATS, formats.map((format) => formatOf[format])],
      [DecodeHintType.TRY_HARDER, true],
    ]),
  )
  return ({ data, width, height }: ImageData): string | null => {
    const light = new Uint8ClampedArray(width * height)
    for (let i = 0; i < light.length; i++) {
      // The weights add up to 1, so grey stays within 0 to 255: pure green gives 150. Alpha is
      // ignored.
      light[i] = data[i * 4]! * 0.3 + data[i * 4 + 1]! * 0.59 + data[i * 4 + 2]! * 0.11
    }
    try {
      const picture = new RGBLuminanceSource(light, width, height)
      // `decodeWithState` keeps the hints set above; plain `decode` would replace them.
      return reader.decodeWithState(new BinaryBitmap(new HybridBinarizer(picture))).getText()
    } catch {
      // It throws for a picture without a code.
      return null
    }
  }
}
