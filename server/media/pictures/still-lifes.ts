/*
 * Draws objects as SVG strings: meals, tea, props, houseplants, a medal and a certificate. All but
 * the certificate are composed on a square of 100 by 100, which arranged then scales and centres
 * on a background, so their coordinates are plain numbers whatever the size of the picture. The
 * certificate works in the measures of the canvas itself and fills it. Within a drawing, later
 * pieces cover earlier ones. The meals are built once when the module loads; the canvas only
 * chooses among them.
 */
import { things } from './products.ts'
import { fade, inTurn, lotus, palettes, plant, type Canvas } from './scenes.ts'

/** Puts a drawing of 100 by 100 into the middle of a table or a wall. */
function arranged(canvas: Canvas, drawing: string) {
  const { width, height } = canvas
  const [light, wall] = inTurn(canvas, palettes)
  // The square takes the whole shorter side. On 800 by 500 the scale is 5 and the drawing moves by
  // 400 - 250 = 150 across and by 0 down.
  const scale = Math.min(width, height) / 100
  return (
    `<defs>${fade('s', light, wall, 60)}</defs><rect width="${width}" height="${height}" fill="url(#s)"/>` +
    `<g transform="translate(${width / 2 - 50 * scale} ${height / 2 - 50 * scale}) scale(${scale})">${drawing}</g>`
  )
}

