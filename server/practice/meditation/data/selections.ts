import type { SoundName } from '../../../media/library.ts'

/** A list of audios that the studio put together. Albums, shelves and their group share one range of ids. */
export interface Selection {
  id: number
  key?: string
  name: string
  describe: string
  subject?: SoundName
  audioIds: number[]
}

export const albums: (Selection & { subject: SoundName })[] = [
  {
    id: 1,
    name: '雨的十二种声音',
    describe: '从屋檐到山寺，十二场不同的雨。没有人声，适合入睡、阅读，或者什么都不做。',
    subject: 'rain',
    audioIds: [21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 31, 32],
  },
  {
    id: 2,
    name: '森林与溪流',
    describe: '沿着溪水往山里走，把城市留在身后。',
    subject: 'forest',
    audioIds: [33, 34, 35, 36],
  },
  {
    id: 3,
    name: '深夜的海',
    describe: '让呼吸跟着潮水，一起慢下来。',
    subject: 'sea',
    audioIds: [37, 38, 39],
  },
  {
    id: 4,
    name: '颂钵与风铃',
    describe: '听一个声音从响起到消失，就是一次完整的练习。',
    subject: 'bowl',
    audioIds: [40, 41, 42],
  },
]

export const recommended: Selection = {
  id: 11,
  key: 'meditation_recommend',
  name: '为你推荐',
  describe: '不知道听什么的时候，就从这里开始。',
  audioIds: [1, 7, 4, 9, 2, 5, 8, 12, 3, 33, 37, 53],
}

export const bedtime: Selection = {
  id: 12,
  name: '睡前片刻',
  describe: '关上灯，把今天轻轻放下。',
  audioIds: [5, 12, 3, 1, 71, 51],
}

export const forTheBusy: Selection = {
  id: 13,
  name: '给忙碌的你',
  describe: '两件事之间的几分钟，也够好好喘一口气。',
  audioIds: [11, 6, 7, 2, 72],
}

/** It holds the albums, and no audios of its own. */
export const albumGroup: Selection = {
  id: 100,
  name: '声音场景',
  describe: '闭上眼睛，去一个安静的地方。',
  audioIds: [],
}
