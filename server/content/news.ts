import type { NewsArticle } from '../../src/api/NewsApi.ts'
import { paged } from '../answers.ts'
import type { Studio } from '../core.ts'
import { newsCategories, newsRows } from './data/news.ts'

/** The studio's news. */
export function news({ get, day }: Studio) {
  get('mix/cms/index/collection/detail', ({ query }) => {
    const articles: NewsArticle[] = newsRows.map(([title, category, age, text], index) => ({
      id: index + 1,
      title,
      thumb_url: `oss://article/${index + 1}.jpg`,
      thumb_media_url: `oss://article/${index + 1}.jpg`,
      release_at: day(-age),
      category: newsCategories[category]!,
      content: `<p>${text}</p>`,
    }))
    const isAsked = ({ category }: NewsArticle) =>
      !query.category_id || category === newsCategories.find(({ id }) => id === Number(query.category_id))
    return { list: paged(articles.filter(isAsked), query) }
  })

  get('mix/cms/index/collection/category', () => newsCategories)
}
