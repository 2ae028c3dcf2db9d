import { onScopeDispose, reactive } from 'vue'
import { bestRendition, type PlayRendition } from '@/api/records/renditions'
import { casting } from '@/platform/casting/casting'
import type { Renderer } from '@/platform/casting/dlna'
import { storage, toast } from '@/shell'

/** The id of what was cast last: a TV plays on when its page has closed. */
export const lastCast = {
  get: () => storage.get<string>('node_id'),
  set: (id: string) => storage.set('node_id', id),
}

/** The TVs around, and the way of a video to one of them. */
export function useCastDevices() {
  let stopListening = () => {}
  onScopeDispose(() => stopListening())

  const tvs = reactive({
    found: [] as Renderer[],
    isSearching: true,

    search() {
      stopListening()
      stopListening = casting.startSearch((report) => {
        if (report.code === 1) tvs.found = report.result ?? []
        if (report.code === 2) tvs.isSearching = false
      })
    },

    /** True when the TV has taken it; a failure is told here. */
    async cast({ udn }: Renderer, mediaId: string, renditions: PlayRendition[] = []) {
      const mediaURL = bestRendition(renditions)?.PlayURL
      const isTaken = !!mediaURL && (await play({ udn, mediaURL }))
      if (isTaken) lastCast.set(mediaId)
      else toast('若投屏失败，请尝试重新扫描')
      return isTaken
    },
  })
  return tvs
}

const play = (media: { udn: string; mediaURL: string }) =>
  new Promise<boolean>((resolve) =>
    casting.playVideo(media, ({ code, desc }) => {
      if (code !== 0 || desc === '播放成功') resolve(code === 0)
    }),
  )
