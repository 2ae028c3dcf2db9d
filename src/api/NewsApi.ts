/*
 * Reads news articles and their categories, with GET requests only. The tag `app_news` picks the
 * collection for both the list and the categories, while a single article is fetched from the
 * material address.
 */
import { memberRequest } from '@/ums'
import type { Id, PagedList, PageQuery } from './types'

const urls = {
  getNewsList: 'mix/cms/index/collection/detail',
  material: 'mix/cms/index/material/detail',
  categorylist: 'mix/cms/index/collection/category',
}

/** News of the studio. */
export const newsApi = {
  urls,

  // The page is wrapped in `list`, one level deeper than a bare `PagedList`.
  getNewsList: (query: PageQuery & { tag: 'app_news'; category_id?: Id }) =>
    memberRequest.get<{ list: PagedList<NewsArticle> }>(urls.getNewsList, { params: query }),
  // Every key is optional, so the compiler accepts a query that names no article.
  getNewsDetail: (query: { id?: Id; label?: string; partner_id?: Id }) =>
    memberRequest.get<NewsArticle>(urls.material, { params: query }),
  getMaterialDetail: (query: object) => memberRequest.get(urls.material, { params: query }),
  categorylist: (query: { tag: 'app_news' }) =>
    memberRequest.get<NewsCategory[]>(urls.categorylist, { params: query }),
}

export interface NewsCategory {
  id: number
  name: string
}

export interface NewsArticle {
  id: number
  title: string
  /** A small and a wide picture. */
  thumb_url?: string | null
  thumb_media_url?: string | null
  release_at?: string | null
  category?: { name: string; theme_color?: string | null } | null
  /** HTML. */
  content?: string | null
}
