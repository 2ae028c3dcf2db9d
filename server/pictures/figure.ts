/*
 * Draws a person as SVG markup from round-ended limbs and a head. `looksOf` picks the colours, a
 * pose combines them with fixed points in its own box, and `figure` scales and moves that box into
 * the picture. The result is a string to be placed inside an `svg` element.
 */
import { pick, type Chance } from '../chance.ts'

type Point = readonly [x: number, y: number]

const skins = ['#F3D2BD', '#E9BFA3', '#F7DCCB', '#D9A78A'] as const
const hairs = ['#3E3436', '#5B4038', '#2F3A42', '#6E4B3C'] as const
const tops = ['#FFFFFF', '#F4A98F', '#2BB8B0', '#F6C667', '#8FA8D8', '#E58FA3'] as const
const bottoms = ['#24505A', '#3B3F58', '#1F7F7A', '#6A5A78', '#47424C'] as const

/**
 * With a seeded chance the order of the picks decides who gets which colour, so moving a line
 * would change existing figures.
 */
export function looksOf(chance: Chance) {
  return {
    skin: pick(chance, skins),
    hair: pick(chance, hairs),
    top: pick(chance, tops),
    bottom: pick(chance, bottoms),
  }
}
export type Looks = ReturnType<typeof looksOf>

/** A limb: the outline round two circles, thick at one end. */
function limb([x1, y1]: Point, r1: number, [x2, y2]: Point, r2: number) {
  const along = Math.atan2(y2 - y1, x2 - x1)
  // The angle between the axis and the points where the straight sides touch the circles. Equal
  // radii give 90 degrees and parallel sides. The centres must lie further apart than the radii
  // differ, or the result is NaN.
  const open = Math.acos((r1 - r2) / Math.hypot(x2 - x1, y2 - y1))
  const on = (x: number, y: number, r: number, angle: number) =>
    `${(x + r * Math.cos(angle)).toFixed(1)} ${(y + r * Math.sin(angle)).toFixed(1)}`
  // The first arc takes the long way round and the second the short one, which fits as long as the
  // first circle isn't the smaller.
  return (
    `M${on(x1, y1, r1, along + open)}A${r1} ${r1} 0 1 1 ${on(x1, y1, r1, along - open)}` +
    `L${on(x2, y2, r2, along - open)}A${r2} ${r2} 0 0 1 ${on(x2, y2, r2, along + open)}Z`
  )
}

const shape = (fill: string, ...outlines: string[]) => `<path fill="${fill}" d="${outlines.join('')}"/>`

/**
 * Both halves have the same radius at the knee, so they join without a step.
 */
const leg = (hip: Point, knee: Point, foot: Point) => limb(hip, 6.4, knee, 4.4) + limb(knee, 4.4, foot, 2.6)
const arm = (shoulder: Point, elbow: Point, hand: Point) =>
  limb(shoulder, 3.1, elbow, 2.3) + limb(elbow, 2.3, hand, 1.6)

/** Head with a bun; `tilt` turns it round its middle. */
function head([x, y]: Point, { skin, hair }: Looks, tilt = 0) {
  // Later shapes cover earlier ones: bun, hair, then the face. The middle of the head is the
  // origin, which is why the rotation needs no centre.
  return `<g transform="translate(${x} ${y}) rotate(${tilt})"><circle cy="-9.2" r="3.6" fill="${hair}"/><circle r="7" fill="${hair}"/><path d="M-5.4 -1.6Q0 -5.4 5.4 -1.6Q6 7.6 0 7.8Q-6 7.6 -5.4 -1.6Z" fill="${skin}"/></g>`
}

/** Each pose stands in a box of 100 by 100 with the ground at its lower edge. */
const poses = {
  // The order is the order of painting: the arms lie over the top and legs, and the head covers
  // the upper end of the neck.
  seat: (l: Looks) =>
    shape(l.skin, limb([50, 24], 3, [50, 33], 3)) +
    shape(l.top, limb([50, 40], 9.5, [50, 62], 7.6)) +
    shape(l.bottom, limb([50, 74], 9, [50, 68], 8)) +
    shape(l.bottom, leg([56, 78], [80, 86], [48, 94])) +
    shape(l.bottom, leg([44, 78], [20, 86], [54, 94])) +
    shape(l.skin, limb([54, 94], 2.6, [61, 93], 2)) +
    shape(l.skin, arm([41, 37], [31, 57], [22, 78]), arm([59, 37], [69, 57], [78, 78])) +
    head([50, 17], l),
}
export type Pose = keyof typeof poses
/**
 * `Object.keys` returns plain strings. The cast also promises at least one name, which holds while
 * `poses` isn't empty.
 */
export const poseNames = Object.keys(poses) as [Pose, ...Pose[]]

/**
 * `x` is the middle of the figure and `ground` its lower edge. A height of 200 gives scale 2 and a
 * shift of `x - 100`, so the box's middle at 50 lands on `x`.
 */
export function figure(pose: Pose, looks: Looks, x: number, ground: number, height: number) {
  const scale = height / 100
  return `<g transform="translate(${x - 50 * scale} ${ground - height}) scale(${scale})">${poses[pose](looks)}</g>`
}
