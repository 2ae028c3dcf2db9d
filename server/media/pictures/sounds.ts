/*
 * Draws the pictures that go with the sounds, each as a run of SVG elements in a string without a
 * root svg element. A scene lays its gradient down first and then paints from back to front, so
 * the order of the joined strings decides what covers what. Nearly all lengths are shares of the
 * canvas or of its shorter side, which lets one drawing fit tall and wide pictures. The canvas
 * carries all that varies: it picks the colours through inTurn and supplies the random numbers for
 * stars, raindrops and trees. The scenes are offered both by name and through one function that
 * chooses among them.
 */
import { fade, hill, inTurn, lotus, type Canvas } from './scenes.ts'

type Sky = readonly [from: string, to: string]

/**
 * Only night uses these; the other scenes hand ground colours of their own.
 */
const skies: readonly Sky[] = [
  ['#1F4E5F', '#7DB8B3'],
  ['#3B3F6B', '#A9A3D1'],
  ['#2A5A6E', '#E7B9A2'],
  ['#25616A', '#B9DDD0'],
  ['#4A3F66', '#DDA9B0'],
]

/** The tracks of an album share a scene: each has another of its skies. */
function ground(canvas: Canvas, ...skies: Sky[]) {
  // The parameter hides the list of the same name above, so night has to pass that list in.
  const [from, to] = inTurn(canvas, skies)
  // The rectangle finds its gradient by the id n, so the name given to fade and the one in the
  // fill must change together.
  return `<defs>${fade('n', from, to)}</defs><rect width="${canvas.width}" height="${canvas.height}" fill="url(#n)"/>`
}

/** Where the one thing of a scene stands. */
const aside = (canvas: Canvas) => canvas.width * inTurn(canvas, [0.5, 0.34, 0.64])

function stars({ width, height, chance }: Canvas, count: number) {
  // Stars keep to the upper 60 percent of the picture. On a shorter side of 500 this is 3, and a
  // chance of 0.5 gives a radius of 3 * (0.5 + 0.5) = 3.
  const size = Math.min(width, height) * 0.006
  return Array.from(
    { length: count },
    () =>
      `<circle cx="${(width * chance()).toFixed(1)}" cy="${(height * 0.6 * chance()).toFixed(1)}" r="${(size * (0.5 + chance())).toFixed(1)}" fill="#fff" opacity=".7"/>`,
  ).join('')
}

/**
 * These are filled discs, not outlines, so they add up towards the middle. Three of them at 0.08
 * cover the centre with 1 - 0.92 ** 3, about 22 percent white, which makes a glow that fades
 * outwards in steps.
 */
const rings = (x: number, y: number, radii: number[], opacity = 0.08) =>
  radii.map((r) => `<circle cx="${x}" cy="${y}" r="${r}" fill="#fff" opacity="${opacity}"/>`).join('')

/** Night over still water; `across` is where the moon stands. */
export function night(canvas: Canvas, across = 0.5) {
  const { width, height } = canvas
  const size = Math.min(width, height)
  const x = width * across
  const y = height * 0.42
  return (
    ground(canvas, ...skies) +
    stars(canvas, 14) +
    rings(x, y, [size * 0.42, size * 0.32, size * 0.24]) +
    `<circle cx="${x}" cy="${y}" r="${size * 0.16}" fill="#FFF6E6" opacity=".92"/>` +
    hill(canvas, 0.74, 0.03, '#ffffff22') +
    hill(canvas, 0.84, 0.03, '#ffffff2e') +
    lotus(x, height * 0.93, size * 0.17, '#fff', 0.9)
  )
}

