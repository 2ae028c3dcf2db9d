/*
 * Gathers the community's areas in one list, typed as Area throughout.
 */
import type { Area } from '../core.ts'
import { demoCommunity } from './demo-community.ts'
import { feeds } from './feeds.ts'
import { profiles } from './profiles.ts'

export const communityAreas: Area[] = [feeds, profiles, demoCommunity]
