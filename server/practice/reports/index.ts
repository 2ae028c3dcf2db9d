/*
 * Gathers both reports and the routes of their artwork in one list.
 */
import type { Area } from '../../core.ts'
import { reportArtwork } from './artwork.ts'
import { studioReport } from './studio-report.ts'
import { yearReport } from './year-report.ts'

export const reportAreas: Area[] = [yearReport, studioReport, reportArtwork]
