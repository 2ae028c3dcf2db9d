import type { Banner, CmsMaterial } from '../../src/api/types.ts'
import type { Studio } from '../core.ts'
import { posters } from './data/banners.ts'
import { materials as texts } from './data/materials.ts'

/** The content store: articles, notes, agreements and banners, found by their label. */
export function materials({ get }: Studio) {
  for (const path of ['detail', 'material-detail']) {
    get(`mix/cms/index/material/${path}`, ({ query: { label = '' } }) => texts[label] ?? carousel(label))
  }
}

function carousel(label: string): CmsMaterial<Banner[]> | undefined {
  const content = posters[label]?.map(({ name, title = '', link_type, link }) => ({
    thumb_url: `oss://banner/${name}.jpg`,
    title,
    link_type,
    link,
  }))
  return content && { title: '', content }
}
