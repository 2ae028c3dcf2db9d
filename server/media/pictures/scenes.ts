import { pick, type Chance } from '../../chance.ts'
import { figure, looksOf, poseNames, type Pose } from './figure.ts'

/** From the sky down to the nearest hill. */
export const palettes = [
  ['#FFF1E6', '#FBD9C5', '#B7DCD5', '#74BFB7', '#3B9C96'],
  ['#EAF9F6', '#C6EDE7', '#93D8D0', '#52BBB3', '#24928C'],
  ['#F5F0FB', '#E2D7F2', '#C0B3DE', '#8F97C6', '#5A74A6'],
  ['#FDF6E8', '#F6E3C3', '#CFD6B4', '#93B79F', '#5A9484'],
  ['#EDF6FB', '#CDE5F2', '#A3CFE0', '#68AEC2', '#35899B'],
] as const
type Palette = (typeof palettes)[number]

/** A picture is drawn for the size that was asked for, so nothing of it is cut off. */
export interface Canvas {
  path: string
  width: number
  height: number
  chance: Chance
  /** The number in the picture's path: neighbours of a list look different. */
  turn: number
}

export const inTurn = <const T>({ turn }: Canvas, from: readonly T[]): T => from[turn % from.length]!

const between = (chance: Chance, from: number, to: number) => from + chance() * (to - from)

