import type { Area } from '../core.ts'
import { coaches } from './coaches.ts'

export const coachingAreas: Area[] = [coaches]
