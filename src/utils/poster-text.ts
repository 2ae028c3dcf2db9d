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
  /**
   * Counts for `content` alone, where `left` is then the text's left end, its middle or its right
   * end. Runs start at `left` in any case.
   */
  textAlign?: 'left' | 'center' | 'right'
  /** Lines break here, with `breakWord`. */
  width?: number
  breakWord?: boolean
  /**
   * The most lines that `breakWord` may make, 2 when it isn't given.
   */
  MaxLineNumber?: number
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

/**
 * The width of a text at a font size, in the unit of `left` and `width`.
 */
type Measure = (text: string, fontSize: number) => number

/** Where each part of a text stands on a poster. */
export function layOutText(view: PosterText, measure: Measure): TextPiece[] {
  // An empty list of runs counts as none, and `content` is used.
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
  const { content = '', breakWord, width: limit = Infinity, MaxLineNumber: most = 2, textAlign } = view
  const lines = breakWord ? wrap(content, limit, most, (text) => measure(text, fontSize)) : [content]
  const before = { left: 0, center: 0.5, right: 1 }[textAlign ?? 'left']
  return lines.map((text, index) => {
    const width = measure(text, fontSize)
    return { text, x: left - width * before, y: top + lineHeight * index, fontSize, color, width }
  })
}

/** A line takes in the letter that runs over its end, and the last one gives that letter up for dots. */
function wrap(content: string, limit: number, most: number, measure: (text: string) => number): string[] {
  const lines: string[] = []
  let line = ''
  for (const letter of content) {
    line += letter
    if (measure(line) <= limit) continue
    // The last line has run over: its newest letter makes way for the dots and the rest of the
    // text is dropped. The dots aren't measured. `letter.length` is 2 for a letter made of a pair
    // of code units, so that no half of it stays.
    if (lines.length === most - 1) return [...lines, `${line.slice(0, -letter.length)}...`]
    lines.push(line)
    line = ''
  }
  // Nothing is left over when the text ended with a full line or was empty; no blank line is added
  // then.
  return line ? [...lines, line] : lines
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
      // A run narrower than 6 still takes up 6 before the next one starts, though its piece keeps
      // the measured width.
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
  /**
   * Margins of the run, held by its first and last letter and 0 on the others, so that a run that
   * is broken over lines doesn't repeat them.
   */
  before: number
  after: number
}

/**
 * Goes letter by letter: each is tried on the current line, and `append` joins neighbours of one
 * run into a segment again. Places are worked out once all lines are settled.
 */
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

  const lines: Segment[][] = [[]]
  for (const letter of runs.flatMap(lettersOf)) {
    const line = lines.at(-1)!
    const grown = append(line, letter)
    // `grown` is a new list, so `line` is unchanged if the letter doesn't fit. An empty line takes
    // its first letter however wide it is; otherwise it would stay blank.
    if (!line.length || widthOf(grown, measure) <= limit) {
      lines[lines.length - 1] = grown
    } else if (lines.length < most) {
      // A left margin has no place at the start of a wrapped line.
      lines.push([{ ...letter, before: 0 }])
    } else {
      // The dots look like the last segment. Unlike in `wrap`, no letter gives way to them:
      // without room they are left out, and the text ends there all the same.
      const dots = { ...line.at(-1)!, text: '...', before: 0, after: 0 }
      if (widthOf([...line, dots], measure) <= limit) line.push(dots)
      break
    }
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

/**
 * Adds up the same margins and widths by which the pieces are placed afterwards, so a line that
 * passes the limit check is as wide when it is laid out.
 */
const widthOf = (line: Segment[], measure: Measure) =>
  line.reduce((sum, { text, fontSize, before, after }) => sum + before + measure(text, fontSize) + after, 0)

function append(line: Segment[], letter: Segment): Segment[] {
  const last = line.at(-1)
  if (last?.run !== letter.run) return [...line, letter]
  // The right margin comes from the new letter: it is 0 until the run's last letter brings the
  // real one.
  return [...line.slice(0, -1), { ...last, text: last.text + letter.text, after: letter.after }]
}