const disc = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`

/** The same piece several times round the middle. */
const around = (count: number, piece: string, from = 0, over = 360) =>
  Array.from(
    { length: count },
    (_, index) => `<g transform="rotate(${from + (index * over) / count} 50 50)">${piece}</g>`,
  ).join('')

/**
 * Belongs to the square of 100 by 100 and goes first in a drawing, so that the objects stand on
 * it.
 */
const shadow = '<ellipse cx="50" cy="80" rx="40" ry="4" fill="#1B1E25" opacity=".07"/>'
/**
 * The first disc lies 1.5 to the right and 2.5 down, so only a sliver of it shows as a shadow.
 */
const plate = disc(51.5, 52.5, 39, '#1B1E2512') + disc(50, 50, 39, '#fff')
/**
 * Its foot is at 50 50, the point that around turns about, so repeated leaves fan out from the
 * middle.
 */
const leaf = (fill: string) => `<path d="M50 50Q62 32 50 19Q38 32 50 50Z" fill="${fill}"/>`

const salad =
  around(9, leaf('#6DB583')) +
  around(7, `<g transform="translate(0 6)">${leaf('#A5D38F')}</g>`, 20) +
  around(5, disc(50, 31, 4.5, '#E8695A') + disc(50, 31, 2.2, '#F5A493'), 10) +
  around(2, `<ellipse cx="50" cy="42" rx="8" ry="6" fill="#fff"/>${disc(50, 42, 3.4, '#F6C450')}`, 60)

/**
 * The end of an arc is never reached, since around divides by the number of pieces. Five slices
 * from -60 over 150 stand at -60, -30, 0, 30 and 60, not at 90.
 */
const smoothie =
  disc(50, 50, 32, '#D98BA8') +
  around(5, disc(50, 27, 6, '#FBEFC8') + disc(50, 27, 1.6, '#E3CC92'), -60, 150) +
  around(7, disc(50, 26, 3.2, '#4B4F86') + disc(53, 33, 3, '#5D62A0'), 110, 130) +
  around(6, '<path d="M45 39Q50 34 55 39L50 49Z" fill="#E8535F"/>')

const toast =
  '<rect x="25" y="27" width="50" height="46" rx="12" fill="#C9914F"/><rect x="28" y="30" width="44" height="40" rx="10" fill="#F0D29B"/>' +
  [33, 41, 49, 57]
    .map(
      (x) =>
        `<path d="M${x + 8} 34Q${x - 6} 50 ${x + 8} 66Q${x + 12} 50 ${x + 8} 34Z" fill="#B7D67E" stroke="#6FA55B"/>`,
    )
    .join('') +
  around(3, disc(50, 18, 3.6, '#E8695A'), 70, 50)

/**
 * The first three pieces stand at 0, 120 and 240 degrees. Starting the others at 60 puts them into
 * the gaps.
 */
const fruit =
  around(3, disc(50, 31, 13, '#F5A341') + disc(50, 31, 10.5, '#FCD08A') + disc(50, 31, 1.5, '#FFF3DC')) +
  around(3, disc(50, 25, 8, '#86B84F') + disc(50, 25, 3, '#EEF5D0'), 60) +
  around(3, disc(50, 46, 3, '#4B4F86'), 60)

export const food = (canvas: Canvas) =>
  arranged(canvas, plate + inTurn(canvas, [salad, smoothie, toast, fruit]))

export function tea(canvas: Canvas) {
  const clay = inTurn(canvas, ['#3B9C96', '#B9765A', '#5A74A6'])
  const pot =
    `<path d="M22 52Q6 50 10 63Q13 70 22 68M54 62Q66 60 66 47" fill="none" stroke="${clay}" stroke-width="4.500" stroke-linecap="round"/>` +
    `<path d="M26 79Q12 58 28 45H48Q64 58 50 79ZM29 43Q38 34 47 43Z" fill="${clay}"/>${disc(38, 36, 2.6, clay)}${lotus(38, 69, 13, '#fff', 0.7)}`
  const cup =
    '<path d="M66 66H90Q89 79 82 79H74Q67 79 66 66Z" fill="#fff"/><ellipse cx="78" cy="66" rx="11.500" ry="2.400" fill="#DDB265"/>' +
    '<path d="M75 59q-4-5 0-10t0-10M82 59q-4-5 0-10" fill="none" stroke="#fff" stroke-width="1.800" stroke-linecap="round"/>'
  return arranged(canvas, shadow + pot + cup)
}

/** Two of the things that the mall sells, side by side. */
export function props(canvas: Canvas) {
  // The const assertion keeps the names as literals, so the compiler can check them as keys of
  // things.
  const [behind, before] = inTurn(canvas, [
    ['bottle', 'mat'],
    ['block', 'cushion'],
    ['mat', 'block'],
    ['bottle', 'cushion'],
  ] as const)
  // At .78 a thing takes up 78 units. The one behind spans 27 to 105 across and the one before it
  // -2 to 76, so they overlap, and the second is painted over the first.
  return arranged(
    canvas,
    `${shadow}<g transform="translate(27 14) scale(.78)">${things[behind]}</g><g transform="translate(-2 22) scale(.78)">${things[before]}</g>`,
  )
}

export function houseplants(canvas: Canvas) {
  // The pot is painted after the plant and hides its foot. At size 50 the plant is placed at 63
  // and the rim of the pot at 80 - 19 = 61, so the plant begins inside the pot.
  const pot = (x: number, size: number, green: string, clay: string) =>
    plant(x, 81 - size * 0.36, size, green) +
    `<path transform="translate(${x} 80) scale(${size / 50})" d="M-11-19H11L8 0H-8Z" fill="${clay}"/>`
  const tall = inTurn(canvas, [36, 62])
  // The small plant goes to the free side: with the tall one at 36 it stands at 74, with the tall
  // one at 62 at 26.
  return arranged(
    canvas,
    shadow + pot(tall, 50, '#3B9C7E', '#fff') + pot(tall > 50 ? 26 : 74, 28, '#86BE8C', '#D9967A'),
  )
}

/** Fills the picture, as a scan would. */
export function certificate(canvas: Canvas) {
  const { path, width, height } = canvas
  const side = Math.min(width, height)
  // The first two entries are the heading and its colour; whatever follows becomes lines of text,
  // each 0.065 of the height below the one before.
  const [title, ink, ...words] = inTurn(canvas, [
    ['瑜伽教练资格证书', '#1F7F7A', '完成两百小时教练培训，考核合格，', '特授予瑜伽教练资格。'],
    ['培训结业证书', '#A9794A', '学完全部课程，并通过考核，', '准予结业。'],
    ['荣誉证书', '#B5524B', '在 Lumora 瑜伽的活动中认真投入，', '特发此证，以资鼓励。'],
  ] as const)
  // Takes the name out of the address: /abc-12.jpg gives abc. Only letters and digits match, which
  // matters because write puts its text into the SVG unescaped. Without a match the certificate
  // falls back to a general form of address.
  const name = /\/([\p{L}\p{N}]+)-\d+\./u.exec(path)?.[1]
  const write = (text: string, top: number, size: number, look = `fill="${ink}" font-weight="600"`) =>
    `<text x="${width / 2}" y="${height * top}" font-size="${side * size}" text-anchor="middle" ${look} font-family="Songti SC,Noto Serif CJK SC,serif">${text}</text>`
  const frame = (inset: number, thick: number) =>
    `<rect x="${inset}" y="${inset}" width="${width - 2 * inset}" height="${height - 2 * inset}" fill="none" stroke="${ink}" stroke-width="${thick}"/>`
  return (
    `<rect width="${width}" height="${height}" fill="#FFFBF2"/>${frame(side * 0.05, side * 0.012)}${frame(side * 0.075, side * 0.003)}` +
    lotus(width / 2, height * 0.29, side * 0.13, ink) +
    write(title, 0.44, 0.08) +
    write(name ?? '亲爱的伽人', 0.56, 0.05, 'fill="#3B3A36" font-weight="600"') +
    words.map((line, index) => write(line, 0.64 + index * 0.065, 0.036, 'fill="#6B675E"')).join('') +
    `<circle cx="${width * 0.78}" cy="${height * 0.8}" r="${side * 0.075}" fill="none" stroke="#D9534F" stroke-width="${side * 0.008}"/>` +
    lotus(width * 0.78, height * 0.8 + side * 0.035, side * 0.075, '#D9534F')
  )
}

export function medal(canvas: Canvas) {
  const [rim, face] = inTurn(canvas, [
    ['#DDA53F', '#F3C765'],
    ['#9FAEB5', '#C5D1D6'],
    ['#B9794E', '#D69C70'],
  ] as const)
  const ribbon =
    '<path d="M28 12H43L57 44H42Z" fill="#1F8A85"/><path d="M72 12H57L43 44H58Z" fill="#2BB8B0"/>'
  // The ribbon comes first, so the disc covers its lower ends: they reach down to 44, while the
  // disc begins at 62 - 25 = 37. The face is 5 smaller in radius, which leaves the rim.
  return arranged(canvas, ribbon + disc(50, 62, 25, rim) + disc(50, 62, 20, face) + lotus(50, 72, 22, '#fff'))
}
