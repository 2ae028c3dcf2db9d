/*
 * Gathers the coaching areas into one array, with the workbench's own list spread in at the end.
 */
import type { Area } from '../core.ts'
import { applications } from './applications.ts'
import { coachFinder } from './coach-finder.ts'
import { coaches } from './coaches.ts'
import { demoOrders } from './demo-orders.ts'
import { workbenchAreas } from './workbench/index.ts'

export const coachingAreas: Area[] = [coaches, coachFinder, applications, demoOrders, ...workbenchAreas]
