/*
 * Gathers the areas of the live classes into one list; the other six all build on rooms, which
 * stands first.
 */
import type { Area } from '../core.ts'
import { demoRooms } from './demo-rooms.ts'
import { recording } from './recording.ts'
import { roomState } from './room-state.ts'
import { rooms } from './rooms.ts'
import { signalling } from './signalling.ts'
import { smallClasses } from './small-classes.ts'
import { teaching } from './teaching.ts'

export const liveAreas: Area[] = [rooms, roomState, signalling, recording, teaching, smallClasses, demoRooms]
