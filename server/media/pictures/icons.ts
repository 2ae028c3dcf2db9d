import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Canvas } from './scenes.ts'

/** The family that the app's own icons come from. It is large, and read when the first one is drawn. */
let family: Record<string, { body: string }> | undefined

const colours = ['#12A79E', '#DB8F3C', '#D9705F', '#7278C8'] as const

/** The sign of a category, by its name: "icon/leaf.jpg". */
export function icon({ path, width, height }: Canvas) {
  family ??= (
    JSON.parse(
      readFileSync(createRequire(import.meta.url).resolve('@iconify-json/ph/icons.json'), 'utf8'),
    ) as { icons: typeof family }
  ).icons!
  const name = /([^/.]+)\.\w+$/.exec(path)?.[1] ?? ''
  const colour = colours[name.charCodeAt(0) % colours.length]
  const size = Math.min(width, height)
  const part = size * 0.54
  const body = family[`${name}-duotone`]?.body ?? family['flower-lotus-duotone']!.body
  return (
    `<rect width="${width}" height="${height}" fill="#fff"/>` +
    `<svg x="${(width - part) / 2}" y="${(height - part) / 2}" width="${part}" height="${part}" viewBox="0 0 256 256" color="${colour}">${body}</svg>`
  )
}
