/** The server's ids are numbers; those that came through a page's address are text. */
export type Id = number | string

/** Yuan or a count: the server sends a number or the number as text. */
export type Amount = number | string

/** One page of a list. More pages exist while `last_page` is above `current_page`. */
export interface PagedList<T> {
  data: T[]
  current_page: number
  last_page: number
  total: number
}

/** The community's form of a paged list, asked for with `limit`. */
export interface CommunityList<T> {
  data: T[]
  page: number
  totalPage: number
  total?: number
}

/** Pages count from 1. */
export type PageQuery = { page?: number; size?: number }

/** A piece of the content store, found by its label. The content is HTML unless said otherwise. */
export interface CmsMaterial<Content = string> {
  title: string
  content: Content
  thumb_media_url?: string
}

export interface Banner {
  thumb_url: string
  title: string
  link_type: number
  /** An id, "app://" and a route, or a web address: `link_type` says which. */
  link: string | number
}
