import type { MixAudio } from '@/api/MixVideoApi'

/** The line below a title: begun minutes, and how many have practised. */
export function audioFacts({ data, play_count }: Pick<MixAudio, 'data' | 'play_count'>): string {
  const minutes = Math.ceil((data?.duration ?? 0) / 60)
  const plays = play_count ?? 0
  return `${minutes}分钟 · ${plays > 10_000 ? '1W+' : plays}人已练习`
}
