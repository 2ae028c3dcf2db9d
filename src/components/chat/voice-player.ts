import { ref } from 'vue'
import { audio, type AudioPlayer } from '@/platform/audio'
import { toast } from '@/shell'

/** The id of the message that is heard now. */
export const playingID = ref('')

/** All voice messages share one player, so that a new one ends the one before. */
let player: AudioPlayer | undefined

function cannotPlay() {
  playingID.value = ''
  toast('该音频暂不支持播放')
}

export function playVoice(ID: string, url: string) {
  if (!url) return cannotPlay()
  if (!player) {
    player = audio.create()
    player.on('error', cannotPlay)
    // A call pauses it, and so does a browser that wants a tap first.
    for (const end of ['ended', 'pause'] as const) player.on(end, () => (playingID.value = ''))
  }
  player.src = url
  player.play()
  playingID.value = ID
}

export function stopVoice() {
  if (playingID.value) player?.stop()
  playingID.value = ''
}
