/*
 * Puts the account areas into one array, so that they can be taken up together.
 */
import type { Area } from '../core.ts'
import { account } from './account.ts'
import { feedback } from './feedback.ts'
import { members } from './members.ts'
import { policies } from './policies.ts'
import { ums } from './ums.ts'

export const accountAreas: Area[] = [ums, account, members, policies, feedback]
