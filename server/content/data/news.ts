/** What the studio writes about. */
export const newsCategories = [
  { id: 1, name: '门店', theme_color: '#00A89F' },
  { id: 2, name: '养生', theme_color: '#D98A3D' },
  { id: 3, name: '课程', theme_color: '#6C74C9' },
]

/** The latest first: title, position of the category, days since, and the text. */
export const newsRows: [title: string, category: number, age: number, text: string][] = [
  [
    '滨江店延长晚间课时，最后一节 20:15 开课',
    0,
    1,
    '应许多下班较晚的会员要求，徐汇滨江店每天增加一节晚间舒缓课，从呼吸开始，在颂钵声里结束。',
  ],
  [
    '换季总是睡不好？从晚饭后的三个小习惯开始',
    1,
    3,
    '早一点吃晚饭、暗一点的灯光、慢一点的呼吸，身体会知道该休息了。',
  ],
  ['阴瑜伽系列更新：安静篇上线', 2, 5, '陆清和老师用六节课，带你在最安静的时刻里照顾自己。'],
  ['西湖店草坪晨练回来了，每周六七点见', 0, 8, '带一条厚一点的垫子，我们在树下开始新的一天。'],
  ['练习前后怎么吃：教练们的日常食谱', 1, 12, '一根香蕉、一小把坚果，比空腹练习更让人安心。'],
  ['二十一天，从第一次站上垫子开始', 2, 16, '零基础系统课免费开放，每天十五分钟。'],
]
