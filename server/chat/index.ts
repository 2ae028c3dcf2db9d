import type { Area } from '../core.ts'
import { im } from './im.ts'

export const chatAreas: Area[] = [im]
