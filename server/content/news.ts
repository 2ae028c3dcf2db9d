/*
 * Builds the news articles from rows of data and serves them as a list by category, with the
 * categories beside it. The find it hands back lets another area look up one article.
 */
import type { NewsArticle, NewsCategory } from '../../src/api/NewsApi.ts'
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { pictureOf } from '../media/library.ts'
import { newsCategories, newsRows } from './data/news.ts'

/** The studio's news. */
export function news({ get, day }: Studio) {
  // Made anew at each call, so release dates move along with the studio's day. Ids are row numbers
  // from 1: a row put in the middle shifts the ids after it.
  const articles = () =>
    newsRows.map(([title, position, age, subject, text], index) => {
      const { id: category_id, name, theme_color, closing } = newsCategories[position]!
      const article: NewsArticle = {
        id: index + 1,
        title,
        thumb_url: pictureOf(subject, index),
        thumb_media_url: pictureOf(subject, index, 'wide'),
        release_at: day(-age),
        category: { name, theme_color },
        content: `<p>${text}</p>${closing}`,
      }
      return { ...article, category_id }
    })

  get('mix/cms/index/collection/detail', ({ query }) => {
    const wanted = Number(query.category_id)
    // A category that is missing, 0 or not a number selects all articles.
    const found = articles().filter(({ category_id }) => !wanted || category_id === wanted)
    return { list: paged(found, query) }
  })

  get('mix/cms/index/collection/category', (): NewsCategory[] =>
    newsCategories.map(({ id, name }) => ({ id, name })),
  )

  return { find: (id: unknown) => articles().find((article) => article.id === Number(id)) }
}
