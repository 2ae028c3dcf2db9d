/** The emoji that travel inside a text by their names, such as "[微笑]". They are drawn here, from a few parts. */
const line = (path: string) => `<path d='${path}' fill='none'/>`
const shape = (path: string, colour: string) => `<path d='${path}' fill='${colour}' stroke='none'/>`
const dot = (x: number, y: number, radius: number, colour = '#6B4416') =>
  `<circle cx='${x}' cy='${y}' r='${radius}' fill='${colour}' stroke='none'/>`
const heart = (x: number, y: number, scale: number) =>
  `<g transform='translate(${x} ${y}) scale(${scale})'>${shape('M0 5C-9-1-4-8 0-3 4-8 9-1 0 5', '#F5455C')}</g>`
const drop = (x: number, y: number) => shape(`M${x} ${y}c-5 7-2 9 0 9s5-2 0-9`, '#4DB5F5')
const around = (count: number, part: string) =>
  Array.from(
    { length: count },
    (_, n) => `<g transform='rotate(${(n * 360) / count} 18 18)'>${part}</g>`,
  ).join('')
const face = (...parts: string[]) => dot(18, 18, 17, '#FFD156') + parts.join('')

const eyes = {
  open: dot(12, 15, 2) + dot(24, 15, 2),
  glad: line('M9 16q3-5 6 0M21 16q3-5 6 0'),
  shut: line('M9 15q3 4 6 0M21 15q3 4 6 0'),
  wink: dot(12, 15, 2) + line('M21 15q3-3 6 0'),
}
const mouths = {
  smile: line('M12 23q6 6 12 0'),
  laugh: shape('M10 21h16c0 11-16 11-16 0', '#6B4416') + shape('M12 22h12v2H12', '#fff'),
  flat: line('M13 25h10'),
  sad: line('M13 27q5-5 10 0'),
  round: dot(18, 26, 3),
}
const cheeks = dot(7.5, 21, 3, '#FF9C7D') + dot(28.5, 21, 3, '#FF9C7D')

const drawings = {
  微笑: face(eyes.open, mouths.smile),
  开心: face(eyes.glad, mouths.smile),
  大笑: face(eyes.glad, mouths.laugh),
  笑哭: face(eyes.glad, mouths.laugh, drop(5, 16), drop(31, 16)),
  眨眼: face(eyes.wink, mouths.smile),
  调皮: face(eyes.wink, shape('M15 25c-1 9 9 9 7 0', '#F5455C'), mouths.smile),
  害羞: face(cheeks, eyes.shut, line('M15 24q3 3 6 0')),
  喜欢: face(heart(11, 15, 0.9), heart(25, 15, 0.9), mouths.smile),
  得意: face(shape('M5 11h26c0 11-12 10-12 3h-2c0 7-12 8-12-3', '#2B2D33'), line('M14 26q6 2 10-3')),
  平静: face(eyes.shut, mouths.smile),
  惊讶: face(eyes.open, mouths.round, line('M9 10l4-2M27 10l-4-2')),
  发呆: face(eyes.open, mouths.flat),
  流汗: face(eyes.open, mouths.flat, drop(31, 4)),
  困: face(eyes.shut, mouths.round, line('M27 3h6l-6 7h6')),
  难过: face(eyes.open, mouths.sad),
  流泪: face(eyes.shut, mouths.sad, drop(9, 19), drop(27, 19)),
  生气: dot(18, 18, 17, '#FF8A5C') + eyes.open + mouths.sad + line('M9 10l6 3M27 10l-6 3'),
  合十: shape('M18 3c-4 0-4 10-7 17l-8 7 5 6 10-7 10 7 5-6-8-7c-3-7-3-17-7-17', '#FFC58A') + line('M18 6v18'),
  爱心: heart(18, 19, 2.9),
  太阳: around(8, shape('M18 0l3 6h-6', '#FFB400')) + dot(18, 18, 10, '#FFB400'),
  月亮: shape('M17 3a15 15 0 1 0 16 18A13 13 0 0 1 17 3', '#FFD156'),
  星星: shape('M18 2l5 10 11 2-8 8 2 11-10-5-10 5 2-11-8-8 11-2', '#FFB400'),
  花: around(5, dot(18, 9, 7, '#FF9DB5')) + dot(18, 18, 5, '#FFD156'),
  叶子: shape('M32 4C8 3 2 18 9 28c14 7 24-6 23-24', '#58C27D') + line('M4 33l17-17'),
}

function picture(drawing: string) {
  const svg = `<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 36 36' stroke='#6B4416' stroke-width='1.8' stroke-linecap='round'>${drawing}</svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

/** From the name, brackets included, to the picture's address. */
export const emojiPictures = new Map(
  Object.entries(drawings).map(([name, drawing]) => [`[${name}]`, picture(drawing)]),
)
