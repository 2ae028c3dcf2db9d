/*
 * Joins the lists of areas from the reports, courses and meditations with three single areas into
 * one flat list for the studio.
 */
import type { Area } from '../core.ts'
import { courseCategories } from './categories.ts'
import { courseAreas } from './courses/index.ts'
import { demoPractice } from './demo-practice.ts'
import { discipline } from './discipline.ts'
import { meditationAreas } from './meditation/index.ts'
import { reportAreas } from './reports/index.ts'

export const practiceAreas: Area[] = [
  ...reportAreas,
  ...courseAreas,
  ...meditationAreas,
  courseCategories,
  discipline,
  demoPractice,
]
