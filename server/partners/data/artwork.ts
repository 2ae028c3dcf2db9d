import type { Subject } from '../../media/library.ts'
import { materialRows } from './materials.ts'

/** A picture with words on it. */
export interface Artwork {
  size: [width: number, height: number]
  subject?: Subject
  /** The headline, and a smaller line below it. */
  words?: [string, string]
}

const poster = (subject: Subject, ...words: [string, string]): Artwork => ({
  size: [750, 940],
  subject,
  words,
})

/** The pictures of the app's own picture host, by their name. */
export const appArtwork: Record<string, Artwork> = {
  'alliance/official': poster('meditation', '把日子过慢一点', '每周一篇练习与生活的好文章'),
  'alliance/appmain': poster('woman', '随时随地，练起来', '约课 · 跟练 · 冥想，新人专享好礼'),
  'alliance/smallprogram': poster('pair', '和我一起练瑜伽', '打开小程序，预约你的第一节课'),
  'alliance/img-zb': { size: [981, 411], subject: 'group', words: ['直播互动课', '老师看得见你'] },
  'alliance/img-xitong': { size: [981, 411], subject: 'woman', words: ['系统课', '一步一步学扎实'] },
  'alliance/img-lubo': { size: [981, 411], subject: 'man', words: ['录播课', '想练的时候就练'] },
  'crm/header-bg': { size: [1125, 780], words: ['你的专属顾问', '选课、用卡、练习，随时来问'] },
}

/** The cover of a poster, by the position of its row. */
export function materialArtwork(name: string): Artwork | undefined {
  const row = materialRows[Number(/^material\/(\d+)$/.exec(name)?.[1])]
  return row && poster(row.subject, row.title, row.line ?? '')
}
