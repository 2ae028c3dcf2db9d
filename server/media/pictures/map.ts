/*
 * Draws a street map as SVG from nothing but a position, a zoom and a size. The world is cut into
 * square blocks with fixed indices, and each block seeds its own chance, so a block looks the same
 * from whichever position it is seen. Coordinates are taken relative to the position, which puts
 * the pin at the origin.
 */
import { chanceOf } from '../../chance.ts'

/** Pixels for one degree at the nearest zoom, 18. */
const closest = 256 * 2 ** 18
const block = 420

interface MapView {
  longitude: number
  latitude: number
  zoom: number
  width: number
  height: number
}

/** A made-up town around a position, the same at each visit, with a pin in the middle. */
export function drawMap({ longitude, latitude, zoom, width, height }: MapView): string {
  const scale = 2 ** (zoom - 17)
  // Half of closest is the width of the whole world at zoom 17, where scale is 1. A longitude of
  // 90 gives a quarter of it, 8388608; y is negated because SVG counts downwards.
  const x = Math.round((longitude / 360) * (closest / 2))
  const y = Math.round((-latitude / 360) * (closest / 2))
  // The view in unscaled units: 600 pixels at zoom 16 cover 1200. The loops go that far to both
  // sides of the middle, twice what is visible.
  const [w, h] = [width / scale, height / scale]
  const blocks: string[] = []
  const roads: string[] = []
  for (let column = Math.floor((x - w) / block); column * block < x + w; column++) {
    for (let row = Math.floor((y - h) / block); row * block < y + h; row++) {
      const chance = chanceOf(`${column}/${row}`)
      const [left, top] = [column * block - x, row * block - y]
      // This must stay the first draw of the block, since the streets and houses take the draws
      // after it.
      const colour = openGround(chance())
      if (colour) {
        blocks.push(`<rect x="${left}" y="${top}" width="${block}" height="${block}" fill="${colour}"/>`)
        continue
      }
      const some = (from: number, to: number) => Math.round(from + chance() * (to - from))
      const [across, down] = [left + some(130, 290), top + some(130, 290)]
      roads.push(`M${across} ${top}v${block}M${left} ${down}h${block}`)
      // The furthest start is 350 and the widest house 64, so a house ends at 414 at most and
      // stays inside its block of 420.
      for (let house = 0; house < 5; house++) {
        const [a, b] = [left + some(30, 350), top + some(30, 350)]
        blocks.push(
          `<rect x="${a}" y="${b}" width="${some(24, 64)}" height="${some(20, 54)}" fill="#E6E9E6"/>`,
        )
      }
    }
  }
  const [left, top] = [Math.floor((x - w) / block) * block - x, Math.floor((y - h) / block) * block - y]
  // The two extra lines make up for starting at a block edge before the view. For w 840 and h 420
  // that is 1680 / 420 + 2 = 6 lines each way.
  const main = Array.from({ length: Math.ceil((2 * Math.max(w, h)) / block) + 2 }, (_, index) => {
    const [a, b] = [left + index * block, top + index * block]
    return `M${a} ${-h}V${h}M${-w} ${b}H${w}`
  }).join('')
  // The view box is centred on 0 0, and the pin stands outside the scaled group, so it keeps its
  // size at each zoom.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${-width / 2} ${-height / 2} ${width} ${height}">
    <rect x="-50%" y="-50%" width="100%" height="100%" fill="#F4F5F2"/>
    <g transform="scale(${scale})" fill="none">${blocks.join('')}
      <path d="${roads.join('')}" stroke="#fff" stroke-width="12"/>
      <path d="${main}" stroke="#E3DCC8" stroke-width="32"/><path d="${main}" stroke="#FFF6DC" stroke-width="26"/>
    </g>
    <ellipse rx="9" ry="4" fill="#1B1E25" opacity=".2"/>
    <path d="M0 0C-5-11-15-18-15-29a15 15 0 0 1 30 0C15-18 5-11 0 0Z" fill="#00CCC3"/><circle cy="-29" r="6" fill="#fff"/>
  </svg>`
}

/** Some blocks hold a park or a pond instead of houses. */
function openGround(chance: number) {
  if (chance < 0.14) return '#D3EBD6'
  return chance < 0.2 ? '#C4E4EE' : ''
}
