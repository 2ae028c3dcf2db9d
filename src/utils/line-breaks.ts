interface Letter {
  text: string
}

/** Whether the line of that number, counted from 0, has room for these letters. */
type Fits<Some> = (line: Some[], index: number) => boolean

const inWord = /[\p{Script=Latin}\d.'%]/u
const closing = /[\s，。、；：！？”’）》…,;:!?)]/u
const opening = /[“‘（《(]/u

/** A Latin word and a number stay whole, and a punctuation mark stays with its word. */
const belongTogether = (before: Letter, after: Letter) =>
  (inWord.test(before.text) && inWord.test(after.text)) ||
  closing.test(after.text) ||
  opening.test(before.text)

/** The last good place to break at or before `end`. A word that fills the line is broken where the line ends. */
function goodEnd(letters: Letter[], end: number): number {
  for (let at = end; at > 0; at--) {
    const after = letters[at]
    if (!after || !belongTogether(letters[at - 1]!, after)) return at
  }
  return end
}

/** How many of the letters go on a line: the first does, however wide it is. */
function fullEnd<Some>(letters: Some[], fits: (line: Some[]) => boolean): number {
  let end = 1
  while (end < letters.length && fits(letters.slice(0, end + 1))) end++
  return end
}

/** Breaks a text into `most` lines or fewer, between its words, unless only breaking inside them leaves it uncut. */
export function breakLines<Some extends Letter>(letters: Some[], most: number, fits: Fits<Some>) {
  function fill({ keepsWords }: { keepsWords: boolean }) {
    const lines: Some[][] = []
    let rest = letters
    while (rest.length && lines.length < most) {
      const full = fullEnd(rest, (line) => fits(line, lines.length))
      const end = keepsWords && lines.length < most - 1 ? goodEnd(rest, full) : full
      lines.push(rest.slice(0, end))
      rest = rest.slice(end)
    }
    return { lines, isCut: rest.length > 0 }
  }

  const byWords = fill({ keepsWords: true })
  if (!byWords.isCut) return byWords
  const byLetters = fill({ keepsWords: false })
  return byLetters.isCut ? byWords : byLetters
}
