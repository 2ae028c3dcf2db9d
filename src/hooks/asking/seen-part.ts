import type { PageQuery } from '@/api/types'

/**
 * Which part of a list to ask for. The first page asked for again brings all that was seen, so that a list brought
 * up to date doesn't shrink under the member who comes back to it:
 *
 *     const list: GrowingList<Post> = usePagedList((page) => api.getPosts(seenPart(list, page)))
 */
export function seenPart(list: { items: unknown[] }, page: number, size = 10): Required<PageQuery> {
  const seen = Math.ceil(list.items.length / size)
  return page > 1 ? { page: seen + 1, size } : { page, size: size * Math.max(1, seen) }
}
