/*
 * Lists the chat areas: service, studio groups, then demo conversations.
 */
import type { Area } from '../core.ts'
import { demoChats } from './demo-chats.ts'
import { im } from './im.ts'
import { studioGroups } from './studio-groups.ts'

export const chatAreas: Area[] = [im, studioGroups, demoChats]
