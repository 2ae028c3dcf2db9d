import type { Area } from '../core.ts'
import { rooms } from './rooms.ts'
import { smallClasses } from './small-classes.ts'

export const liveAreas: Area[] = [rooms, smallClasses]
