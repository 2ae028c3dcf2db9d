import type { PracticeReport } from '@/api/MemberApi'
import type { Piece } from './letter'

/** A studio's letter, cut into its paragraphs and with the member's values filled in. */
export interface StudioPracticeReport {
  opening_phrase: string[]
  newList: Piece[][]
  closing_phrase: string[]
  wishes: string[]
}

type Values = NonNullable<PracticeReport['extends']>

const weeklyAverage = '平均每周练习{$week_counts}次，'

const linesOf = (text?: string | null) => (text ? text.split(/\r\n|[\r\n↵]|<br\/>/) : [])

const pieceOf = (text: string, blod: boolean): Piece => ({ text, blod, isNum: /^\d+(\.\d+)?$/.test(text) })

/** Each value is filled in once; any other placeholder stays as it was written. */
function fill(paragraph: string, values: Values): Piece[] {
  const unused = new Set(Object.keys(values))
  const pieces: Piece[] = []
  let from = 0
  for (const { 0: placeholder, 1: key = '', index } of paragraph.matchAll(/\{\$([^{}]*)\}/g)) {
    if (!unused.delete(key)) continue
    pieces.push(pieceOf(paragraph.slice(from, index), false), pieceOf(String(values[key] ?? ''), true))
    from = index + placeholder.length
  }
  return [...pieces, pieceOf(paragraph.slice(from), false)]
}

export function prepareReport(answer: PracticeReport | null | undefined): StudioPracticeReport {
  const values = answer?.extends ?? {}
  // Less than once a week is nothing to write home about.
  const content =
    Number(values.week_counts) < 1 ? answer?.content?.replace(weeklyAverage, '') : answer?.content
  return {
    opening_phrase: linesOf(answer?.opening_phrase),
    newList: linesOf(content).map((paragraph) => fill(paragraph, values)),
    closing_phrase: linesOf(answer?.closing_phrase),
    wishes: linesOf(answer?.wishes),
  }
}
