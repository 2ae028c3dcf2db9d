/*
 * Turns each film of the library into the material for rendering it: a row of titled SVG stills
 * and a soundtrack. The library gives size and length, the storyboard here gives scenery, poses
 * and the name of the sound. The scene function is called once for each pose, within draw.
 */
import { films, type FilmName, type SoundName } from './library.ts'
import type { Pose } from './pictures/figure.ts'
import { draw } from './pictures/index.ts'
import { alone, group } from './pictures/people.ts'
import { park, studio, type Canvas } from './pictures/scenes.ts'
import { synthesise } from './synthesiser.ts'

/**
 * Typed by Pose, so a new pose does not compile until it has a title.
 */
const titles: Record<Pose, string> = {
  seat: '简易坐',
  bend: '坐姿侧弯',
  tree: '树式',
  warrior: '战士二式',
  triangle: '三角式',
  dog: '下犬式',
  cobra: '眼镜蛇式',
  boat: '船式',
}

interface Storyboard {
  scene: (canvas: Canvas, pose: Pose) => string
  /** Each is held equally long. */
  poses: Pose[]
  /**
   * Names a sound to be synthesised for the full length of the film, not a recording.
   */
  sound: SoundName
}

const storyboards: Record<FilmName, Storyboard> = {
  flow: {
    scene: (canvas, pose) => park(canvas, alone(pose)),
    poses: ['seat', 'dog', 'warrior', 'triangle', 'tree', 'dog', 'cobra', 'boat', 'bend', 'seat'],
    sound: 'forest',
  },
  stretch: {
    scene: (canvas, pose) => studio(canvas, alone(pose, true)),
    poses: [
      'seat',
      'bend',
      'cobra',
      'dog',
      'triangle',
      'warrior',
      'tree',
      'dog',
      'boat',
      'cobra',
      'bend',
      'seat',
    ],
    sound: 'mist',
  },
  class: {
    scene: (canvas, pose) => studio(canvas, group(pose)),
    poses: ['tree', 'warrior', 'triangle', 'dog', 'cobra', 'seat'],
    sound: 'bowl',
  },
  upright: {
    scene: (canvas, pose) => park(canvas, alone(pose)),
    poses: ['tree', 'warrior', 'triangle', 'boat', 'bend', 'seat'],
    sound: 'sea',
  },
  breathing: {
    scene: (canvas, pose) => park(canvas, alone(pose)),
    poses: ['seat', 'bend', 'seat'],
    sound: 'breath',
  },
}

/** What `scripts/make-films.js` makes each film of: its stills as SVG, and its sound. */
export const filmMaterial = () =>
  (Object.keys(films) as FilmName[]).map((name, index) => {
    const { scene, poses, sound } = storyboards[name]
    const { width, height, seconds } = films[name]
    // All stills of a film share one drawing name, film-0 for the first film, and differ only in
    // their pose. Since the name holds the index, reordering the library renames them.
    const stills = poses.map((pose) => ({
      title: titles[pose],
      svg: draw((canvas) => scene(canvas, pose), `film-${index}`, width, height),
    }))
    return { name, width, height, seconds, stills, sound: synthesise(sound, seconds, 196) }
  })
