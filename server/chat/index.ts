import type { Area } from '../core.ts'
import { im } from './im.ts'
import { rooms } from './rooms.ts'

export const chatAreas: Area[] = [im, rooms]
