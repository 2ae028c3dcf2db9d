/*
 * Looks a label up among the texts, then among the posters, and only then takes the id for a news
 * article.
 */
import type { Banner, CmsMaterial } from '../../src/api/types.ts'
import type { Studio } from '../core.ts'
import { posters } from './data/banners.ts'
import { materials as texts } from './data/materials.ts'
import { news } from './news.ts'

/** The content store: articles, notes, agreements and banners, found by their label; news by their id. */
export function materials({ get, use }: Studio) {
  const articles = use(news)

  for (const path of ['detail', 'material-detail']) {
    // Each step must give undefined, not an empty record, for the next to get its turn.
    get(
      `mix/cms/index/material/${path}`,
      ({ query: { label = '', id }, request }) =>
        texts[label] ?? carousel(label, request.url) ?? articles.find(id),
    )
  }
}

function carousel(label: string, askedAt: string): CmsMaterial<Banner[]> | undefined {
  // The oss address stays as it is, because the core's reply turns it into a loadable one. An h5
  // link becomes absolute on the host that was asked.
  const content = posters[label]?.map(({ name, title = '', link_type, link }) => ({
    thumb_url: `oss://banner/${name}.jpg`,
    title,
    link_type,
    link: link.replace('h5://', new URL('/api/h5/', askedAt).href),
  }))
  return content && { title: '', content }
}
