import type { Area } from '../core.ts'

export const partnerAreas: Area[] = []
