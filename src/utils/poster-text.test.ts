/*
 * Lays texts out with a made-up measure, so that positions can be worked out by hand. The table
 * compares the lines that a text breaks into; the tests after it look at the exact places of dots,
 * margins and aligned text.
 */
import { expect, test } from 'vitest'
import { layOutText, type PosterText } from './poster-text'

/** Every letter is as wide as its size. */
const measure = (text: string, fontSize: number) => [...text].length * fontSize
/**
 * Joins the pieces that share a `y` into one line. That works because each case keeps to one
 * letter size: larger letters on the same line would have another `y`.
 */
const lines = (view: Omit<PosterText, 'type'>) => {
  const rows = new Map<number, string>()
  for (const { text, y } of layOutText({ type: 'text', fontSize: 10, ...view }, measure))
    rows.set(y, (rows.get(y) ?? '') + text)
  return [...rows.values()]
}

// Letters are 10 wide here unless a case says otherwise. With `content` and a width of 30, the
// fourth letter makes 40 and still ends the line; with `texts` it starts the next one.
test.each<[string, Omit<PosterText, 'type'>, string[]]>([
  ['one line, however long', { content: '一二三四五六七', width: 30 }, ['一二三四五六七']],
  [
    'lines that take in the letter over the end',
    { content: '一二三四五六', width: 30, breakWord: true },
    ['一二三四', '五六'],
  ],
  [
    'dots for the last letter that fits no more',
    { content: '一二三四五六七八九', width: 30, breakWord: true },
    ['一二三四', '五六七...'],
  ],
  ['no width: one line', { content: '一二三四五', breakWord: true }, ['一二三四五']],
  [
    'a pair of code units is one letter',
    { content: '🧘🧘🧘🧘🧘🧘🧘🧘', width: 30, breakWord: true },
    ['🧘🧘🧘🧘', '🧘🧘🧘...'],
  ],
  [
    'runs break before the letter',
    { texts: [{ text: '一二' }, { text: '三四五' }], width: 30, breakWord: true },
    ['一二三', '四五'],
  ],
  [
    'runs get dots only where there is room',
    { texts: [{ text: '一二三四五六七八' }], width: 35, breakWord: true, MaxLineNumber: 2 },
    ['一二三', '四五六'],
  ],
  [
    'a letter wider than the line',
    { texts: [{ text: '一二', fontSize: 50 }], width: 30, breakWord: true },
    ['一', '二'],
  ],
])('%s', (_, view, expected) => expect(lines(view)).toEqual(expected))

test('dots follow the last line when they fit', () => {
  // Three letters and these dots take 34 of 35. At their usual 30 they would need 60 and be left
  // out.
  const narrow = (text: string, size: number) => (text === '...' ? 4 : measure(text, size))
  const pieces = layOutText(
    { type: 'text', fontSize: 10, texts: [{ text: '一二三四五六七' }], width: 35, breakWord: true },
    narrow,
  )
  expect(pieces.map(({ text, x, y }) => [text, x, y])).toEqual([
    ['一二三', 0, 0],
    ['四五六', 0, 20],
    ['...', 30, 20],
  ])
})

// From 5, two letters of 11 end at 27; the margin of 3 puts the "9" at 30, and its width of 20 and
// margin of 4 put the last run at 54. The "9" is raised by 4.5, rounded up to 5.
test('runs stand side by side with their margins, larger ones in the middle of the line', () => {
  const texts = [
    { text: '练了' },
    { text: '9', fontSize: 20, color: 'red', marginLeft: 3, marginRight: 4 },
    { text: '天' },
  ]
  for (const breakWord of [false, true]) {
    expect(
      layOutText({ type: 'text', top: 50, left: 5, fontSize: 11, texts, breakWord }, measure),
    ).toMatchObject([
      { text: '练了', x: 5, y: 50, fontSize: 11, color: 'black' },
      { text: '9', x: 30, y: 45, fontSize: 20, color: 'red' },
      { text: '天', x: 54, y: 50 },
    ])
  }
})

test('a centred text stands around its place', () => {
  expect(
    layOutText({ type: 'text', left: 100, fontSize: 10, content: '四个字吧', textAlign: 'center' }, measure),
  ).toMatchObject([{ x: 80, width: 40 }])
})
