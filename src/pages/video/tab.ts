/*
 * Wraps the switch to the video tab, so callers need not know its path.
 */
import { switchTab } from '@/shell'

export const toVideoTab = () => switchTab('/pages/video/index/index')
