/*
 * Gathers the content areas under one export; a new area of this folder has to be added to the
 * list.
 */
import type { Area } from '../core.ts'
import { h5 } from './h5.ts'
import { mall } from './mall.ts'
import { mapService } from './map-service.ts'
import { materials } from './materials.ts'
import { news } from './news.ts'
import { publish } from './publish.ts'
import { sharedLinks } from './shared-links.ts'

export const contentAreas: Area[] = [mapService, publish, materials, h5, sharedLinks, news, mall]