function rain(canvas: Canvas) {
  const { width, height, chance } = canvas
  const size = Math.min(width, height)
  const x = aside(canvas)
  const y = height * 0.34
  // All drops go into one path, so they share a single stroke. On a shorter side of 500 a drop
  // runs 8 to the left and 35 down, and it starts between 42 and 82 percent of the height.
  const drops = Array.from({ length: 26 }, () => {
    const left = width * chance()
    const top = height * (0.42 + 0.4 * chance())
    return `M${left.toFixed(1)} ${top.toFixed(1)}l${(-size * 0.016).toFixed(1)} ${(size * 0.07).toFixed(1)}`
  })
  // The index moves the middle ripple down: the three lie at 0.88, 0.92 and 0.88 of the height.
  // Each is a pair, the inner ellipse half as large as the outer.
  const ripples = [0.2, 0.5, 0.78].map(
    (at, index) =>
      `<ellipse cx="${width * at}" cy="${height * (0.88 + 0.04 * (index % 2))}" rx="${size * 0.12}" ry="${size * 0.026}"/><ellipse cx="${width * at}" cy="${height * (0.88 + 0.04 * (index % 2))}" rx="${size * 0.06}" ry="${size * 0.013}"/>`,
  )
  // Three arcs from left to right. Their vertical steps, -0.195, -0.02 and 0.215, add up to 0, so
  // the last arc ends level with the start and the closing z draws a flat underside. Whoever
  // changes one arc must balance the others.
  const cloud = `M${x - size * 0.24} ${y + size * 0.1}a${size * 0.1} ${size * 0.1} 0 0 1 ${size * 0.03} ${-size * 0.195}a${size * 0.15} ${size * 0.15} 0 0 1 ${size * 0.28} ${-size * 0.02}a${size * 0.108} ${size * 0.108} 0 0 1 ${size * 0.15} ${size * 0.215}z`
  return (
    ground(
      canvas,
      ['#31506B', '#8FB6C4'],
      ['#3E4A6E', '#B3A9CE'],
      ['#2F5F63', '#A9CDBF'],
      ['#55576B', '#D6B8A8'],
    ) +
    `<circle cx="${x + size * 0.16}" cy="${y - size * 0.08}" r="${size * 0.12}" fill="#FFF6E6" opacity=".5"/>` +
    `<path d="${cloud}" fill="#fff" opacity=".92"/>` +
    `<path d="${drops.join('')}" stroke="#fff" stroke-width="${size * 0.008}" stroke-linecap="round" opacity=".55"/>` +
    `<g fill="none" stroke="#fff" stroke-width="${size * 0.007}" opacity=".6">${ripples.join('')}</g>`
  )
}

function mist(canvas: Canvas) {
  const { width, height } = canvas
  const size = Math.min(width, height)
  // The pale band from 0.6 to 0.68 of the height is painted between the second and the third hill.
  // It therefore veils the two far hills and leaves the near ones in full colour.
  return (
    ground(canvas, ['#F7D9C4', '#F9EFE2'], ['#DDE4F2', '#F5EEF2'], ['#D6ECE6', '#F6F6E8']) +
    `<circle cx="${width * 0.64}" cy="${height * 0.34}" r="${size * 0.13}" fill="#fff" opacity=".85"/>` +
    hill(canvas, 0.46, 0.1, '#C9D9D2') +
    hill(canvas, 0.6, 0.08, '#8FBDB6') +
    `<rect y="${height * 0.6}" width="${width}" height="${height * 0.08}" fill="#fff" opacity=".28"/>` +
    hill(canvas, 0.74, 0.07, '#4F938F') +
    hill(canvas, 0.88, 0.04, '#2B6E6E')
  )
}

