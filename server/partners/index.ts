/*
 * Collects the partner areas into one `Area[]`, so that they can be handed over together.
 * `partners` itself is not in the list, since it registers no routes and the areas fetch it with
 * `studio.use`.
 */
import type { Area } from '../core.ts'
import { applications } from './applications.ts'
import { artwork } from './artwork.ts'
import { commissionLogs } from './commission-logs.ts'
import { customers } from './customers.ts'
import { home } from './home.ts'
import { income } from './income.ts'
import { materials } from './materials.ts'
import { performance } from './performance.ts'
import { products } from './products.ts'
import { salesTeams } from './sales-teams.ts'
import { settlement } from './settlement.ts'
import { shareholders } from './shareholders.ts'

export const partnerAreas: Area[] = [
  home,
  customers,
  performance,
  commissionLogs,
  income,
  settlement,
  applications,
  salesTeams,
  materials,
  products,
  artwork,
  shareholders,
]
