/*
 * Lays out the member's year as a poster. The paragraphs of the year report already carry their
 * line counts and gaps; here they become poster items, placed from 208 down on a festive ground.
 */
import type { Painting } from '@/platform/pictures/poster'
import { colours } from './letter'
import {
  frame,
  letterPoster,
  letterTexts,
  picture,
  posterWidth,
  runsOf,
  type PosterTextItem,
} from './poster-layout'
import { yearParagraphs, type YearParagraph, type YearReport } from './year-report'

function itemOf({ words, ...room }: YearParagraph): PosterTextItem {
  if (typeof words === 'string') return { text: words, ...room }
  // Margins take the place of the blanks beside a value.
  const pieces = words.map((piece) => ({ ...piece, text: piece.text.trim() })).filter(({ text }) => text)
  // Pieces that are empty after trimming are gone by now, such as the blank lead of a second
  // course line.
  return { texts: runsOf(pieces), ...room }
}

const buildAnnualPosterTexts = (report: YearReport, nickname?: string) =>
  letterTexts(nickname, yearParagraphs(report).map(itemOf), 208)

/**
 * The rectangle ends at 616 + `contentHeight` - 432, which is where a frame of `contentHeight`
 * from 184 ends too.
 */
const ground = (contentHeight: number, posterHeight: number): Painting['views'] => [
  picture('header', 0, 616),
  { type: 'rect', top: 616, width: posterWidth, height: contentHeight - 432, background: colours.festive },
  ...frame(184, [contentHeight, contentHeight, contentHeight, contentHeight]),
  picture('footer', posterHeight - 176, 176),
  picture('posterlogo', posterHeight - 87, 50, 305),
]

/** The member's year as a picture to send to friends. */
export const annualPoster = (report: YearReport, nickname?: string) =>
  letterPoster(buildAnnualPosterTexts(report, nickname), ground)
