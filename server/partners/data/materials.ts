/*
 * Holds the promotion materials as a plain table: articles with paragraphs, and posters with a
 * smaller line and something to promote. The position of a row, counted from 0, is part of its
 * picture's name, which artwork.ts resolves to the row. Inserting or moving a row therefore gives
 * existing names another cover.
 */
import type { Subject } from '../../media/library.ts'

export interface MaterialRow {
  /**
   * Also the headline on the cover. A row without a smaller line gets an empty one there.
   */
  title: string
  subject: Subject
  /** The text of an article. */
  paragraphs?: string[]
  /** The smaller line of a poster, and what the poster is for. */
  line?: string
  /**
   * Decides which field below is filled: 0 has neither, 1 comes with related_products and 2 with
   * related_page. The type does not enforce this, so new rows must keep to it.
   */
  promotion_type?: 0 | 1 | 2
  related_products?: { product_type: number; product_id: number }
  related_page?: number
}

/** The library of promotion materials. */
export const materialRows: MaterialRow[] = [
  {
    title: '第一次上瑜伽课，你需要知道的五件事',
    subject: 'group',
    paragraphs: [
      '不必等身体变软了再来：柔软是练习的结果，不是入场的条件。',
      '提前十五分钟到，穿有弹性的衣服，课前两小时别吃正餐。有旧伤，先告诉老师。',
      '跟不上的时候就回到婴儿式。能自在地呼吸，比做到哪个体式都重要。',
    ],
  },
  {
    title: '久坐一天，睡前十分钟把肩颈还给自己',
    subject: 'close-up',
    paragraphs: [
      '坐稳，呼气时让右耳慢慢靠近右肩，停留五次呼吸，再换另一侧。',
      '最后仰卧，双臂打开，让地板接住你的重量。',
    ],
  },
  {
    title: '线上小班课，和在教室里有什么不同？',
    subject: 'woman',
    paragraphs: [
      '每节课最多十二人，老师通过画面看着你，随时纠正。',
      '一张垫子、一部手机，省下来的是路上的一个小时。',
    ],
  },
  {
    title: '练习之后吃什么',
    subject: 'food',
    paragraphs: ['先喝一杯温水，半小时后再吃饭。', '一份主食、一份蛋白质、一大把蔬菜，简单就好。'],
  },
  { title: '每天五分钟冥想', line: '关注公众号，收听晚安引导', subject: 'meditation', promotion_type: 0 },
  { title: '周末，去公园练习', line: '户外活动，公众号最先通知', subject: 'park', promotion_type: 0 },
  {
    title: '脊柱养护系统课',
    line: '六节课，照顾久坐的你',
    subject: 'man',
    promotion_type: 1,
    related_products: { product_type: 3, product_id: 102 },
  },
  {
    title: '线上小班四次卡',
    line: '在家上课，老师看得见你',
    subject: 'woman',
    promotion_type: 1,
    related_products: { product_type: 8, product_id: 401 },
  },
  {
    title: '今晚，一起上课',
    line: '看看这周的线上课表',
    subject: 'group',
    promotion_type: 2,
    related_page: 2,
  },
  {
    title: '选一张适合你的卡',
    line: '不知道怎么选，来问我',
    subject: 'pair',
    promotion_type: 2,
    related_page: 3,
  },
]
