/*
 * Answers requests for the partner pictures with SVG drawn on the spot. The folder and file of the
 * address form a name, which is looked up first among the artwork rows and then among the
 * ready-made pieces. A row goes through compose, which sets its words beside or above a scene; a
 * piece is already a complete SVG.
 */
import { chanceOf } from '../chance.ts'
import type { Studio } from '../core.ts'
import { drawPicture } from '../media/pictures/index.ts'
import { fade, lotus } from '../media/pictures/scenes.ts'
import { appArtwork, materialArtwork, type Artwork } from './data/artwork.ts'

const deep = '#0B4A47'

const text = (words: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" ${more}>${words}</text>`

const centred = (words: string, x: number, y: number, size: number, weight = 400) =>
  text(words, x, y, size, `text-anchor="middle" font-weight="${weight}"`)

const ground = (from: string, to: string) =>
  `<defs>${fade('ground', from, to)}</defs><rect width="100%" height="100%" fill="url(#ground)"/>`

const svg = (width: number, height: number, body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" fill="${deep}" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif">${body}</svg>`

/** Upright pictures have their words above the scene, wide ones beside it; without a scene they are dark. */
function compose(
  name: string,
  { size: [width, height], subject, words: [headline, line] = ['', ''] }: Artwork,
) {
  // The scene fills what is left to the right of and below its corner. At 0 and 270 in a picture
  // of 750 by 1400 it is 750 by 1130.
  const scene = (x: number, y: number) => {
    // The number in the address comes from the name of the artwork, so different names can get
    // different scenes of one subject.
    const picture = drawPicture(
      `picture/${subject}/square-${Math.floor(chanceOf(name)() * 100)}.jpg`,
      `w_${width - x},h_${height - y}`,
    )
    return `<g transform="translate(${x} ${y})">${picture}</g>`
  }
  const light = ground('#F3FCFB', '#CDF3F0')
  if (height > width) {
    return (
      light + scene(0, 270) + centred(headline, width / 2, 136, 64, 600) + centred(line, width / 2, 200, 30)
    )
  }
  // The second line sits 68 below the headline, which starts just under half of the height: at a
  // height of 400 they are at 208 and 276.
  const words =
    text(headline, 64, height * 0.52, 68, 'font-weight="600"') + text(line, 64, height * 0.52 + 68, 36)
  // The scene begins at 54 percent of the width, and the words come last so that a long line runs
  // over it instead of under it.
  if (subject) return light + scene(Math.round(width * 0.54), 0) + words
  return `${ground(deep, '#0E8F8C')}${lotus(width * 0.8, height * 0.92, 380, '#fff', 0.25)}<g fill="#fff">${words}</g>`
}

/** The pieces that pages and posters put together themselves. */
const pieces: Record<string, string> = {
  'alliance/hhr-bg': svg(
    750,
    1400,
    ground('#F3FCFB', '#B5EAE5') + lotus(90, 1420, 330, '#fff', 0.55) + lotus(690, 1400, 240, '#fff', 0.55),
  ),
  'partner/logo': svg(92, 48, lotus(46, 26, 26, deep) + centred('Lumora', 46, 45, 18, 600)),
  'partner/title': svg(
    600,
    362,
    lotus(300, 110, 104, '#00CCC3') +
      centred('瑜伽顾问招募', 300, 236, 88, 600) +
      centred('分享热爱，也收获回报', 300, 316, 36),
  ),
  'crm/rectangle': svg(630, 630, ground('#fff', '#fff') + lotus(590, 640, 150, '#00CCC3', 0.14)),
  'crm/prompt': svg(
    630,
    260,
    ground('#fff', '#fff') +
      ['1. 保存上方二维码', '2. 打开微信“扫一扫”', '3. 从相册选择二维码，添加顾问']
        .map((step, index) => text(step, 48, 78 + index * 62, 29))
        .join(''),
  ),
}

/** Plays the host of the pictures that the partners' pages and posters are made of. */
export function artwork({ app }: Studio) {
  app.get('/cdn/base/lumora/:folder/:file', ({ req, notFound }) => {
    // The address may end in .png, yet the answer is SVG; the Content-Type header below tells the
    // browser so.
    const name = `${req.param('folder')}/${req.param('file').replace(/\.png$/, '')}`
    const row = appArtwork[name] ?? materialArtwork(name)
    const picture = row ? svg(...row.size, compose(name, row)) : pieces[name]
    if (!picture) return notFound()
    return new Response(picture, {
      headers: { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=3600' },
    })
  })
}
