import type { Painting } from '@/platform/pictures/poster'
import type { PosterText } from '@/utils/poster-text'
import { artwork, colours, greeting, type Piece } from './letter'

type View = Painting['views'][number]

/** A paragraph, as plain text or in runs, with the lines kept free for it and the gap below. */
export interface PosterTextItem {
  text?: string
  texts?: PosterText['texts']
  line?: number
  space?: number
}

type SpacedText = PosterText & { space?: number }

export const posterWidth = 375
const lineHeight = 21
const left = 60

export const runsOf = (pieces: Piece[]): PosterTextItem['texts'] =>
  pieces.map(({ text, blod, isNum }, index) =>
    blod
      ? {
          text,
          fontSize: isNum ? 20 : 14,
          color: colours.highlight,
          marginLeft: index ? 4 : 0,
          marginRight: 4,
        }
      : { text },
  )

const greetingView = (nickname: string | undefined, top: number): SpacedText => ({
  type: 'text',
  content: greeting(nickname),
  top,
  left,
  width: 255,
  fontSize: 17,
  lineHeight: 24,
  color: colours.ink,
  bolder: true,
})

/** Sets paragraphs one below the other. */
function layoutPosterTexts(items: PosterTextItem[], firstTop: number): SpacedText[] {
  let next = firstTop
  return items.map(({ text, texts, line = 0, space = 12 }) => {
    const top = next
    next += lineHeight * (line || 1) + space
    return {
      type: 'text',
      content: text,
      texts,
      top,
      left,
      width: 250,
      fontSize: 14,
      lineHeight,
      color: colours.ink,
      breakWord: line > 1,
      MaxLineNumber: line || 2,
      space,
    }
  })
}

/** The greeting at `top`, and the paragraphs below it. */
export const letterTexts = (nickname: string | undefined, items: PosterTextItem[], top: number) => [
  greetingView(nickname, top),
  ...layoutPosterTexts(items, top + 34),
]

/** Texts on a ground that grows with them. `extra` is added to its height. */
export function letterPoster(
  texts: SpacedText[],
  ground: (contentHeight: number, posterHeight: number) => View[],
  extra = 0,
): Painting {
  const heightOf = ({ MaxLineNumber, space = 0 }: SpacedText) =>
    MaxLineNumber ? lineHeight * MaxLineNumber + space : 13
  const contentHeight = texts.reduce((sum, text) => sum + heightOf(text), 190)
  const posterHeight = 700 + Math.max(0, contentHeight - 500)
  return {
    width: posterWidth,
    height: posterHeight + extra,
    views: [...ground(contentHeight, posterHeight), ...texts],
  }
}

/** A picture in the middle of the poster, or across it. */
export const picture = (name: string, top: number, height: number, width = posterWidth): View => ({
  type: 'image',
  url: artwork(name),
  top,
  left: (posterWidth - width) / 2,
  width,
  height,
})

/** The card's double frame: four boxes, each inside the one before. */
export function frame(top: number, heights: [number, number, number, number]): View[] {
  const boxes = [
    { inset: 0, colour: colours.frame, lineWidth: 5, borderRadius: 10 },
    { inset: 5, colour: colours.paper, lineWidth: 8, borderRadius: 5 },
    { inset: 9, colour: colours.frame, lineWidth: 2, borderRadius: 4 },
    { inset: 11, colour: colours.paper },
  ]
  return boxes.map(({ inset, colour, ...outline }, index) => ({
    type: 'rect',
    top: top + inset,
    left: 35 + inset,
    width: 305 - 2 * inset,
    height: heights[index],
    background: colour,
    lineColor: colour,
    ...outline,
  }))
}
