import { breakLines } from './line-breaks'

/** A stretch of a text with looks of its own. */
interface TextRun {
  text: string
  fontSize?: number
  color?: string
  /** Space before its first and after its last letter. */
  marginLeft?: number
  marginRight?: number
}

export interface PosterText {
  type: 'text'
  top?: number
  left?: number
  content?: string
  /** In the place of `content`. */
  texts?: TextRun[]
  fontSize?: number
  lineHeight?: number
  color?: string
  textAlign?: 'left' | 'center' | 'right'
  /** Lines break here, with `breakWord`. */
  width?: number
  breakWord?: boolean
  MaxLineNumber?: number
  /** Fewer lines than fit into this height stand in its middle. */
  boxHeight?: number
  bolder?: boolean
  textDecoration?: 'underline' | 'line-through' | 'none'
}

/** Letters to draw in one go, at their left upper corner. */
interface TextPiece {
  text: string
  x: number
  y: number
  fontSize: number
  color: string
  width: number
}

type Measure = (text: string, fontSize: number) => number

/** Where each part of a text stands on a poster. */
export function layOutText(view: PosterText, measure: Measure): TextPiece[] {
  if (!view.texts?.length) return layOutContent(view, measure)
  return view.breakWord ? wrapRuns(view, view.texts, measure) : lineUpRuns(view, view.texts, measure)
}

const given = ({ top = 0, left = 0, fontSize = 16, lineHeight = 20, color = 'black' }: PosterText) => ({
  top,
  left,
  fontSize,
  lineHeight,
  color,
})

/** Letters of another size stand in the middle of the line. */
const raised = (fontSize: number, of: number) => Math.ceil((fontSize - of) / 2)

function layOutContent(view: PosterText, measure: Measure): TextPiece[] {
  const { top, left, fontSize, lineHeight, color } = given(view)
  const { content = '', breakWord, textAlign } = view
  const lines = breakWord ? wrap(view, measure) : [content]
  const free = Math.max(0, (view.boxHeight ?? 0) - lines.length * lineHeight)
  const before = { left: 0, center: 0.5, right: 1 }[textAlign ?? 'left']
  return lines.map((text, index) => {
    const width = measure(text, fontSize)
    return { text, x: left - width * before, y: top + free / 2 + lineHeight * index, fontSize, color, width }
  })
}

/** A line may run over its end by the width of one character. The last one doesn't: it needs the room for dots. */
function wrap(view: PosterText, measure: Measure): string[] {
  const { fontSize } = given(view)
  const { content = '', width = Infinity, MaxLineNumber: most = 2 } = view
  const textOf = (letters: { text: string }[]) => letters.map(({ text }) => text).join('')
  const letters = [...content].map((text) => ({ text }))
  const { lines, isCut } = breakLines(
    letters,
    most,
    (line, index) => measure(textOf(line), fontSize) <= (index < most - 1 ? width + fontSize : width),
  )
  return lines.map((line, index) => textOf(line) + (isCut && index === most - 1 ? '...' : ''))
}

function lineUpRuns(view: PosterText, runs: TextRun[], measure: Measure): TextPiece[] {
  const base = given(view)
  let x = base.left
  return runs.map(
    ({ text, fontSize = base.fontSize, color = base.color, marginLeft = 0, marginRight = 0 }) => {
      const width = measure(text, fontSize)
      const piece = {
        text,
        x: x + marginLeft,
        y: base.top - raised(fontSize, base.fontSize),
        fontSize,
        color,
        width,
      }
      x = piece.x + Math.max(width, 6) + marginRight
      return piece
    },
  )
}

/** Letters of one run that stand together on a line. */
interface Segment {
  run: number
  text: string
  fontSize: number
  color: string
  before: number
  after: number
}

function wrapRuns(view: PosterText, runs: TextRun[], measure: Measure): TextPiece[] {
  const { top, left, fontSize, lineHeight, color } = given(view)
  const { width: limit = Infinity, MaxLineNumber: most = 2 } = view
  const lettersOf = (run: TextRun, index: number): Segment[] =>
    [...run.text].map((text, at, { length }) => ({
      run: index,
      text,
      fontSize: run.fontSize ?? fontSize,
      color: run.color ?? color,
      before: at === 0 ? (run.marginLeft ?? 0) : 0,
      after: at === length - 1 ? (run.marginRight ?? 0) : 0,
    }))

  const fits = (line: Segment[]) => widthOf(line, measure) <= limit
  const broken = breakLines(runs.flatMap(lettersOf), most, (line, index) => fits(lineOf(line, index)))
  const lines = broken.lines.map(lineOf)
  if (broken.isCut) {
    const last = lines.at(-1)!
    const dots = { ...last.at(-1)!, text: '...', before: 0, after: 0 }
    if (fits([...last, dots])) last.push(dots)
  }

  return lines.flatMap((line, index) => {
    let x = left
    return line.map((segment) => {
      const width = measure(segment.text, segment.fontSize)
      const y = top + lineHeight * index - raised(segment.fontSize, fontSize)
      const piece = {
        text: segment.text,
        x: x + segment.before,
        y,
        fontSize: segment.fontSize,
        color: segment.color,
        width,
      }
      x = piece.x + width + segment.after
      return piece
    })
  })
}

const widthOf = (line: Segment[], measure: Measure) =>
  line.reduce((sum, { text, fontSize, before, after }) => sum + before + measure(text, fontSize) + after, 0)

/** The letters of each run as one segment. Only the first line begins with a margin. */
const lineOf = (letters: Segment[], index: number) =>
  letters.map((letter, at) => (index && !at ? { ...letter, before: 0 } : letter)).reduce(append, [])

function append(line: Segment[], letter: Segment): Segment[] {
  const last = line.at(-1)
  if (last?.run !== letter.run) return [...line, letter]
  return [...line.slice(0, -1), { ...last, text: last.text + letter.text, after: letter.after }]
}
