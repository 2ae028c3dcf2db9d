/*
 * Lays out a studio's letter as a poster. Opening, filled-in paragraphs and closing become one
 * list of items with estimated line counts, `letterTexts` places them from 231 down, and
 * `letterPoster` sets them on the ground.
 */
import type { Piece } from './letter'
import { frame, letterPoster, letterTexts, picture, runsOf, type PosterTextItem } from './poster-layout'
import type { StudioPracticeReport } from './studio-report'

/**
 * Rounded up, so 30 characters count as 2 lines; an empty paragraph counts as 0.
 */
const plainItem = (text: string): PosterTextItem => ({ text, line: Math.ceil(text.length / 18) })

/** Values take more room than plain text. */
const filledItem = (pieces: Piece[], index: number, all: Piece[][]): PosterTextItem => ({
  texts: runsOf(pieces),
  line: Math.ceil(pieces.map(({ text }) => text).join('').length / 17),
  space: index === all.length - 1 ? 12 : 6,
})

/** The personal wishes stay off the poster. */
function buildStudioPosterTexts(
  { opening_phrase, newList, closing_phrase }: StudioPracticeReport,
  nickname?: string,
) {
  const items = [
    ...opening_phrase.map(plainItem),
    ...newList.map(filledItem),
    ...closing_phrase.map(plainItem),
  ]
  return letterTexts(nickname, items, 231)
}

/**
 * The background and the footer both end 80 below `posterHeight`, and the download strip fills the
 * next 80. Together that is the 160 passed to `letterPoster`, so change them together.
 */
const ground = (contentHeight: number, posterHeight: number) => [
  picture('hall-bg', 0, posterHeight + 80),
  picture('hall-header', 0, 207),
  picture('hall-footer', posterHeight - 260, 340),
  ...frame(207, [contentHeight - 140, contentHeight - 150, contentHeight - 158, contentHeight - 162]),
  picture('hall-download', posterHeight + 80, 80),
]

/** A studio's letter as a picture to send to friends. */
export const studioPoster = (report: StudioPracticeReport, nickname?: string) =>
  letterPoster(buildStudioPosterTexts(report, nickname), ground, 160)
