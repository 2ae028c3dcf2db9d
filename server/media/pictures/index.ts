/*
 * Turns the path of a picture into a complete SVG. The path first selects a scene with its natural
 * size, from a subject and shape or else from the folder; the process string may then ask for
 * another size. The shape prefix is dropped before drawing, so it has no part in the seed or the
 * turn. The scene returns the inner markup, which draw wraps in the outer element.
 */
import { chanceOf } from '../../chance.ts'
import { shapes, type Shape, type Subject } from '../library.ts'
import { icon } from './icons.ts'
import { payGuide } from './pay-guide.ts'
import { alone, anywhere, closeUp, group, pair, portrait } from './people.ts'
import { banner } from './posters.ts'
import { product } from './products.ts'
import { qrCode } from './qr-code.ts'
import { card, inTurn, landscape, logo, park, studio, type Canvas } from './scenes.ts'
import { sound, soundScenes } from './sounds.ts'
import { certificate, food, houseplants, medal, props, tea } from './still-lifes.ts'

/**
 * Returns markup without an outer svg element and should fill the whole canvas, as draw adds no
 * background.
 */
export type Scene = (canvas: Canvas) => string
type Motif = [scene: Scene, width: number, height: number]

const scenes: Record<Subject, Scene> = {
  woman: anywhere(alone()),
  man: anywhere(alone(undefined, true)),
  group: anywhere(group()),
  pair: anywhere(pair),
  'close-up': closeUp,
  meditation: anywhere(alone('seat')),
  'woman-face': portrait,
  'man-face': (canvas) => portrait(canvas, true),
  // Turns 2, 5, 8 and so on show a class; the others pass no cast, which makes the room show empty
  // mats.
  studio: (canvas) => studio(canvas, canvas.turn % 3 === 2 ? group() : undefined),
  park: (canvas) => park(canvas, alone()),
  landscape,
  food,
  tea,
  props,
  plant: houseplants,
  certificate,
  medal,
  ...soundScenes,
}

const anything: Scene = (canvas) =>
  inTurn(canvas, [landscape, scenes.park, scenes.studio, scenes.group, props, closeUp, tea])(canvas)

/** A picture that names no subject shows what its folder suggests. The first that fits counts. */
const folders: [name: RegExp, ...Motif][] = [
  [/qrcode/, qrCode, 400, 400],
  [/pay-guide/, payGuide, 960, 540],
  [/logo/, logo, 400, 400],
  [/avatar|coach|user|member/, portrait, 400, 400],
  [/banner/, banner, 1050, 480],
  [/icon/, icon, 200, 200],
  [/product/, product, 400, 400],
  [/card|coupon|vip/, card, 690, 400],
  [/hall|studio/, scenes.studio, 800, 600],
  [/meditat|music|audio|sleep/, sound, 600, 600],
  [/course|video|lesson|stalking/, scenes.woman, 800, 600],
]

function motifAt(path: string): Motif {
  const [, subject = '', shape = ''] = /^picture\/([\w-]+)\/([a-z]+)-/.exec(path) ?? []
  // Own keys are required, so a segment such as "constructor" is not found through the prototype
  // and goes on to the folder rules.
  if (Object.hasOwn(scenes, subject) && Object.hasOwn(shapes, shape)) {
    return [scenes[subject as Subject], ...shapes[shape as Shape]]
  }
  // The file name is left out of the test. A folder "vip-user/" reaches the portrait rule through
  // "user" before the card rule through "vip", so moving entries of the list changes pictures.
  const folder = path.slice(0, path.lastIndexOf('/') + 1)
  const [, ...motif] = folders.find(([name]) => name.test(folder)) ?? [/^/, anything, ...shapes.landscape]
  return motif
}

/** One calm style for every picture of the demo. The same path always gives the same one. */
export function drawPicture(path: string, process = ''): string {
  const [scene, ownWidth, ownHeight] = motifAt(path)
  // A side that is missing or 0 comes out as 0, for NaN is falsy too, and means "not asked". An
  // asked side stops at 2000.
  const asked = (side: string) =>
    Math.min(2000, Number(new RegExp(`\\b${side}_(\\d+)`).exec(process)?.[1]) || 0)
  // With a natural size of 800 by 600, h_300 alone gives a width of 300 * 800 / 600 = 400, and
  // w_400 alone gives a height of 300. When both are asked, both are kept.
  const width = asked('w') || Math.round((asked('h') * ownWidth) / ownHeight) || ownWidth
  const height = asked('h') || Math.round((width * ownHeight) / ownWidth)
  // Other shapes of a picture are the same picture.
  return draw(scene, path.replace(/(?<=^picture\/[\w-]+\/)[a-z]+-/, ''), width, height)
}

export function draw(scene: Scene, path: string, width: number, height: number) {
  // Neighbours of a list differ by their number; a name without one falls where it falls.
  const turn = Number(/(\d+)\D*$/.exec(path)?.[1] ?? Math.floor(chanceOf(path)() * 120))
  // The chance is made anew from the path, so the draw that a name without a number spends on its
  // turn does not shift the scene's own sequence.
  const body = scene({ path, width, height, chance: chanceOf(path), turn })
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`
}
