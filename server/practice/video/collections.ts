/*
 * Keeps a member's collection as marks on the classes themselves: each class holds its collectors,
 * and the list is found by searching them all. Audio collections are read from the listeners
 * instead.
 */
import type { Studio } from '../../core.ts'
import { audioType, listeners } from '../meditation/listeners.ts'
import { describeVideo, videos } from './videos.ts'

/** The recorded classes that members have collected. */
export function videoCollections({ get, post, use }: Studio) {
  const { all, find } = use(videos)

  get('mix/video/member/collection/list', ({ member, query }) => {
    if (query.type === audioType) return use(listeners).collectionOf(member)
    return all.filter(({ collectors }) => collectors.has(member)).map((video) => describeVideo(video, member))
  })

  post('mix/video/member/collection/create', ({ member, body }) => {
    find(body.video_id, member).collectors.add(member)
  })

  post('mix/video/member/collection/cancel', ({ member, body }) => {
    // Takes one id or a list of them, as flat turns both into a plain list.
    for (const id of [body.video_id].flat()) find(id, member).collectors.delete(member)
  })
}
