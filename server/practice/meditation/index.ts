/*
 * Lists the areas of the meditations; selections, which offers the albums, stands before
 * demoListeners, which collects one.
 */
import type { Area } from '../../core.ts'
import { meditationCategories } from './categories.ts'
import { demoListeners } from './demo-listeners.ts'
import { listeners } from './listeners.ts'
import { audioLists } from './lists.ts'
import { selections } from './selections.ts'

export const meditationAreas: Area[] = [
  audioLists,
  meditationCategories,
  selections,
  listeners,
  demoListeners,
]
