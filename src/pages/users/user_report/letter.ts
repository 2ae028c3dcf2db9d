import { appConfig } from '@/config/app'

/** A stretch of a paragraph. */
export interface Piece {
  text: string
  /** One of the member's own values: it stands out, and larger when it `isNum`. */
  blod?: boolean
  isNum?: boolean
}

/** Plain text, or text with the member's values in it. */
export type Paragraph = string | Piece[]

/** The colours of both reports, on the screen and on their posters. */
export const colours = {
  ink: '#7D3E19',
  highlight: '#e32b0c',
  frame: '#FFD278',
  paper: '#FFFDE9',
  festive: '#B60D10',
}

export const greeting = (nickname?: string | null) => `亲爱的${nickname ?? ''}：`

export const artwork = (name: string, folder = 'year-report') =>
  `${appConfig.cdnPath}base/lumora/${folder}/${name}.png`
