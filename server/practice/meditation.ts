/*
 * Serves meditation audios, the lists made of them and the albums, all from fixed tables. The
 * cards are built once, when the module loads, and shared by all requests, so handlers must copy
 * before they sort or change them. Positions tie the tables together: an audio's id is its
 * position plus one, while the selections and the last studies point to audios by the bare
 * position.
 */
import type { LastStudy } from '../../src/api/HomeApi.ts'
import type {
  MeditationAudio,
  MeditationCollection,
  MeditationGroupEntry,
} from '../../src/api/MeditationApi.ts'
import { paged, refuse } from '../answers.ts'
import type { Studio } from '../core.ts'
import { albumRows, audioRows, selections } from './data/meditation.ts'
import { countText } from '../formats.ts'
import { members } from '../account/members.ts'

/**
 * Inserting or moving a row in audioRows shifts the ids after it and changes what the selections
 * point to; a new row belongs at the end.
 */
const audios: MeditationAudio[] = audioRows.map(([name, minutes, vip, plays, tagNames], index) => ({
  id: index + 1,
  name,
  preview_cover_url: `oss://meditate/${index + 1}.jpg`,
  pay_type: vip ? 2 : 0,
  course_duration: minutes * 60,
  play_count_text: countText(plays),
  tagNames,
}))

const albums: MeditationCollection[] = albumRows.map(([name, count, picture], index) => ({
  id: index + 1,
  name,
  image: `oss://meditate/album-${picture}.jpg`,
  count,
}))

/** The id of the one group of albums; the lists of audios have lower ones. */
const albumGroup = 100

/** Audios to meditate with, the lists that the studio made of them, and its albums. */
export function meditation(studio: Studio) {
  const { get, post } = studio
  const { demo } = studio.use(members)

  post<{ sort: [string, string]; keyword: string; page: number; size: number }>(
    'shortvideo/meditation/list',
    ({ body }) => {
      // The card holds the count only as text, so the number is read from the row: id 7 is row 6.
      const plays = ({ id }: MeditationAudio) => audioRows[id - 1]![3]
      // The filter also makes the copy that sort and reverse below may reorder. Without a keyword,
      // the empty text matches each name.
      const found = audios.filter(({ name }) => name.includes(body.keyword ?? ''))
      if (body.sort?.[0] === 'play_count_sum') found.sort((a, b) => plays(b) - plays(a))
      // Audios have no date, so the end of the table counts as the newest.
      if (body.sort?.[0] === 'create_time') found.reverse()
      return paged(found, body)
    },
  )

  get('shortvideo/collections-items/list', ({ query }) => {
    // A list is found by its key or by its position plus one: id 2 gives the list with the key
    // sleep. A missing id becomes NaN and matches nothing.
    const found = selections.findIndex(
      ({ key }, index) => key === query.key || index + 1 === Number(query.id),
    )
    // When nothing is found, the index is -1, which reads undefined and leads to the refusal.
    const selection = selections[found] ?? refuse(400, 'UNKNOWN_COLLECTION', '合集不存在')
    return {
      id: found + 1,
      name: selection.name,
      items: paged(
        selection.audios.map((index) => audios[index]),
        query,
      ),
    }
  })

  get('shortvideo/collections/list', ({ query }) => ({ items: paged(albums, query) }))

  // The ids 2 and 3 are positions plus one, as the route for a list's items expects them.
  get('shortvideo/collections/group', (): { items: MeditationGroupEntry[] } => ({
    items: [
      { id: 2, name: selections[1]!.name, type: 'single' },
      { id: albumGroup, name: '声音场景', type: 'group' },
      { id: 3, name: selections[2]!.name, type: 'single' },
    ],
  }))

  /** What the demo's members listened to last. */
  const heard = new Map([
    [demo.plain, { index: 4, study_state: 0, study_time: 372 }],
    [demo.vip, { index: 8, study_state: 0, study_time: 1105 }],
  ])
  post('shortvideo/meditation/member/lastStudy', ({ member }): (MeditationAudio & LastStudy)[] => {
    // A member without an entry gets an empty list, others a list of one.
    const last = heard.get(member)
    if (!last) return []
    const { index, ...study } = last
    return [{ ...audios[index]!, ...study }]
  })
}
