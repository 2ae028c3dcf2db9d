/*
 * Draws one article on a tinted ground with a soft shadow. The path selects the article by file
 * name, and the article's position among the keys selects the tint.
 */
import { fade, type Canvas } from './scenes.ts'

/** Things of the mall, drawn in a field of 100 by 100. */
export const things: Record<string, string> = {
  mat: `<path d="M30 44H80A14 14 0 0 1 80 72H30Z" fill="#2FA9A2"/><path d="M30 44H80A14 14 0 0 1 87 46H37Z" fill="#5CC6BF"/><circle cx="30" cy="58" r="14" fill="#1F8A85"/><path d="M30 58a3 3 0 0 1 3 3a6 6 0 0 1-9-4a8.500 8.500 0 0 1 15 0a10.500 10.500 0 0 1-19 5" fill="none" stroke="#8FDCD6" stroke-width="1.600" stroke-linecap="round"/><path d="M50 44H55V72H50ZM72 44H77V72H72Z" fill="#F4E9DC"/>`,
  block: `<rect x="22" y="52" width="50" height="22" rx="4" fill="#C99A68"/><path d="M26 52H76L72 48H30Z" fill="#DDB58A"/><rect x="32" y="28" width="50" height="22" rx="4" fill="#D9AE80"/><g fill="#A9794A" opacity=".45"><circle cx="34" cy="60" r="1.300"/><circle cx="48" cy="67" r="1.600"/><circle cx="60" cy="58" r="1.200"/><circle cx="44" cy="38" r="1.400"/><circle cx="58" cy="43" r="1.200"/><circle cx="72" cy="36" r="1.600"/></g>`,
  bottle: `<rect x="38" y="32" width="24" height="44" rx="7" fill="#8E93C8"/><rect x="38" y="32" width="9" height="44" rx="4.500" fill="#A9ADDA"/><rect x="41" y="20" width="18" height="13" rx="3.500" fill="#F4E9DC"/><path d="M46 20a4 4 0 0 1 8 0" fill="none" stroke="#D9C8B4" stroke-width="2.400"/><path transform="translate(52 60)" d="M0 0q3.500-5 0-10q-3.500 5 0 10zM0 0q6-1 6.500-7q-6 1-6.500 7zM0 0q-6-1-6.500-7q6 1 6.500 7z" fill="#fff" opacity=".85"/>`,
  cushion: `<path d="M16 58Q16 42 50 42Q84 42 84 58Q84 75 50 75Q16 75 16 58Z" fill="#E58F7B"/><ellipse cx="50" cy="50" rx="31" ry="8.500" fill="#F2AD9C"/><path d="M22 62q3 7 10 9M34 66q2 5 6 8M50 67v8M66 66q-2 5-6 8M78 62q-3 7-10 9" fill="none" stroke="#C97564" stroke-width="1.400" stroke-linecap="round"/><circle cx="50" cy="50" r="2" fill="#C97564"/>`,
}

/**
 * Matched by position with the keys of things, so the second key, block, gets the second colour. A
 * new thing needs a colour at the same place, or the gradient receives the text "undefined".
 */
const grounds = ['#E3F5F2', '#FBEEDF', '#ECEBF8', '#FCEBE6']

export function product({ path, width, height }: Canvas) {
  const names = Object.keys(things)
  // The slash and the dot demand the whole file name: "mall/mat.png" finds mat, while
  // "mall/format.png" does not. An unknown name falls back to the first key, mat.
  const name = names.find((one) => path.includes(`/${one}.`)) ?? names[0]!
  // The shorter side decides, so the field of 100 fits whole. At 690 by 400 the scale is 4, and
  // the field starts at 345 - 200 = 145 across and at 0 down.
  const scale = Math.min(width, height) / 100
  return (
    `<defs>${fade('p', '#FFFFFF', grounds[names.indexOf(name)]!)}</defs><rect width="${width}" height="${height}" fill="url(#p)"/>` +
    `<g transform="translate(${width / 2 - 50 * scale} ${height / 2 - 50 * scale}) scale(${scale})">` +
    `<ellipse cx="50" cy="77" rx="34" ry="4" fill="#1B1E25" opacity=".07"/>${things[name]}</g>`
  )
}
