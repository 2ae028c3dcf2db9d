/*
 * Builds a person as SVG markup from filled outlines, keeping no state between calls. A caller
 * gets colours from looksOf and hands them to figure, which looks up the pose, scales its box and
 * calls its draw function. That function joins limb outlines into paths with shape and adds a head
 * from face or profile. Later markup covers earlier markup, so the order inside a pose decides
 * whether an arm lies before or behind the body.
 */
import { pick, type Chance } from '../../chance.ts'

type Point = readonly [x: number, y: number]

const skins = ['#F3D2BD', '#E9BFA3', '#F7DCCB', '#D9A78A'] as const
const hairs = ['#3E3436', '#5B4038', '#2F3A42', '#6E4B3C'] as const
const tops = ['#FFFFFF', '#F4A98F', '#2BB8B0', '#F6C667', '#8FA8D8', '#E58FA3'] as const
const bottoms = ['#24505A', '#3B3F58', '#1F7F7A', '#6A5A78', '#47424C'] as const

const mensTops = ['#5C8FB5', '#7C8B93', '#E0A458', '#4F9A7E'] as const

/**
 * The picks share one chance in the order written here, so moving or adding one can change the
 * colours that a seed gives. The top is picked as a plain string because the two lists of tops
 * have different literal types.
 */
export function looksOf(chance: Chance, isMan = false) {
  return {
    isMan,
    skin: pick(chance, skins),
    hair: pick(chance, hairs),
    top: pick<string>(chance, isMan ? mensTops : tops),
    bottom: pick(chance, bottoms),
  }
}
export type Looks = ReturnType<typeof looksOf>

/** The outline round two circles: a limb, thick at one end. */
function limb([x1, y1]: Point, r1: number, [x2, y2]: Point, r2: number) {
  const along = Math.atan2(y2 - y1, x2 - x1)
  // The straight sides touch both circles at the angles along + open and along - open. The centres
  // must not coincide or lie closer together than the radii differ, or acos gives NaN. Radii 6.4
  // and 4.4 with centres 20 apart give acos(0.1), about 84 degrees.
  const open = Math.acos((r1 - r2) / Math.hypot(x2 - x1, y2 - y1))
  const on = (x: number, y: number, r: number, angle: number) =>
    `${(x + r * Math.cos(angle)).toFixed(1)} ${(y + r * Math.sin(angle)).toFixed(1)}`
  // With open at 84 degrees the cap round the first circle spans 360 - 168 = 192 degrees and needs
  // the large-arc flag 1, while the cap round the second spans 168 and takes 0.
  return (
    `M${on(x1, y1, r1, along + open)}A${r1} ${r1} 0 1 1 ${on(x1, y1, r1, along - open)}` +
    `L${on(x2, y2, r2, along - open)}A${r2} ${r2} 0 0 1 ${on(x2, y2, r2, along + open)}Z`
  )
}

/**
 * The outlines become one path. Since limb traces them all in the same direction, SVG's nonzero
 * fill rule merges overlapping limbs instead of leaving holes.
 */
const shape = (fill: string, ...outlines: string[]) => `<path fill="${fill}" d="${outlines.join('')}"/>`

const leg = (hip: Point, knee: Point, ankle: Point) => limb(hip, 6.4, knee, 4.4) + limb(knee, 4.4, ankle, 2.5)
const foot = (heel: Point, toes: Point) => limb(heel, 2.4, toes, 1.7)
const arm = (shoulder: Point, elbow: Point, hand: Point) =>
  limb(shoulder, 3.1, elbow, 2.3) + limb(elbow, 2.3, hand, 1.6)
const neck = (from: Point, to: Point) => limb(from, 2.9, to, 3.1)

/** A head seen from the front; women wear a bun. */
function face([x, y]: Point, { skin, hair, isMan }: Looks, turn = 0) {
  // The origin moves to the centre of the head, so the turn is about that point, clockwise in
  // degrees. A circle of radius 0 is not drawn, which leaves out the bun for a man.
  return `<g transform="translate(${x} ${y}) rotate(${turn})"><circle cy="-9.4" r="${isMan ? 0 : 3.6}" fill="${hair}"/><circle r="7" fill="${hair}"/><path d="M-5.4 -1.6Q0 -5.4 5.4 -1.6Q6 7.6 0 7.8Q-6 7.6 -5.4 -1.6Z" fill="${skin}"/></g>`
}

/** The same from the side, looking left. */
function profile([x, y]: Point, { skin, hair, isMan }: Looks, turn = 0) {
  // The face points to negative x before the turn: 60 makes it look up to the left, as in
  // triangle, and 200 puts it upside down and looking right, as in dog.
  return `<g transform="translate(${x} ${y}) rotate(${turn})"><circle cx="7.4" cy="-5" r="${isMan ? 0 : 3.5}" fill="${hair}"/><circle r="7" fill="${hair}"/><path d="M-5 -4.6Q1 -4 1.6 1Q1.8 6.6 -2.6 7.2Q-6.8 6.4 -6.9 1Q-6.6 -2.6 -5 -4.6Z" fill="${skin}"/></g>`
}

/** Sitting with the legs crossed, from the waist down. */
const crossedLegs = (l: Looks) =>
  shape(l.bottom, limb([50, 68], 8, [50, 84], 10), limb([36, 90], 4, [64, 90], 3.9)) +
  shape(l.bottom, leg([56, 80], [81, 87], [46, 94]), leg([44, 80], [19, 87], [54, 94])) +
  shape(l.skin, foot([55, 94], [62, 92]))

/** `width` and `height` are the room that it takes, with the ground at the lower edge. All people are one size. */
const pose = (width: number, height: number, draw: (looks: Looks) => string) => ({ width, height, draw })

