import type { ShareDetail } from '@/hooks/outside/share-card'
import type { Painting } from '@/platform/pictures/poster'
import { sized } from '@/utils/pictures'

/** Width of the poster and of its cover, in px. */
export const posterWidth = 327

/** A cover of unknown shape is shown as a square. */
export const heightOfCover = (width: number, height: number) =>
  width && height ? Math.round((posterWidth * height) / width) : posterWidth

/** The cover in the poster's shape, at twice its size. */
export const headImg = ({ preview_cover_url }: ShareDetail, height: number) =>
  sized(preview_cover_url, posterWidth * 2, height * 2)

function invitation({ page_url }: ShareDetail, prefix: string) {
  return `给你推荐一个不错的${prefix || (page_url.includes('activity') ? '活动' : '课程')}， `
}

/** What a friend gets: the cover, its name, and a code that leads to it. */
export function sharePainting(detail: ShareDetail, height: number, code: string, prefix: string): Painting {
  const line = { type: 'text', left: 84, fontSize: 12, color: '#707070', bolder: true } as const
  return {
    width: posterWidth,
    height: height + 146,
    views: [
      { type: 'rect', background: '#fff', width: posterWidth, height: height + 146 },
      { type: 'image', url: headImg(detail, height), width: posterWidth, height },
      {
        type: 'text',
        content: detail.name || '无',
        left: 16,
        top: height + 16,
        width: 280,
        fontSize: 18,
        lineHeight: 25,
        color: '#1B1E25',
        breakWord: true,
        bolder: true,
      },
      { type: 'image', url: code, left: 16, top: height + 76, width: 56, height: 56 },
      { ...line, content: invitation(detail, prefix), top: height + 82 },
      { ...line, content: '扫码或长按识别了解更多详情！', top: height + 102 },
    ],
  }
}
