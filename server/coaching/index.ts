import type { Area } from '../core.ts'
import { coaches } from './coaches.ts'
import { demoOrders } from './demo-orders.ts'

export const coachingAreas: Area[] = [coaches, demoOrders]
