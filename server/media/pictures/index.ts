import { chanceOf } from '../../chance.ts'
import { icon } from './icons.ts'
import { banner } from './posters.ts'
import { product } from './products.ts'
import { qrCode } from './qr-code.ts'
import { card, course, logo, moment, portrait, studio, type Canvas } from './scenes.ts'
import { sound } from './sounds.ts'

type Scene = (canvas: Canvas) => string

/** What a folder's pictures show, and their shape when no size is asked for. The first that fits counts. */
const folders: [name: RegExp, scene: Scene, width: number, height: number][] = [
  [/qrcode/, qrCode, 400, 400],
  [/logo/, logo, 400, 400],
  [/avatar|coach|user|member/, portrait, 400, 400],
  [/banner/, banner, 1050, 480],
  [/icon/, icon, 200, 200],
  [/product/, product, 400, 400],
  [/card|coupon|vip/, card, 690, 400],
  [/hall|studio/, studio, 800, 600],
  [/meditat|music|audio|sleep/, sound, 600, 600],
  [/course|video|lesson|stalking/, course, 800, 600],
  [/^/, moment, 800, 600],
]

/** One calm style for every picture of the demo. The same path always gives the same one. */
export function drawPicture(path: string, process = ''): string {
  const folder = path.slice(0, path.lastIndexOf('/') + 1)
  const [, scene, ownWidth, ownHeight] = folders.find(([name]) => name.test(folder)) ?? folders.at(-1)!
  const asked = (side: string) =>
    Math.min(2000, Number(new RegExp(`\\b${side}_(\\d+)`).exec(process)?.[1]) || 0)
  const width = asked('w') || Math.round((asked('h') * ownWidth) / ownHeight) || ownWidth
  const height = asked('h') || Math.round((width * ownHeight) / ownWidth)
  // Neighbours of a list differ by their number; a name without one falls where it falls.
  const turn = Number(/(\d+)\D*$/.exec(path)?.[1] ?? Math.floor(chanceOf(path)() * 120))
  const body = scene({ path, width, height, chance: chanceOf(path), turn })
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`
}
