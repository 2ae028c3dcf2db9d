/*
 * Gathers the areas that make up the activities side of the server into one list; a new area takes
 * part in it only once it is entered here.
 */
import type { Area } from '../core.ts'
import { activities } from './activities.ts'
import { certificates } from './certificates.ts'
import { activityClasses } from './classes.ts'
import { activityOrders } from './orders.ts'
import { quizRecords } from './quiz-records.ts'
import { schools } from './schools.ts'
import { takingPart } from './taking-part.ts'
import { works } from './works.ts'

export const activityAreas: Area[] = [
  activities,
  takingPart,
  activityOrders,
  activityClasses,
  works,
  quizRecords,
  certificates,
  schools,
]
