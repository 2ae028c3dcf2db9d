import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

/** Phosphor's drawings, by name. All of them are of one size and one colour. */
const file = createRequire(import.meta.url).resolve('@iconify-json/ph/icons.json')
const { icons } = JSON.parse(readFileSync(file, 'utf8')) as { icons: Record<string, { body: string }> }
const side = 256

export const isIcon = (name: string) => name in icons

/** One icon by itself, for a mask. */
export const iconUrl = (name: string) =>
  urlOf(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${side} ${side}">${icons[name]!.body}</svg>`)

/** The styles of some icons. Their drawings lie under each other in one picture: browsers take long to open one. */
export function drawIcons(names: string[]): string {
  if (!names.length) return ''
  const drawings = names.map(
    (name, index) => `<g transform="translate(0 ${index * side})">${icons[name]!.body}</g>`,
  )
  // Kept in proportion, the sheet would slip in WebKit, which rounds its width to whole pixels.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" preserveAspectRatio="none" viewBox="0 0 ${side} ${side * names.length}">${drawings.join('')}</svg>`
  const all = names.map((name) => `.i-ph-${name}`)
  const places = all.map(
    (icon, index) => `:where(${icon}){-webkit-mask-position:0 ${(100 * index) / (names.length - 1)}%}`,
  )
  // Every browser knows the mask by its prefixed name; by its plain one only the newest do.
  // A squeezed icon would show its neighbours.
  // Without weight of its own: utility classes size and colour an icon, whichever sheet comes last.
  return (
    `:where(${all.join()}){display:inline-block;flex:none;vertical-align:middle;width:1em;height:1em;background:currentColor;` +
    `-webkit-mask:${urlOf(picture)} 0 0/100% ${100 * names.length}% no-repeat}` +
    places.slice(1).join('')
  )
}

function urlOf(svg: string) {
  const encoded = svg.replaceAll('"', "'").replace(/[%#<>{}]/g, encodeURIComponent)
  return `url("data:image/svg+xml,${encoded}")`
}
