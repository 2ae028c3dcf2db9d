import type { Area } from '../core.ts'
import { courseCategories } from './categories.ts'
import { courseAreas } from './courses/index.ts'
import { demoPractice } from './demo-practice.ts'
import { discipline } from './discipline.ts'
import { meditation } from './meditation.ts'
import { practiceReport } from './practice-report.ts'
import { yearReport } from './year-report.ts'

export const practiceAreas: Area[] = [
  practiceReport,
  yearReport,
  ...courseAreas,
  meditation,
  courseCategories,
  discipline,
  demoPractice,
]
