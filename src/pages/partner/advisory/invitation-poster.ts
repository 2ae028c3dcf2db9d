/*
 * Describes an invitation poster as a list of positioned views, with the link as a code in a
 * double frame. The height follows from the proportions of the background picture, while the views
 * on it have fixed coordinates.
 */
import {
  artwork,
  posterWidth,
  scaledHeight,
  textLine,
  whiteGround,
  type Poster,
  type Size,
} from '../sharing/poster'

export const invitationGround = artwork('alliance/hhr-bg')

const middle = posterWidth / 2
const caption = { fontSize: 32, color: '#1B1E25', textAlign: 'center' } as const

/**
 * One width serves for both sides, so a frame is square. The two calls nest: 334 wide at 208 and
 * 322 wide at 214 leave 6 on each side.
 */
const frame = (left: number, top: number, width: number, colour: string) =>
  ({
    type: 'rect',
    left,
    top,
    width,
    height: width,
    borderRadius: 10,
    lineWidth: 20,
    lineColor: colour,
    background: '#FFFFFF',
  }) as const

/** `ground` is the size of the background picture. */
export function invitationPoster(ground: Size, link: string, name?: string): Poster {
  const size = { width: posterWidth, height: scaledHeight(ground) }
  // A missing or empty name drops both lines, and nothing else moves up into their place.
  const nameLines = name
    ? [
        textLine(name, middle, 710, { fontSize: 48, bolder: true, textAlign: 'center' }),
        textLine('诚邀您加入团队', middle, 790, caption),
      ]
    : []
  return {
    ...size,
    views: [
      whiteGround(size),
      { type: 'image', url: invitationGround, ...size },
      { type: 'image', url: artwork('partner/logo'), left: 48, top: 120, width: 92, height: 48 },
      { type: 'image', url: artwork('partner/title'), left: 76, top: 228, width: 600, height: 362 },
      ...nameLines,
      frame(208, 844, 334, '#D6EDF4'),
      frame(214, 850, 322, '#FFFFFF'),
      { type: 'code', text: link, left: 232, top: 868, size: 285, logo: 0.24 },
      textLine('扫码申请加入', middle, 1256, { ...caption, bolder: true }),
    ],
  }
}
