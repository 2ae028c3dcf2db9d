import type { Area } from '../core.ts'
import { courseCategories } from './categories.ts'
import { courseAreas } from './courses/index.ts'
import { demoPractice } from './demo-practice.ts'
import { discipline } from './discipline.ts'
import { meditationAreas } from './meditation/index.ts'
import { practiceReport } from './practice-report.ts'
import { yearReport } from './year-report.ts'

export const practiceAreas: Area[] = [
  practiceReport,
  yearReport,
  ...courseAreas,
  ...meditationAreas,
  courseCategories,
  discipline,
  demoPractice,
]
