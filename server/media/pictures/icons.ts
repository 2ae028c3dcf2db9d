import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Canvas } from './scenes.ts'

/** The family that the app's own icons come from. It is large, and read when the first one is drawn. */
let family: Record<string, { body: string }> | undefined

const colours = ['#12A79E', '#DB8F3C', '#D9705F', '#7278C8'] as const

/** One of the family, `size` wide, around the point given. */
export function sign(name: string, x: number, y: number, size: number, colour: string) {
  family ??= (
    JSON.parse(
      readFileSync(createRequire(import.meta.url).resolve('@iconify-json/ph/icons.json'), 'utf8'),
    ) as { icons: typeof family }
  ).icons!
  const body = family[`${name}-duotone`]?.body ?? family['flower-lotus-duotone']!.body
  return `<svg x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}" viewBox="0 0 256 256" color="${colour}">${body}</svg>`
}

/** The sign of a category, by its name: "icon/leaf.jpg". */
export function icon({ path, width, height }: Canvas) {
  const name = /([^/.]+)\.\w+$/.exec(path)?.[1] ?? ''
  const colour = colours[name.charCodeAt(0) % colours.length]!
  return (
    `<rect width="${width}" height="${height}" fill="#fff"/>` +
    sign(name, width / 2, height / 2, Math.min(width, height) * 0.54, colour)
  )
}
