/*
 * Describes the yearly VIP bundle and builds its description as HTML, one block for each benefit.
 */
import { pictureOf } from '../../media/library.ts'

/**
 * Title, text, picture: the description reads them by position, so the order matters.
 */
const benefits = [
  ['会员跟练课', '全部会员跟练课随时练，从晨间唤醒到睡前拉伸。', pictureOf('woman', 3, 'wide')],
  ['会员冥想', '助眠、减压、专注，会员冥想不限次数收听。', pictureOf('meditation', 2, 'wide')],
  ['系统课八折', '按体系学习的系统课程，会员一律八折。', pictureOf('group', 1, 'wide')],
]

/** A year of VIP. Prices are in cents. */
export const vipBundle = {
  id: 1,
  name: 'Lumora VIP 年卡',
  days: 365,
  price: 19900,
  applePrice: 22800,
  appleProduct: 'lumora.vip.year',
  description: benefits
    .map(
      ([title, text, picture]) =>
        `<h3>${title}</h3><p>${text}</p><p><img src="${picture}" alt="" style="border-radius: 12px"></p>`,
    )
    .join(''),
}
