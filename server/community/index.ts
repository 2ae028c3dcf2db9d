import type { Area } from '../core.ts'

export const communityAreas: Area[] = []
