/*
 * Draws a poster of three numbered cards in a fixed field of 960 by 540. The inner svg fits that
 * field into the size asked for without distortion, while the background outside it fills the
 * rest.
 */
import { sign } from './icons.ts'
import { letters } from './posters.ts'
import type { Canvas } from './scenes.ts'

const steps = [
  { icon: 'wechat-logo', title: '打开微信', line: '搜索门店小程序' },
  { icon: 'wallet', title: '充值余额', line: '登录同一手机号' },
  { icon: 'check-circle', title: '返回 App', line: '选择余额支付' },
]

/** How a member with an iPhone tops up the balance. It is shown small, so its letters are large. */
export function payGuide({ width, height }: Canvas) {
  return (
    `<rect width="${width}" height="${height}" fill="#E6F8F7"/>` +
    `<svg width="${width}" height="${height}" viewBox="0 0 960 540" font-family="${letters}" text-anchor="middle">` +
    `<text x="480" y="98" font-size="52" font-weight="600" fill="#17474C">余额不足？三步完成充值</text>` +
    steps.map(step).join('') +
    `<text x="480" y="500" font-size="34" fill="#3D6B6E">长按可保存本图</text></svg>`
  )
}

function step({ icon, title, line }: (typeof steps)[number], index: number) {
  // The centres fall at 172, 480 and 788. Cards 288 wide then leave gaps of 20 and equal margins
  // of 28 at both sides; a fourth step would fall outside the field.
  const x = 172 + index * 308
  return (
    `<rect x="${x - 144}" y="144" width="288" height="292" rx="28" fill="#fff"/>` +
    sign(icon, x, 228, 104, '#12A79E') +
    `<text x="${x}" y="340" font-size="42" font-weight="600" fill="#17474C">${index + 1}. ${title}</text>` +
    `<text x="${x}" y="398" font-size="35" fill="#3D6B6E">${line}</text>`
  )
}
