import type { Area } from '../core.ts'
import { activities } from './activities.ts'

export const activityAreas: Area[] = [activities]
