/** The members who keep the community alive: nickname, and whether it is a man. */
export const neighbours: [nickname: string, isMan?: true][] = [
  ['阿禾'],
  ['一只慢慢'],
  ['陈屿', true],
  ['桃子爱拉伸'],
  ['Momo'],
  ['老周练瑜伽', true],
  ['半夏'],
  ['小鹿的早餐'],
  ['青柠气泡'],
  ['大川', true],
  ['知秋'],
  ['温温'],
]
