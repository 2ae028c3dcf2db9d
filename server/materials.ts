import type { Studio } from './core.ts'
import { materials as all } from './data/materials.ts'

/** The content store: articles, notes, agreements and banners, found by their label. */
export function materials({ get }: Studio) {
  for (const path of ['detail', 'material-detail']) {
    get(`mix/cms/index/material/${path}`, ({ query }) => all[query.label ?? ''])
  }
}
