import type { Id } from './types'

const scoped = (key: string) => (path: string, id?: Id | null) =>
  `${path}?${key}=${encodeURIComponent(id ?? 'null')}`

/** The path of a call that belongs to one studio. The server expects the word null when there is none. */
export const inHall = scoped('hall_id')

/** The path of a call that belongs to one organisation. */
export const inOrg = scoped('org_id')
