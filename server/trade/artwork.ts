import type { Studio } from '../core.ts'
import { drawPicture } from '../media/pictures/index.ts'

/** The fixed pictures of the coupon shop and of the gift packs, and what is drawn for each. */
const pictures = {
  'home/discount_banner.png': ['picture/props/wide-1.jpg', 'w_1050,h_350'],
  'gift/header_1.png': ['picture/park/wide-1.jpg', 'w_780,h_448'],
} as const

export function artwork({ app }: Studio) {
  for (const [path, [picture, size]] of Object.entries(pictures)) {
    app.get(`/cdn/base/lumora/${path}`, ({ body }) =>
      body(drawPicture(picture, size), 200, { 'Content-Type': 'image/svg+xml' }),
    )
  }
}
