/*
 * Places people in a scene. Most of the exports build on a cast, a function that a park or studio
 * calls with its ground and mat colour once the background is drawn. The turn chooses poses and
 * places, while looks are seeded from the path and a person's index. The portrait is separate: it
 * draws its own head and shoulders and takes its looks from the canvas's chance.
 */
import { chanceOf, pick } from '../../chance.ts'
import { figure, looksOf, poseNames, type Pose } from './figure.ts'
import { inTurn, palettes, park, studio, type Canvas, type Cast } from './scenes.ts'

/**
 * These poses stay well below standing height, so people may be drawn at a larger scale without
 * leaving the picture.
 */
const low: Pose[] = ['seat', 'bend', 'dog', 'cobra', 'boat']

/** Where somebody's mat lies across the picture, and their size beside one who has it alone. */
interface Place {
  /**
   * Both are fractions: across of the picture's width, scale of the tallest size that fits.
   */
  across: number
  scale: number
  isMan?: boolean
}

/** People who hold one pose. Their looks follow from the path alone, so they keep their clothes at every size. */
const people =
  (places: Place[], pose?: Pose): Cast =>
  (canvas, ground, matColour) => {
    const { path, width, height } = canvas
    const held = pose ?? inTurn(canvas, poseNames)
    // At 800 by 600 a standing pose gets min(396, 720) = 396 and a low one min(516, 720) = 516.
    // The width limit takes over in narrow pictures.
    const tallest = Math.min(height * (low.includes(held) ? 0.86 : 0.66), width * 0.9)
    // The last place must have the largest scale: it is the reference for the distance and is
    // drawn over the others. In a group 600 high, a scale of 0.46 beside 0.68 stands 96 * 0.22 *
    // 2, about 42, higher up.
    const drawn = places.map(({ across, scale, isMan }, index) => {
      const size = tallest * scale
      const x = width * across
      // The smaller ones are further back.
      const y = ground - height * 0.16 * (places.at(-1)!.scale - scale) * 2
      const mat = `<ellipse cx="${x}" cy="${y}" rx="${size * 0.54}" ry="${size * 0.045}" fill="${matColour}"/>`
      return mat + figure(held, looksOf(chanceOf(`${path} ${index}`), isMan), x, y, size)
    })
    return drawn.join('')
  }

export const alone = (pose?: Pose, isMan = false) => people([{ across: 0.5, scale: 1, isMan }], pose)

export const pair = people([
  { across: 0.28, scale: 0.62, isMan: true },
  { across: 0.72, scale: 0.62 },
])

export const group = (pose?: Pose) =>
  people(
    [
      { across: 0.2, scale: 0.46, isMan: true },
      { across: 0.8, scale: 0.46 },
      { across: 0.5, scale: 0.68 },
    ],
    pose,
  )

/** Every third picture is taken in the studio. */
export const anywhere = (cast: Cast) => (canvas: Canvas) =>
  canvas.turn % 3 === 1 ? studio(canvas, cast) : park(canvas, cast)

/** From the waist up. */
export function closeUp(canvas: Canvas) {
  const { path, width, height } = canvas
  // Each row holds a pose, its size and its ground as shares of the height; the ground lies below
  // the lower edge, which crops the legs. For seat at height 600 the scale is 960 / 125 = 7.68 and
  // the edge cuts the pose at about y 68, where the crossed legs begin.
  const [pose, size, ground] = inTurn(canvas, [
    ['seat', 1.6, 1.38],
    ['tree', 1.45, 1.72],
    ['bend', 1.5, 1.26],
    ['warrior', 1.7, 1.75],
  ] as const)
  // The seed is the one that people uses for index 0, so the same path gives a woman the same
  // looks there and here.
  const looks = looksOf(chanceOf(`${path} 0`))
  return anywhere(() => figure(pose, looks, width / 2, height * ground, height * size))(canvas)
}

/** Head and shoulders before a plain ground. */
export function portrait(canvas: Canvas, isMan = false) {
  const { width, height, chance } = canvas
  const [, ground] = inTurn(canvas, palettes)
  const { skin, hair, top } = looksOf(chance, isMan)
  const scale = Math.min(width, height) / 100
  // White would hardly show against the pale ground, so it becomes teal.
  const cloth = top === '#FFFFFF' ? '#2BB8B0' : top
  const hairdo = isMan
    ? '<ellipse cx="50" cy="36" rx="18.500" ry="15"/>'
    : pick(chance, [
        // a bun
        `<circle cx="50" cy="17" r="9"/><circle cx="50" cy="40" r="20.5"/>`,
        // long
        `<path d="M29 42A21 21 0 0 1 71 42V66Q71 74 64 74H36Q29 74 29 66Z"/>`,
        // short
        `<path d="M29.500 48V40A20.500 20.500 0 0 1 70.500 40V48Q70 55 66 56H34Q30 55 29.500 48Z"/>`,
      ] as const)
  // This draw comes after those for looks and hairdo. A man's fixed hairdo spends none, so a new
  // draw before this line would change existing fringes.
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
