interface Letter {
  text: string
}

/** How many of these letters the line of that number, counted from 0, has room for. */
type Room<Some> = (letters: Some[], line: number) => number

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

function fillLines<Some>(letters: Some[], most: number, room: Room<Some>) {
  const lines: Some[][] = []
  let rest = letters
  while (rest.length && lines.length < most) {
    const end = room(rest, lines.length)
    lines.push(rest.slice(0, end))
    rest = rest.slice(end)
  }
  return { lines, isCut: rest.length > 0 }
}

/** Breaks a text into `most` lines or fewer, between its words, unless only breaking inside them leaves it uncut. */
export function breakLines<Some extends Letter>(letters: Some[], most: number, room: Room<Some>) {
  const byWords = fillLines(letters, most, (rest, line) =>
    line === most - 1 ? room(rest, line) : goodEnd(rest, room(rest, line)),
  )
  if (!byWords.isCut) return byWords
  const byLetters = fillLines(letters, most, room)
  return byLetters.isCut ? byWords : byLetters
}

/** How many letters, from the first on, stay within a width. */
export function countFitting<Some>(letters: Some[], fits: (first: Some[]) => boolean): number {
  const over = letters.findIndex((_, index) => !fits(letters.slice(0, index + 1)))
  return over < 0 ? letters.length : over
}
