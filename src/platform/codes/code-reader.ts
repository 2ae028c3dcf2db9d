// Each by its own path: the library's index brings ten more kinds of code, and 80 kB with them.
import BinaryBitmap from '@zxing/library/esm/core/BinaryBitmap'
import HybridBinarizer from '@zxing/library/esm/core/common/HybridBinarizer'
import DecodeHintType from '@zxing/library/esm/core/DecodeHintType'
import EAN13Reader from '@zxing/library/esm/core/oned/EAN13Reader'
import EAN8Reader from '@zxing/library/esm/core/oned/EAN8Reader'
import QRCodeReader from '@zxing/library/esm/core/qrcode/QRCodeReader'
import RGBLuminanceSource from '@zxing/library/esm/core/RGBLuminanceSource'

const readers = [new QRCodeReader(), new EAN13Reader(), new EAN8Reader()]
const hints = new Map([[DecodeHintType.TRY_HARDER, true]])

/** The text of the QR code or the digits of the EAN in a picture, or null. */
export function readCode({ data, width, height }: ImageData) {
  const light = new RGBLuminanceSource(new Int32Array(data.buffer), width, height)
  const picture = new BinaryBitmap(new HybridBinarizer(light))
  for (const reader of readers) {
    try {
      return reader.decode(picture, hints).getText()
    } catch {
      // It throws for a picture without such a code.
    }
  }
  return null
}
