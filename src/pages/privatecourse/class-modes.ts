/*
 * Gives the Chinese name for each way of holding a class.
 */
import { classModes, type ClassMode } from '@/api/records/coaching'

export const classModeNames: Record<ClassMode, string> = {
  [classModes.online]: '线上',
  [classModes.atHome]: '上门',
  [classModes.inStore]: '到店',
}
