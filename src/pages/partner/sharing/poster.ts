import { appConfig } from '@/config/app'
import type { Painting } from '@/platform/pictures/poster'
import type { UserInfo } from '@/store'
import { toOssUrl } from '@/utils/pictures'

type View = Painting['views'][number]

/** A QR code on a poster; `logo` is the part of its width that the brand's mark takes. */
export interface CodeView {
  type: 'code'
  text: string
  left: number
  top: number
  size: number
  logo?: number
}

/** A painting whose codes are still to be drawn. */
export interface Poster extends Omit<Painting, 'views'> {
  views: (View | CodeView)[]
}

export interface Size {
  width: number
  height: number
}

export const posterWidth = 750

/** A picture of the app's own, on its picture host. */
export const artwork = (name: string) => `${appConfig.cdnPath}base/lumora/${name}.png`

/** What stands in the middle of a partner's codes. */
export const codeLogo = (width: number) => ({
  src: new URL('icon.svg', document.baseURI).href,
  width,
  height: width,
  border: width / 12,
  radius: width / 2,
})

/** Of a picture that fills the poster's width. */
export const scaledHeight = ({ width, height }: Size) => Math.trunc((height * posterWidth) / width)

export const whiteGround = ({ width, height }: Size): View => ({
  type: 'rect',
  background: '#FFFFFF',
  width,
  height,
})

interface Lettering {
  fontSize?: number
  color?: string
  textAlign?: 'center'
  bolder?: boolean
}

/** How far letters rise above their baseline, in their size. */
const ascent = 0.88

export function textLine(content: string, left: number, baseline: number, lettering: Lettering = {}): View {
  const { fontSize = 28, color = '#000000' } = lettering
  return { type: 'text', content, left, top: baseline - fontSize * ascent, ...lettering, fontSize, color }
}

/** How customers reach the partner: by a link, or else by a picture of a code. */
export type Contact = { link: string } | { picture: string }

export function contactOf(user: UserInfo): Contact | undefined {
  const link = user.enterprise_wechat_link || user.wechat_link
  const picture = toOssUrl(user.enterprise_wechat_qrcode || user.wechat_qrcode)
  if (link) return { link }
  return picture ? { picture } : undefined
}

/** What stands below a promoted picture: a code and its `lines`, or with a contact two codes and their labels. */
export interface CodeStrip {
  code: string
  label: string
  lines: [string, string]
  contact?: Contact
}

export const officialAccount = {
  label: '关注公众号',
  lines: ['关注Lumora瑜伽公众号', '享更多福利内容，开启瑜伽生活'],
} satisfies Partial<CodeStrip>

/** Of a strip on a poster, in px from its own top. */
export interface StripMeasures {
  plain: { height: number; codeTop: number; baselines: [number, number] }
  withContact: { height: number; codeTop: number; baseline: number; middles: [number, number] }
}

const codeAt = (text: string, left: number, top: number): CodeView[] =>
  text ? [{ type: 'code', text, left, top, size: 160 }] : []

function plainStrip({ code, lines }: CodeStrip, top: number, { codeTop, baselines }: StripMeasures['plain']) {
  return [
    ...codeAt(code, 48, top + codeTop),
    ...lines.map((line, index) => textLine(line, 240, top + baselines[index]!)),
  ]
}

function contactStrip(
  { code, label }: CodeStrip,
  contact: Contact,
  top: number,
  measures: StripMeasures['withContact'],
) {
  const { codeTop, baseline, middles } = measures
  const second: Poster['views'] =
    'link' in contact
      ? codeAt(contact.link, 444, top + codeTop)
      : [{ type: 'image', url: contact.picture, left: 444, top: top + codeTop, width: 160, height: 160 }]
  const labels = [label, '添加顾问'].map((text, index) =>
    textLine(text, middles[index]!, top + baseline, { textAlign: 'center' }),
  )
  return [...codeAt(code, 148, top + codeTop), ...second, ...labels]
}

/** A picture at its own shape, above the partner's codes. */
export function stripPoster(
  picture: Size & { url: string },
  strip: CodeStrip,
  { plain, withContact }: StripMeasures,
): Poster {
  const top = scaledHeight(picture)
  const size = { width: posterWidth, height: top + (strip.contact ? withContact : plain).height }
  return {
    ...size,
    views: [
      whiteGround(size),
      { type: 'image', url: picture.url, width: posterWidth, height: top },
      ...(strip.contact
        ? contactStrip(strip, strip.contact, top, withContact)
        : plainStrip(strip, top, plain)),
    ],
  }
}
