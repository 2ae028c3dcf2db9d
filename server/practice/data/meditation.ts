/** What is listened to: name, minutes, whether only VIP members may, how often it was, and tags. */
type AudioRow = [name: string, minutes: number, vip: boolean, plays: number, tags: string[]]

export const audioRows: AudioRow[] = [
  ['雨夜入眠', 20, false, 86200, ['助眠', '雨声']],
  ['三分钟呼吸空间', 3, false, 64100, ['呼吸', '随时随地']],
  ['身体扫描', 18, true, 42700, ['放松', '觉察身体']],
  ['山间晨雾', 12, true, 23800, ['晨间', '自然']],
  ['放下今天', 15, false, 57300, ['睡前', '情绪', '释放']],
  ['一炷香的专注', 25, true, 19600, ['专注', '静坐']],
  ['焦虑时听这一段', 8, false, 71500, ['减压', '情绪急救']],
  ['海浪与长呼气', 16, true, 30900, ['呼吸', '海浪']],
  ['颂钵浴', 30, true, 27400, ['颂钵', '深度放松']],
  ['慈心练习', 14, true, 16800, ['慈心', '关系']],
  ['通勤路上的正念', 10, false, 33500, ['正念', '通勤']],
  ['感谢这一天', 9, false, 21700, ['睡前', '感恩']],
]

/** Albums of sounds without a voice: name, how many, and the number of its picture. */
export const albumRows: [name: string, sounds: number, picture: number][] = [
  ['雨的十二种声音', 12, 1],
  ['森林与溪流', 9, 7],
  ['深夜的海', 8, 8],
  ['颂钵与风铃', 6, 9],
]

/** Lists that the studio put together, by the positions of their audios. */
export const selections = [
  { key: 'meditation_recommend', name: '为你推荐', audios: [0, 6, 3, 8, 1] },
  { key: 'sleep', name: '睡前十分钟', audios: [4, 11, 2, 0] },
  { key: 'work', name: '给忙碌的你', audios: [10, 5, 6, 1] },
]
