/*
 * Serves the albums and shelves of audios, and the group that holds the albums. Each selection
 * stores only audio ids; the cards are looked up at each request through withIds, which keeps
 * their order and leaves out audios not on show.
 */
import type { MeditationCollection, MeditationGroupEntry } from '../../../src/api/MeditationApi.ts'
import { paged, refuse } from '../../answers.ts'
import type { Studio } from '../../core.ts'
import { pictureOf } from '../../media/library.ts'
import { collections } from '../courses/collections.ts'
import { audios } from './audios.ts'
import { albumGroup, albums, bedtime, forTheBusy, recommended, type Selection } from './data/selections.ts'

/**
 * Album 1 asks for rain picture 101; a shelf without a subject, such as 11, for night picture 111.
 */
const imageOf = ({ id, subject = 'night' }: Selection) => pictureOf(subject, 100 + id)

const albumCards = albums.map((album): MeditationCollection => ({
  id: album.id,
  name: album.name,
  image: imageOf(album),
  count: album.audioIds.length,
}))

/** The albums, and the shelves of the meditation home. */
export function selections({ get, use }: Studio) {
  const { withIds } = use(audios)
  const all = [...albums, recommended, bedtime, forTheBusy, albumGroup]
  // This lets the collections find an album's card by its id under kind 4.
  use(collections).offer(4, (id) => albumCards.find((card) => card.id === id))

  /** Asked without a size, it answers all audios as a plain list. */
  get('shortvideo/collections-items/list', ({ query }) => {
    // A key takes precedence over an id. Without the test for query.key, a missing key would equal
    // the missing key of the first album.
    const selection =
      all.find(({ id, key }) => (query.key ? key === query.key : id === Number(query.id))) ??
      refuse(400, 'UNKNOWN_COLLECTION', '合集不存在')
    const { id, name, describe, audioIds } = selection
    const cards = withIds(audioIds).map(({ card }) => card)
    return { id, name, describe, image: imageOf(selection), items: query.size ? paged(cards, query) : cards }
  })

  // Only the group's id, 100, has albums below it; others get an empty page.
  get('shortvideo/collections/list', ({ query }) => ({
    items: paged(Number(query.id) === albumGroup.id ? albumCards : [], query),
  }))

  get('shortvideo/collections/group', () => ({
    items: [bedtime, albumGroup, forTheBusy].map(({ id, name }): MeditationGroupEntry => ({
      id,
      name,
      type: id === albumGroup.id ? 'group' : 'single',
    })),
  }))
}
