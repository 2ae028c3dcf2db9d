import { createEventHook } from '@vueuse/core'
import type { MomentDetail, MomentMessage } from '@/api/MomentApi'

/** One post may stand in several feeds, on a member's home and in its detail at once: each hears what became of it. */
const changed = createEventHook<[id: number, change: Partial<MomentMessage>]>()
const deleted = createEventHook<number>()

export const tellChange = changed.trigger
export const tellDeletion = deleted.trigger

/** What can change of a post. Its author and its time stay as each list words them. */
const changing = [
  'info',
  'content',
  'front_cover',
  'praise',
  'praise_number',
  'comment_count',
  'collection',
  'collection_count',
] as const

export const latestOf = (post: MomentMessage): Partial<MomentMessage> =>
  Object.fromEntries(changing.map((field) => [field, post[field]]))

export const tellLatest = (post: MomentMessage) => tellChange(post.id, latestOf(post))

/** Keeps the posts of a list in step with all other views of them, as long as its page lives. */
export function keepInStep(list: { items: MomentMessage[] }) {
  changed.on((id, change) => {
    for (const post of list.items) if (post.id === id) Object.assign(post, change)
  })
  deleted.on((id) => (list.items = list.items.filter((post) => post.id !== id)))
}

/** The detail in the form of the lists. */
export const asPost = ({ is_collection, collection_number, ...post }: MomentDetail): MomentMessage => ({
  ...post,
  collection: is_collection,
  collection_count: collection_number,
})
