/*
 * Draws the artwork of the reports as SVG text and serves it. Small helpers each return a fragment
 * of markup, sheet joins the fragments into one document, and the finished strings are built once,
 * when the module loads. Requests then only hand them out, so nothing is drawn per call. Within a
 * sheet later shapes cover earlier ones, which makes the order of arguments part of the picture.
 */
import type { Studio } from '../../core.ts'
import { figure, type Looks } from '../../media/pictures/figure.ts'
import { drawPicture } from '../../media/pictures/index.ts'
import { fade, lotus, plant } from '../../media/pictures/scenes.ts'

const gold = '#FFD278'
const cream = '#FFF3D1'
const red = '#B60D10'
const brown = '#7D3E19'

/** Measured in the posters' points, and three times as sharp. It may be stretched. */
const sheet = (width: number, height: number, ...shapes: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width * 3}" height="${height * 3}" viewBox="0 0 ${width} ${height}" preserveAspectRatio="none" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif">${shapes.join('')}</svg>`

/**
 * The name handed to fade has to match url(#ground), or the rectangle loses its fill. A sheet
 * should hold one ground at most, since ids must be unique within a document.
 */
const ground = (from: string, to: string, radius = 0) =>
  `<defs>${fade('ground', from, to)}</defs><rect width="100%" height="100%" rx="${radius}" fill="url(#ground)"/>`

/**
 * The y is the baseline of the text, and x its middle unless another anchor is given. Sizes above
 * 14 are bold, and spacing grows with size: 12 gives 1 unit. The text goes into the markup
 * unescaped, so it must not contain < or &.
 */
const words = (text: string, x: number, y: number, size: number, fill: string, anchor = 'middle') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" text-anchor="${anchor}" font-weight="${size > 14 ? 700 : 400}" letter-spacing="${size / 12}">${text}</text>`

const disc = (x: number, y: number, radius: number, fill: string, opacity = 1) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" opacity="${opacity}"/>`

/**
 * The three discs overlap, so the glow grows denser towards the centre: at opacity 0.07 the
 * innermost part reaches 1 - 0.93³, about 0.2.
 */
const halo = (x: number, y: number, fill: string, opacity: number) =>
  [175, 135, 95].map((radius) => disc(x, y, radius, fill, opacity)).join('')

/** A ridge across the picture, filled down to its foot. */
const ridge = (top: number, swing: number, fill: string, edge = 'none') =>
  `<path d="M-5 ${top}C70 ${top - swing} 120 ${top - swing} 190 ${top}S320 ${top + swing} 380 ${top - swing / 2}V400H-5Z" fill="${fill}" stroke="${edge}" stroke-width="1.5"/>`

/**
 * The origin is the middle of the body, and the cord reaches 200 units up. At y 96 and scale 1 it
 * starts at -104, above the sheet, so the lantern seems to hang from the edge. Keep y below 200
 * times the scale.
 */
const lantern = (x: number, y: number, scale: number) =>
  `<g transform="translate(${x} ${y}) scale(${scale})" stroke="${gold}"><path d="M0-200V-18M0 18V40M-3 26V38M3 26V38"/><ellipse rx="22" ry="18" fill="#F0452B"/><ellipse rx="13" ry="18" fill="none"/><ellipse rx="4" ry="18" fill="none"/><path d="M-9-18H9M-9 18H9" stroke-width="4" stroke-linecap="round"/></g>`

/**
 * A star with four points whose sides curve in to the centre; size is the distance from there to a
 * point.
 */
const spark = (x: number, y: number, size: number) =>
  `<path transform="translate(${x} ${y}) scale(${size})" d="M0-1Q0 0 1 0Q0 0 0 1Q0 0-1 0Q0 0 0-1Z" fill="${gold}"/>`

/**
 * The radius of 23 is half the height of 46, which rounds the ends completely.
 */
const button = (from: string, to: string, ink: string) =>
  sheet(220, 46, ground(from, to, 23), words('生成海报', 110, 29, 17, ink))

const sitter: Looks = { isMan: false, skin: '#F3D2BD', hair: '#5B4038', top: '#FFFFFF', bottom: '#6A5A78' }

const code = `<g transform="translate(292 8) scale(.16)">${drawPicture('qrcode/app.png')}</g>`

/**
 * Each key becomes part of the address the picture is served at, so renaming one breaks whoever
 * asks for it. Ridges are filled down to 400, beyond the foot of these sheets, and the view box
 * cuts off the rest.
 */
const pictures = {
  'year-report/header': sheet(
    375,
    616,
    ground('#DC2F1E', red),
    halo(187.5, 150, gold, 0.07),
    lantern(36, 96, 1),
    lantern(342, 118, 0.8),
    spark(96, 78, 6),
    spark(286, 70, 8),
    spark(304, 166, 4),
    spark(68, 162, 5),
    words('2025', 189, 114, 58, gold),
    words('我的年度练习报告', 188, 156, 23, cream),
  ),
  'year-report/footer': sheet(
    375,
    176,
    ridge(50, 26, '#E8502F', gold),
    ridge(62, -22, '#D1271A', gold),
    ridge(80, 12, red),
    lotus(34, 72, 46, gold),
    lotus(344, 76, 34, gold),
  ),
  'year-report/posterlogo': sheet(
    305,
    50,
    lotus(88, 42, 34, gold),
    words('Lumora瑜伽', 122, 24, 18, cream, 'start'),
    words('探索瑜伽·Selva生活', 122, 43, 11, gold, 'start'),
  ),
  'report/btn': button('#E8402A', red, cream),
  'year-report/hall-bg': sheet(375, 780, ground('#FFE0B8', '#FFF4E0')),
  'year-report/hall-header': sheet(
    375,
    207,
    disc(187.5, 130, 74, '#fff', 0.4),
    plant(-6, 196, 88, '#EDB679', 30),
    plant(381, 196, 76, '#EDB679', -20),
    lotus(187.5, 92, 36, '#E8743B'),
    words('写给你的一封信', 189, 138, 30, brown),
    words('我的场馆练习报告', 188, 168, 14, brown),
  ),
  'year-report/hall-footer': sheet(
    375,
    340,
    disc(187.5, 250, 92, '#FFD9A0', 0.7),
    ridge(236, 40, '#F9CF9C'),
    ridge(272, -30, '#F2B27A'),
    ridge(306, 10, '#E8935A'),
    figure('seat', sitter, 187.5, 318, 200),
    lotus(62, 326, 40, cream),
    lotus(318, 330, 30, cream),
  ),
  'year-report/hall-btn': button('#E8743B', '#C2481F', '#fff'),
  'year-report/hall-download': sheet(
    375,
    80,
    ground('#fff', '#fff'),
    lotus(44, 57, 34, '#E8743B'),
    words('Lumora瑜伽', 80, 37, 17, brown, 'start'),
    words('扫码下载，和我一起练习', 80, 57, 12, brown, 'start'),
    code,
  ),
}

/** Plays the host of the pictures that both reports and their posters are made of. */
export function reportArtwork({ app }: Studio) {
  for (const [name, picture] of Object.entries(pictures)) {
    // The address ends in .png, but the content is SVG; the Content-Type header tells the browser
    // how to read it.
    app.get(`/cdn/base/lumora/${name}.png`, ({ body }) =>
      body(picture, 200, { 'Content-Type': 'image/svg+xml' }),
    )
  }
}
