import { encode } from 'uqr'
import type { Canvas } from './scenes.ts'

/** A code that a phone can read: it holds a made-up web address of its own. */
export function qrCode({ path, width, height }: Canvas) {
  const { data, size } = encode(`https://lumora.example/${path}`, { border: 2 })
  const dots = data.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : '')))
  return `<rect width="${width}" height="${height}" fill="#fff"/><svg width="${width}" height="${height}" viewBox="0 0 ${size} ${size}" shape-rendering="crispEdges"><path d="${dots.join('')}" fill="#1B1E25"/></svg>`
}