/**
 * Key order matters, since poseNames keeps it and a picture's turn counts through it. The lowest
 * parts of a pose must end close to its height, or the person would float above the mat.
 */
const poses = {
  seat: pose(
    100,
    98,
    (l) =>
      shape(l.skin, neck([50, 24], [50, 33])) +
      shape(l.top, limb([50, 40], 9.5, [50, 62], 7.6)) +
      crossedLegs(l) +
      shape(l.skin, arm([41, 37], [31, 57], [22, 78]), arm([59, 37], [69, 57], [78, 78])) +
      face([50, 17], l),
  ),
  bend: pose(
    100,
    98,
    (l) =>
      shape(l.skin, arm([48, 36], [55, 14], [78, 5])) +
      shape(l.skin, neck([62, 28], [59, 35])) +
      shape(l.top, limb([57, 41], 9.3, [51, 63], 7.6)) +
      crossedLegs(l) +
      shape(l.skin, arm([65, 42], [80, 58], [88, 80])) +
      face([66, 21], l, 24),
  ),
  tree: pose(
    80,
    144,
    (l) =>
      shape(l.skin, arm([32, 46], [25, 25], [39, 6]), arm([48, 46], [55, 25], [41, 6])) +
      shape(l.skin, neck([40, 34], [40, 43])) +
      shape(l.top, limb([40, 50], 9.3, [40, 70], 7.4)) +
      shape(l.skin, foot([38, 141], [31, 142])) +
      shape(l.bottom, limb([40, 76], 7.8, [40, 84], 9), leg([36, 86], [37, 112], [38, 138])) +
      shape(l.bottom, leg([45, 86], [69, 101], [46, 110])) +
      shape(l.skin, foot([45, 110], [41, 118])) +
      face([40, 27], l),
  ),
  warrior: pose(
    116,
    118,
    (l) =>
      shape(l.skin, neck([56, 24], [56, 33])) +
      shape(l.skin, arm([49, 38], [27, 38], [4, 37]), arm([63, 38], [86, 38], [109, 37])) +
      shape(l.top, limb([56, 40], 9.3, [56, 62], 7.4)) +
      shape(l.bottom, limb([56, 68], 7.8, [56, 77], 9)) +
      shape(l.skin, foot([24, 114], [14, 115]), foot([107, 112], [111, 115])) +
      shape(l.bottom, leg([51, 79], [25, 86], [24, 112]), leg([61, 79], [84, 95], [106, 111])) +
      profile([55, 17], l),
  ),
  triangle: pose(
    116,
    118,
    (l) =>
      shape(l.skin, arm([36, 56], [37, 34], [38, 12])) +
      shape(l.skin, neck([22, 56], [31, 58])) +
      shape(l.top, limb([38, 60], 9.2, [58, 66], 7.6)) +
      shape(l.skin, foot([24, 114], [14, 115]), foot([100, 113], [106, 115])) +
      shape(
        l.bottom,
        limb([62, 68], 7.8, [66, 72], 8.6),
        leg([63, 73], [43, 93], [24, 112]),
        leg([69, 73], [85, 92], [100, 111]),
      ) +
      shape(l.skin, arm([34, 65], [30, 83], [25, 101])) +
      profile([15, 53], l, 60),
  ),
  dog: pose(
    112,
    84,
    (l) =>
      shape(l.skin, foot([101, 80], [92, 82])) +
      shape(l.skin, arm([37, 45], [23, 63], [8, 81])) +
      profile([40, 60], l, 200) +
      shape(l.top, limb([40, 42], 8, [55, 24], 7.2)) +
      shape(l.bottom, limb([58, 20], 7.4, [64, 15], 8.6), leg([66, 17], [83, 48], [100, 78])),
  ),
  cobra: pose(
    112,
    66,
    (l) =>
      shape(l.skin, foot([100, 62], [109, 63])) +
      shape(l.skin, neck([24, 18], [29, 24])) +
      shape(l.top, limb([33, 32], 8, [46, 50], 7.2)) +
      shape(l.bottom, limb([50, 54], 7.2, [56, 57], 7.4), leg([58, 57], [80, 60], [101, 62])) +
      shape(l.skin, arm([31, 32], [32, 48], [25, 63])) +
      profile([20, 11], l, 14),
  ),
  boat: pose(
    112,
    78,
    (l) =>
      shape(l.skin, neck([78, 19], [74, 25])) +
      shape(l.skin, foot([12, 13], [6, 7])) +
      shape(l.top, limb([71, 31], 8.2, [61, 54], 7.2)) +
      shape(l.bottom, limb([59, 60], 7.4, [57, 67], 8.6), leg([55, 67], [33, 42], [13, 15])) +
      shape(l.skin, arm([70, 31], [52, 36], [32, 33])) +
      profile([80, 12], l),
  ),
}

export type Pose = keyof typeof poses
export const poseNames = Object.keys(poses) as [Pose, ...Pose[]]

/** A person in a pose on the ground; `size` is how tall they would stand. */
export function figure(name: Pose, looks: Looks, x: number, ground: number, size: number) {
  const { width, height, draw } = poses[name]
  // A standing person is about 125 units: in tree the hair starts at 27 - 7 = 20 and the ground is
  // at 144. Seated poses use the same scale and so come out lower than the size given.
  const scale = size / 125
  // The box is centred on x and its lower edge lies on the ground. For seat at x 200, ground 300
  // and size 250 the scale is 2, so the box starts at 200 - 100 = 100 and 300 - 196 = 104.
  const place = `translate(${x - (width / 2) * scale} ${ground - height * scale}) scale(${scale})`
  return `<g transform="${place}">${draw(looks)}</g>`
}
