/*
 * Draws banners by matching the file name with a poster from the content data. The poster's
 * position in the flattened list replaces the turn and so fixes colours, pose and looks. Dark
 * posters get the night scene and white words, the others a day scene and dark words. A name
 * without a poster still gets a day scene, from its own turn and without words.
 */
import { chanceOf } from '../../chance.ts'
import { posters } from '../../content/data/banners.ts'
import { figure, looksOf, type Pose } from './figure.ts'
import { lotus, outdoors, palettes, plant, type Canvas } from './scenes.ts'
import { night } from './sounds.ts'

export const letters = 'PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif'

const all = Object.values(posters).flat()
const poses: Pose[] = ['warrior', 'seat', 'bend', 'triangle', 'boat']

/** A wide picture with its words on the left. Those about rest are night scenes. */
export function banner(canvas: Canvas) {
  const name = /([^/.]+)\.\w+$/.exec(canvas.path)?.[1]
  // A missing name gives -1, and all[-1] is undefined, so the poster itself is what the next lines
  // test.
  const number = all.findIndex((poster) => poster.name === name)
  const poster = all[number]
  const turned = { ...canvas, turn: poster ? number : canvas.turn }
  return poster?.dark
    ? night(turned, 0.78) + words(canvas, poster, '#fff')
    : day(turned) + (poster ? words(canvas, poster, '#17474C') : '')
}

function day(canvas: Canvas) {
  const { width, height, turn } = canvas
  const palette = palettes[turn % palettes.length]!
  // There are five poses and five palettes, so each pose keeps one palette: number 7 gives index 2
  // in both, bend with the third palette.
  const pose = poses[turn % poses.length]!
  const size = Math.min(
    height * (pose === 'seat' || pose === 'bend' || pose === 'boat' ? 1.02 : 0.88),
    width * 0.5,
  )
  const ground = height * 0.93
  const x = width * 0.74
  // The white fade lies over the landscape but under the person, to keep the left side pale for
  // the words. Its id must differ from the "a" that outdoors defines in the same SVG.
  return (
    outdoors(canvas, palette) +
    `<defs><linearGradient id="m"><stop stop-color="#fff" stop-opacity=".6"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient></defs>` +
    `<rect width="${width * 0.6}" height="${height}" fill="url(#m)"/>` +
    plant(width * 0.97, height * 1.02, height * 0.42, '#ffffff66', -8) +
    `<ellipse cx="${x}" cy="${ground}" rx="${size * 0.52}" ry="${height * 0.035}" fill="#ffffff80"/>` +
    figure(pose, looksOf(chanceOf(`${turn}`)), x, ground, size) +
    lotus(width * 0.54, height * 0.985, height * 0.13, '#FFE3DC', 0.9)
  )
}

function words({ width, height }: Canvas, poster: (typeof all)[number], colour: string) {
  const size = height * 0.125
  const x = width * 0.062
  const lines = poster.words.split('|')
  // Centres the title lines on 43% of the height. At height 480 the size is 60, so two lines take
  // 153.6 and start at 206.4 - 76.8 = 129.6, with baselines at 183.6 and 260.4.
  const first = height * 0.43 - (lines.length * 1.28 * size) / 2
  const titles = lines.map(
    (line, index) =>
      `<text x="${x}" y="${first + size * (0.9 + 1.28 * index)}" font-size="${size}" font-weight="600">${line}</text>`,
  )
  const note = `<text x="${x}" y="${first + size * (1.28 * lines.length + 0.85)}" font-size="${size * 0.52}" opacity=".8">${poster.line}</text>`
  return `<g fill="${colour}" font-family="${letters}">${titles.join('')}${note}</g>`
}
