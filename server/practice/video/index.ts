/*
 * Gathers the areas for recorded videos into one list for the studio; `demoViewers` stands last
 * and fills in a past through `recharges`, `viewing` and `watchRecords`, which stand before it.
 */
import type { Area } from '../../core.ts'
import { videoAccounts } from './accounts.ts'
import { videoCatalogue } from './catalogue.ts'
import { videoCollections } from './collections.ts'
import { videoComments } from './comments.ts'
import { demoViewers } from './demo-viewers.ts'
import { formerSite } from './former-site.ts'
import { recharges } from './recharges.ts'
import { viewing } from './viewing.ts'
import { watchRecords } from './watch-records.ts'

export const videoAreas: Area[] = [
  videoCatalogue,
  videoComments,
  videoCollections,
  videoAccounts,
  recharges,
  viewing,
  watchRecords,
  formerSite,
  demoViewers,
]