function sea(canvas: Canvas) {
  const { width, height } = canvas
  const size = Math.min(width, height)
  const x = aside(canvas)
  // One swell is long wide: a q bows upwards and the t after it mirrors that curve downwards. Four
  // swells span twice the width, so the wave still reaches the right edge after being moved left
  // by shift. At a width of 800 and a shift of 0.75 it runs from -300 to 1300. A shift below 0
  // would leave a gap on the left, one above 2 a gap on the right.
  const wave = (top: number, shift: number, fill: string) => {
    const long = width / 2
    const rise = size * 0.035
    const start = -long * shift
    const crests = Array.from({ length: 4 }, () => `q${long / 4} ${-rise} ${long / 2} 0t${long / 2} 0`).join(
      '',
    )
    return `<path fill="${fill}" d="M${start} ${height * top}${crests}V${height}H${start}Z"/>`
  }
  // Each wave is filled down to the bottom edge, so they must come from the highest to the lowest.
  // The first one, at 0.6, also hides the lower part of the sun, whose centre is at 0.56.
  return (
    ground(canvas, ['#2E6F8E', '#F3C9A8'], ['#3D3F6E', '#E0A9B4'], ['#2C7A86', '#F6E3B8']) +
    rings(x, height * 0.56, [size * 0.34, size * 0.26], 0.12) +
    `<circle cx="${x}" cy="${height * 0.56}" r="${size * 0.18}" fill="#FFF1DC" opacity=".95"/>` +
    wave(0.6, 0.3, '#7FB9BF') +
    wave(0.7, 0.75, '#4E9AA8') +
    wave(0.8, 0.15, '#2F7C8E') +
    wave(0.9, 0.6, '#1F6276')
  )
}

/** A singing bowl, still sounding. */
function bowl(canvas: Canvas) {
  const { width, height } = canvas
  const size = Math.min(width, height)
  const x = width / 2
  const y = height * 0.58
  const half = size * 0.24
  // The light ellipse covers the straight top of the body, and the darker one on it is smaller and
  // set 0.03 of half lower. That leaves a rim of 0.10 of half at the back and 0.04 in front.
  return (
    ground(canvas, ['#5B4B78', '#D9A9A0'], ['#2F5F63', '#B9D6C3'], ['#6B4A4A', '#E8C29A']) +
    rings(x, y - size * 0.1, [size * 0.46, size * 0.36, size * 0.27], 0.09) +
    `<path d="M${x - half} ${y}Q${x - half * 0.96} ${y + half * 1.05} ${x - half * 0.4} ${y + half * 1.05}H${x + half * 0.4}Q${x + half * 0.96} ${y + half * 1.05} ${x + half} ${y}Z" fill="#E8B45E"/>` +
    `<path d="M${x - half * 0.86} ${y + half * 0.42}Q${x} ${y + half * 0.62} ${x + half * 0.86} ${y + half * 0.42}" fill="none" stroke="#C98E3E" stroke-width="${size * 0.012}"/>` +
    `<ellipse cx="${x}" cy="${y}" rx="${half}" ry="${half * 0.24}" fill="#F6D79A"/><ellipse cx="${x}" cy="${y + half * 0.03}" rx="${half * 0.88}" ry="${half * 0.17}" fill="#B97F38"/>` +
    `<path d="M${x + half * 0.55} ${y - half * 0.1}L${x + half * 1.35} ${y - half * 0.95}" stroke="#7A4E38" stroke-width="${size * 0.035}" stroke-linecap="round"/>` +
    `<ellipse cx="${x}" cy="${y + half * 1.12}" rx="${half * 0.9}" ry="${half * 0.12}" fill="#3D2F57" opacity=".35"/>`
  )
}

function forest(canvas: Canvas) {
  const { width, height, chance } = canvas
  const size = Math.min(width, height)
  const row = (base: number, tall: number, fill: string) => {
    // About seven trees to a stretch as long as the shorter side: 7 for a square, 12 for 16 by 9.
    // One more than count is drawn, because the first stands about the left edge and the last
    // about the right one.
    const count = Math.round((width / size) * 7)
    const trees = Array.from({ length: count + 1 }, (_, index) => {
      const x = (width * (index + 0.6 * (chance() - 0.5))) / count
      const h = size * tall * (0.75 + 0.5 * chance())
      const y = height * base
      return `M${x.toFixed(1)} ${(y - h).toFixed(1)}l${(h * 0.26).toFixed(1)} ${h.toFixed(1)}h${(-h * 0.52).toFixed(1)}z`
    })
    // The ground starts one unit above the feet of the trees, so that no thin line shows between
    // them. It is as high as the whole picture and simply runs out below it. The thick round
    // stroke blunts the tips.
    return `<path fill="${fill}" stroke="${fill}" stroke-width="${size * 0.03}" stroke-linejoin="round" d="${trees.join('')}"/><rect y="${height * base - 1}" width="${width}" height="${height}" fill="${fill}"/>`
  }
  return (
    ground(
      canvas,
      ['#CFE8DF', '#F4F6E4'],
      ['#F9E3CB', '#FBF3E2'],
      ['#D5E3F1', '#EFF5F0'],
      ['#E6E0F0', '#F6F1EC'],
    ) +
    `<circle cx="${width * 0.32}" cy="${height * 0.28}" r="${size * 0.11}" fill="#fff" opacity=".9"/>` +
    row(0.64, 0.3, '#A3CDBE') +
    row(0.78, 0.34, '#5FA596') +
    row(0.95, 0.36, '#2C7A70')
  )
}

