import type { Area } from '../core.ts'
import { followCourses } from './follow-courses.ts'
import { meditation } from './meditation.ts'
import { onDemand } from './on-demand.ts'
import { practiceReport } from './practice-report.ts'
import { yearReport } from './year-report.ts'

export const practiceAreas: Area[] = [practiceReport, yearReport, followCourses, meditation, onDemand]
