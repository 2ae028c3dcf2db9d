/*
 * Collects the workbench's areas in one array. `coachingAreas` spreads it in, so an area added
 * here needs no change there.
 */
import type { Area } from '../../core.ts'
import { courses } from './courses.ts'
import { fees } from './fees.ts'
import { orders } from './orders.ts'
import { patrol } from './patrol.ts'
import { profile } from './profile.ts'
import { schedule } from './schedule.ts'
import { setting } from './setting.ts'
import { workingTime } from './working-time.ts'

export const workbenchAreas: Area[] = [profile, schedule, orders, workingTime, courses, setting, fees, patrol]
