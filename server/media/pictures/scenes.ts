/*
 * Supplies the shared scenery and the scenes built from it. A scene picks a palette by turn,
 * paints from the back to the front and, where people belong, calls a cast with the ground and mat
 * colour that suit it. Random details come from the canvas's one chance, which moves on with each
 * draw, so adding or reordering draws changes what follows. Sizes are shares of the canvas, which
 * lets one scene fill different shapes.
 */
import type { Chance } from '../../chance.ts'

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
  /**
   * Shared by everything drawn on this canvas; each call takes the next number of the sequence.
   */
  chance: Chance
  /** The number in the picture's path: neighbours of a list look different. */
  turn: number
}

/**
 * The list must not be empty and the turn must be a whole number from 0 up. Turn 7 in a list of
 * five gives index 2.
 */
export const inTurn = <const T>({ turn }: Canvas, from: readonly T[]): T => from[turn % from.length]!

const between = (chance: Chance, from: number, to: number) => from + chance() * (to - from)

/**
 * An SVG gradient runs from left to right by default, so 90 degrees makes it run downwards. The id
 * must be unique within the whole picture, as fills refer to it by name.
 */
export function fade(id: string, from: string, to: string, turn = 90) {
  return `<linearGradient id="${id}" gradientTransform="rotate(${turn})"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
}

/** A soft ridge across the picture, `top` being its mean height from above. */
export function hill({ width, height, chance }: Canvas, top: number, rise: number, fill: string) {
  // Wider pictures get more waves, never fewer than two: 1050 by 480 gives round(2.19) * 2 = 4.
  const steps = Math.max(2, Math.round(width / height) * 2)
  const at = (step: number) =>
    [(width * step) / steps, height * (top + between(chance, -rise, rise))] as const
  let line = `M0 ${height}V${(height * top).toFixed(1)}`
  // The line passes through each end point but is only pulled towards the crest between two of
  // them. Each round takes two draws, the end point's before the crest's.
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
  // The ridges go from far to near, each covering the foot of the one behind. The nearest stays
  // between 0.77 and 0.83 of the height, so people placed at 0.9 stand on it.
  return `<defs>${fade('a', sky, low)}</defs><rect width="${width}" height="${height}" fill="url(#a)"/>${sun}${hill(canvas, 0.52, 0.08, far)}${hill(canvas, 0.64, 0.06, middle)}${hill(canvas, 0.8, 0.03, near)}`
}

/** A leafy stem from a point on the ground, leaning to one side. */
export function plant(x: number, y: number, size: number, fill: string, lean = 0) {
  // Each leaf points straight up from the origin and is then rotated about its foot. The second
  // and fourth have full length, the others 0.8 of it.
  const leaves = [-62, -34, -8, 20, 48].map((turn, index) => {
    const long = size * (index % 2 ? 1 : 0.8)
    return `<path transform="rotate(${turn + lean})" d="M0 0Q${long * 0.2} ${-long * 0.55} 0 ${-long}Q${-long * 0.2} ${-long * 0.55} 0 0Z"/>`
  })
  return `<g transform="translate(${x} ${y})" fill="${fill}">${leaves.join('')}</g>`
}

export function lotus(x: number, y: number, size: number, fill: string, opacity = 1) {
  // The outer pairs come first and the upright petal last, so it lies on top; opacity rises from
  // 0.55 to 0.91 towards it.
  const petals = [-64, 64, -34, 34, 0].map(
    (turn, index) =>
      `<path opacity="${0.55 + index * 0.09}" transform="rotate(${turn})" d="M0 0Q${size * 0.34} ${-size * 0.5} 0 ${-size}Q${-size * 0.34} ${-size * 0.5} 0 0Z"/>`,
  )
  return `<g transform="translate(${x} ${y})" fill="${fill}" opacity="${opacity}">${petals.join('')}</g>`
}

/** Draws whoever practises in a scene, given its ground and the colour of its mats. */
export type Cast = (canvas: Canvas, ground: number, matColour: string) => string

export function park(canvas: Canvas, cast: Cast) {
  const { width, height, turn } = canvas
  // The plant stands at the left on odd turns and at the right on even ones. It is drawn before
  // the cast, so people are in front of it.
  return (
    outdoors(canvas, inTurn(canvas, palettes)) +
    plant(width * (turn % 2 ? 0.06 : 0.94), height, height * 0.34, '#ffffff55') +
    cast(canvas, height * 0.9, '#ffffff88')
  )
}

/** A bright room with an arched window: with somebody on the mat, or waiting for the class. */
export function studio(canvas: Canvas, cast?: Cast) {
  const { width, height } = canvas
  const palette = inTurn(canvas, palettes)
  const [light, wall, far, middle, near] = palette
  const floor = height * 0.74
  const sill = floor - height * 0.07
  // The height limit leaves room for straight sides under the arch. At 800 by 600 half is min(240,
  // 216) = 216, the curve ends at 60 + 216 = 276 and the sill is at 402.
  const half = Math.min(width * 0.3, height * 0.36)
  const x = width / 2
  const top = height * 0.1
  const arch = `M${x - half} ${sill}V${top + half}A${half} ${half} 0 0 1 ${x + half} ${top + half}V${sill}Z`
  const potX = x - half * 1.42
  const potY = floor + height * 0.02
  const lamp = (at: number, long: number) =>
    `<path d="M${at} 0V${height * long}" stroke="${near}" stroke-width="${height * 0.006}"/><path transform="translate(${at} ${height * long})" d="M${-height * 0.05} ${height * 0.05}A${height * 0.05} ${height * 0.05} 0 0 1 ${height * 0.05} ${height * 0.05}Z" fill="${near}"/>`
  const ground = height * 0.89
  // The landscape uses the room's palette and is clipped to the arch; the white frame then covers
  // the cut edge. The cast comes last, in front of the furniture.
  return (
    `<defs>${fade('w', wall, light)}${fade('f', '#EBD8C3', '#F4E7D8')}<clipPath id="c"><path d="${arch}"/></clipPath></defs>` +
    `<rect width="${width}" height="${height}" fill="url(#w)"/><g clip-path="url(#c)">${outdoors(canvas, palette)}</g>` +
    `<path d="${arch}M${x} ${top}V${sill}M${x - half} ${top + half}H${x + half}" fill="none" stroke="#fff" stroke-width="${height * 0.016}"/>` +
    `<rect y="${floor}" width="${width}" height="${height - floor}" fill="url(#f)"/><rect y="${floor - height * 0.015}" width="${width}" height="${height * 0.015}" fill="#fff"/>` +
    lamp(x + half * 1.3, 0.2) +
    lamp(x + half * 1.62, 0.3) +
    plant(potX, potY, height * 0.28, near) +
    `<path transform="translate(${potX} ${potY})" d="M${-height * 0.05} 0H${height * 0.05}L${height * 0.035} ${height * 0.09}H${-height * 0.035}Z" fill="#fff"/>` +
    (cast ? cast(canvas, ground, middle) : mats(canvas, floor, [far, middle, far]))
  )
}

/** Mats laid out for a class, seen from the door. */
function mats({ width, height }: Canvas, floor: number, colours: string[]) {
  const near = height * 0.95
  const far = floor + height * 0.07
  const half = Math.min(width, height * 1.6) * 0.09
  return colours
    .map((colour, index) => {
      // The index - 1 puts the middle mat at the centre, so exactly three colours are expected. At
      // 800 by 600 half is 72 and the near edges centre on 184, 400 and 616; the far edges lie
      // closer together and are narrower, which gives the depth.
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
  // The call to outdoors runs first and takes its draws before the lotus does, so swapping them
  // would change both.
  return (
    outdoors(canvas, palette) +
    plant(width * 0.04, height, height * 0.4, '#ffffff44', 14) +
    lotus(width * between(chance, 0.6, 0.82), height * 0.93, size * 0.2, '#FFE3DC')
  )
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
  // The circle and the lotus are white at low opacity, so they lighten any of the five gradients
  // without competing with the text. The circle reaches past the corner and is cut off there.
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
  // A lotus grows upwards from its base, so the base goes half a size below the middle. At 400 by
  // 400 the size is 184, and the flower runs from 292 up to 108.
  return (
    `<rect width="${width}" height="${height}" fill="${ground}"/>` +
    lotus(width / 2, height / 2 + size / 2, size, '#fff')
  )
}