/** Petals that open and close with the breath. */
function breath(canvas: Canvas) {
  const { width, height } = canvas
  const size = Math.min(width, height)
  const x = width / 2
  const y = height / 2
  // Each petal reaches from 0.32 of size above the origin to 0.02 below it, so the eight overlap
  // in the middle. The rotation turns about the origin, which the group below moves to the centre
  // of the picture.
  const petals = Array.from(
    { length: 8 },
    (_, index) =>
      `<ellipse transform="rotate(${index * 45})" cy="${-size * 0.15}" rx="${size * 0.105}" ry="${size * 0.17}"/>`,
  )
  // The opacity of .34 sits on the group and not on the petals, so overlapping petals merge into
  // one even shape instead of growing brighter where they cross.
  return (
    ground(canvas, ['#7C86C6', '#E6C3D3'], ['#5FA79F', '#E3EBCB'], ['#C98F7A', '#F3DDBE']) +
    rings(x, y, [size * 0.46, size * 0.38], 0.1) +
    `<g transform="translate(${x} ${y})" fill="#fff" opacity=".9"><g opacity=".34">${petals.join('')}</g><circle r="${size * 0.085}"/></g>`
  )
}

function candle(canvas: Canvas) {
  const { width, height } = canvas
  const size = Math.min(width, height)
  const x = width / 2
  const base = height * 0.8
  const half = size * 0.1
  // The middle of the glow, not the foot of the flame. Both flame paths end 0.07 of size below it,
  // at base - 0.27, just under the tip of the wick at base - 0.275.
  const flame = base - size * 0.34
  return (
    ground(canvas, ['#4A3B52', '#C98F7A'], ['#31465A', '#B9A27C'], ['#3F3A5E', '#C79AB0']) +
    rings(x, flame, [size * 0.4, size * 0.28, size * 0.17], 0.1) +
    `<ellipse cx="${x}" cy="${base}" rx="${size * 0.24}" ry="${size * 0.045}" fill="#3A2B40" opacity=".5"/>` +
    `<rect x="${x - half}" y="${base - size * 0.24}" width="${half * 2}" height="${size * 0.25}" rx="${half * 0.25}" fill="#FBEEDC"/>` +
    `<ellipse cx="${x}" cy="${base - size * 0.235}" rx="${half}" ry="${half * 0.26}" fill="#FFDDB0"/>` +
    `<path d="M${x} ${base - size * 0.24}v${-size * 0.035}" stroke="#5B4038" stroke-width="${size * 0.01}"/>` +
    `<path d="M${x} ${flame - size * 0.1}q${size * 0.075} ${size * 0.1} 0 ${size * 0.17}q${-size * 0.075} ${-size * 0.07} 0 ${-size * 0.17}z" fill="#FFD27A"/>` +
    `<path d="M${x} ${flame - size * 0.02}q${size * 0.034} ${size * 0.05} 0 ${size * 0.09}q${-size * 0.034} ${-size * 0.04} 0 ${-size * 0.09}z" fill="#fff"/>`
  )
}

export const soundScenes = { night, rain, breath, mist, candle, forest, sea, bowl }

/** What one listens to: each number has a sound of its own to look at. */
export const sound = (canvas: Canvas) =>
  inTurn(canvas, [night, rain, breath, night, mist, night, candle, forest, sea, bowl, breath, mist])(canvas)
