/*
 * Collects the course areas in one array; rights, prices, practices and others that are not listed
 * here are reached through `use` by the areas that need them.
 */
import type { Area } from '../../core.ts'
import { collections } from './collections.ts'
import { comments } from './comments.ts'
import { demoStudies } from './demo-studies.ts'
import { followCourses } from './follow-courses.ts'
import { labels } from './labels.ts'
import { courseOrders } from './orders.ts'
import { renditions } from './renditions.ts'
import { studyReports } from './study-reports.ts'
import { systemCourses } from './system-courses.ts'

export const courseAreas: Area[] = [
  systemCourses,
  followCourses,
  labels,
  studyReports,
  renditions,
  collections,
  comments,
  courseOrders,
  demoStudies,
]
