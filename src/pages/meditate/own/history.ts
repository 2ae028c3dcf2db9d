/*
 * Gives each span of the history its title and audios, the newest under the date of `now`.
 */
import type { AudioHistory } from '@/api/MixVideoApi'

/** The sections of the play history that hold something. */
export function historySections(history: AudioHistory | undefined, now = new Date()) {
  const sections = [
    { title: `${now.getMonth() + 1}月${now.getDate()}日`, entries: history?.today },
    { title: '一周内', entries: history?.week },
    { title: '更早之前', entries: history?.earlier },
  ]
  // Entries without video_info add no audio, so a section may vanish though it had entries.
  return sections
    .map(({ title, entries }) => ({
      title,
      audios: entries?.flatMap((entry) => entry.video_info ?? []) ?? [],
    }))
    .filter(({ audios }) => audios.length)
}
