/*
 * Lists the object store as the one area of the media.
 */
import type { Area } from '../core.ts'
import { files } from './files.ts'

export const mediaAreas: Area[] = [files]
