import { chanceOf, pick } from '../chance.ts'
import { figure, looksOf, poseNames } from './figure.ts'

export function drawPicture(path: string, process = '') {
  // A side that isn't named gives NaN and so 0, which lets the defaults in: `,w_400` alone makes
  // 400 by 300.
  const asked = (side: string) => Number(new RegExp(`[,/]${side}_(\\d+)`).exec(process)?.[1]) || 0
  const width = asked('w') || asked('h') || 800
  const height = asked('h') || Math.round(width * 0.75)
  const chance = chanceOf(path)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="#DFF3F0"/>${figure(pick(chance, poseNames), looksOf(chance), width / 2, height * 0.95, height * 0.8)}</svg>`
}