export function fade(id: string, from: string, to: string, turn = 90) {
  return `<linearGradient id="${id}" gradientTransform="rotate(${turn})"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
}

/** A soft ridge across the picture, `top` being its mean height from above. */
export function hill({ width, height, chance }: Canvas, top: number, rise: number, fill: string) {
  const steps = Math.max(2, Math.round(width / height) * 2)
  const at = (step: number) =>
    [(width * step) / steps, height * (top + between(chance, -rise, rise))] as const
  let line = `M0 ${height}V${(height * top).toFixed(1)}`
  for (let step = 1; step <= steps; step++) {
    const [x, y] = at(step)
    const [middle, crest] = at(step - 0.5)
    line += `Q${middle.toFixed(1)} ${crest.toFixed(1)} ${x.toFixed(1)} ${y.toFixed(1)}`
  }
  return `<path fill="${fill}" d="${line}V${height}Z"/>`
}

export function outdoors(canvas: Canvas, [sky, low, far, middle, near]: Palette) {
  const { width, height, chance } = canvas
  const size = Math.min(width, height)
  const sun = `<circle cx="${width * between(chance, 0.2, 0.8)}" cy="${height * between(chance, 0.22, 0.36)}" r="${size * 0.13}" fill="#fff" opacity=".75"/>`
  return `<defs>${fade('a', sky, low)}</defs><rect width="${width}" height="${height}" fill="url(#a)"/>${sun}${hill(canvas, 0.52, 0.08, far)}${hill(canvas, 0.64, 0.06, middle)}${hill(canvas, 0.8, 0.03, near)}`
}

/** A leafy stem from a point on the ground, leaning to one side. */
export function plant(x: number, y: number, size: number, fill: string, lean = 0) {
  const leaves = [-62, -34, -8, 20, 48].map((turn, index) => {
    const long = size * (index % 2 ? 1 : 0.8)
    return `<path transform="rotate(${turn + lean})" d="M0 0Q${long * 0.2} ${-long * 0.55} 0 ${-long}Q${-long * 0.2} ${-long * 0.55} 0 0Z"/>`
  })
  return `<g transform="translate(${x} ${y})" fill="${fill}">${leaves.join('')}</g>`
}

export function lotus(x: number, y: number, size: number, fill: string, opacity = 1) {
  const petals = [-64, 64, -34, 34, 0].map(
    (turn, index) =>
      `<path opacity="${0.55 + index * 0.09}" transform="rotate(${turn})" d="M0 0Q${size * 0.34} ${-size * 0.5} 0 ${-size}Q${-size * 0.34} ${-size * 0.5} 0 0Z"/>`,
  )
  return `<g transform="translate(${x} ${y})" fill="${fill}" opacity="${opacity}">${petals.join('')}</g>`
}

const low: Pose[] = ['seat', 'bend', 'dog', 'cobra', 'boat']

/** Somebody practising, as large as the picture allows. */
function practice(canvas: Canvas, ground: number) {
  const { width, height, chance } = canvas
  const pose = inTurn(canvas, poseNames)
  const size = Math.min(height * (low.includes(pose) ? 0.86 : 0.66), width * 0.95)
  return figure(pose, looksOf(chance), width / 2, ground, size)
}

function mat({ width, height }: Canvas, ground: number, fill: string) {
  const half = Math.min(width * 0.4, height * 0.56)
  return `<ellipse cx="${width / 2}" cy="${ground}" rx="${half}" ry="${height * 0.035}" fill="${fill}"/>`
}

export function course(canvas: Canvas) {
  return canvas.turn % 3 === 1 ? studio(canvas, true) : park(canvas)
}

function park(canvas: Canvas) {
  const { width, height, chance } = canvas
  const palette = inTurn(canvas, palettes)
  const ground = height * 0.9
  const side = chance() < 0.5 ? 0.06 : 0.94
  return (
    outdoors(canvas, palette) +
    plant(width * side, height, height * 0.34, '#ffffff55') +
    mat(canvas, ground, '#ffffff88') +
    practice(canvas, ground)
  )
}

/** A bright room with an arched window: with somebody on the mat, or waiting for the class. */
export function studio(canvas: Canvas, inUse = canvas.turn % 3 === 2) {
  const { width, height } = canvas
  const palette = inTurn(canvas, palettes)
  const [light, wall, far, middle, near] = palette
  const floor = height * 0.74
  const sill = floor - height * 0.07
  const half = Math.min(width * 0.3, height * 0.36)
  const x = width / 2
  const top = height * 0.1
  const arch = `M${x - half} ${sill}V${top + half}A${half} ${half} 0 0 1 ${x + half} ${top + half}V${sill}Z`
  const potX = x - half * 1.42
  const potY = floor + height * 0.02
  const lamp = (at: number, long: number) =>
    `<path d="M${at} 0V${height * long}" stroke="${near}" stroke-width="${height * 0.006}"/><path transform="translate(${at} ${height * long})" d="M${-height * 0.05} ${height * 0.05}A${height * 0.05} ${height * 0.05} 0 0 1 ${height * 0.05} ${height * 0.05}Z" fill="${near}"/>`
  const ground = height * 0.89
  return (
    `<defs>${fade('w', wall, light)}${fade('f', '#EBD8C3', '#F4E7D8')}<clipPath id="c"><path d="${arch}"/></clipPath></defs>` +
    `<rect width="${width}" height="${height}" fill="url(#w)"/><g clip-path="url(#c)">${outdoors(canvas, palette)}</g>` +
    `<path d="${arch}M${x} ${top}V${sill}M${x - half} ${top + half}H${x + half}" fill="none" stroke="#fff" stroke-width="${height * 0.016}"/>` +
    `<rect y="${floor}" width="${width}" height="${height - floor}" fill="url(#f)"/><rect y="${floor - height * 0.015}" width="${width}" height="${height * 0.015}" fill="#fff"/>` +
    lamp(x + half * 1.3, 0.2) +
    lamp(x + half * 1.62, 0.3) +
    plant(potX, potY, height * 0.28, near) +
    `<path transform="translate(${potX} ${potY})" d="M${-height * 0.05} 0H${height * 0.05}L${height * 0.035} ${height * 0.09}H${-height * 0.035}Z" fill="#fff"/>` +
    (inUse ? mat(canvas, ground, middle) + practice(canvas, ground) : mats(canvas, floor, [far, middle, far]))
  )
}

/** Mats laid out for a class, seen from the door. */
function mats({ width, height }: Canvas, floor: number, colours: string[]) {
  const near = height * 0.95
  const far = floor + height * 0.07
  const half = Math.min(width, height * 1.6) * 0.09
  return colours
    .map((colour, index) => {
      const x = width / 2 + (index - 1) * half * 3
      const back = width / 2 + (index - 1) * half * 2.3
      return `<path fill="${colour}" d="M${x - half} ${near}H${x + half}L${back + half * 0.75} ${far}H${back - half * 0.75}Z"/>`
    })
    .join('')
}

export function landscape(canvas: Canvas) {
  const { width, height, chance } = canvas
  const palette = inTurn(canvas, palettes)
  const size = Math.min(width, height)
  return (
    outdoors(canvas, palette) +
    plant(width * 0.04, height, height * 0.4, '#ffffff44', 14) +
    lotus(width * between(chance, 0.6, 0.82), height * 0.93, size * 0.2, '#FFE3DC')
  )
}

/** What members and the studio post: a bit of everything. */
export function moment(canvas: Canvas) {
  return inTurn(canvas, [landscape, course, studio])(canvas)
}

/** The ground of a membership card or a coupon, for light text. */
export function card(canvas: Canvas) {
  const { width, height } = canvas
  const [from, to] = inTurn(canvas, [
    ['#21C3BA', '#0E8F8C'],
    ['#3C5A78', '#243B55'],
    ['#E3B27C', '#B9804A'],
    ['#8E86C9', '#5F5AA0'],
    ['#F0A08A', '#CF6F66'],
  ] as const)
  return (
    `<defs>${fade('k', from, to, 30)}</defs><rect width="${width}" height="${height}" fill="url(#k)"/>` +
    `<circle cx="${width * 0.9}" cy="${height * 0.1}" r="${height * 0.6}" fill="#fff" opacity=".07"/>` +
    lotus(width * 0.8, height * 0.98, height * 0.72, '#fff', 0.2)
  )
}

export function logo(canvas: Canvas) {
  const { width, height } = canvas
  const [, , , , ground] = inTurn(canvas, palettes)
  const size = Math.min(width, height) * 0.46
  return (
    `<rect width="${width}" height="${height}" fill="${ground}"/>` +
    lotus(width / 2, height / 2 + size / 2, size, '#fff')
  )
}

/** Head and shoulders before a plain ground. */
export function portrait(canvas: Canvas) {
  const { width, height, chance } = canvas
  const [, ground] = inTurn(canvas, palettes)
  const { skin, hair, top } = looksOf(chance)
  const scale = Math.min(width, height) / 100
  const cloth = top === '#FFFFFF' ? '#2BB8B0' : top
  const hairdo = pick(chance, [
    // a bun
    `<circle cx="50" cy="17" r="9"/><circle cx="50" cy="40" r="20.5"/>`,
    // long
    `<path d="M29 42A21 21 0 0 1 71 42V66Q71 74 64 74H36Q29 74 29 66Z"/>`,
    // short
    `<path d="M29.500 48V40A20.500 20.500 0 0 1 70.500 40V48Q70 55 66 56H34Q30 55 29.500 48Z"/>`,
  ] as const)
  const fringe = pick(chance, [
    'M34 42Q40 29 52 29Q63 30 66 42Q58 39 52 33Q46 40 34 42Z',
    'M34 42Q36 29 50 28.500Q64 29 66 42Q61 35 50 34.500Q39 35 34 42Z',
  ] as const)
  return (
    `<rect width="${width}" height="${height}" fill="${ground}"/>` +
    `<g transform="translate(${width / 2 - 50 * scale} ${height - 100 * scale}) scale(${scale})">` +
    `<g fill="${hair}">${hairdo}</g><path d="M12 102Q13 78 36 74L50 72L64 74Q87 78 88 102Z" fill="${cloth}"/>` +
    `<path d="M43 56H57V70Q57 79 50 79Q43 79 43 70Z" fill="${skin}"/><path d="M43 62Q50 68 57 62V66Q50 71 43 66Z" fill="#0001"/>` +
    `<path d="M34 40Q34 29 50 29Q66 29 66 40V46Q66 63 50 64Q34 63 34 46Z" fill="${skin}"/>` +
    `<path d="${fringe}" fill="${hair}"/>` +
    `<path d="M40 47q3 2.400 6 0M54 47q3 2.400 6 0M46.500 56q3.500 2.600 7 0" fill="none" stroke="#4A3A38" stroke-width="1.300" stroke-linecap="round"/></g>`
  )
}
