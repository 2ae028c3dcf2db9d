// @unocss-include
/** By the type of an activity. */
export const typeIcons: Record<number, string> = {
  1: 'i-ph-map-pin-area-duotone',
  2: 'i-ph-monitor-play-duotone',
  3: 'i-ph-tent-duotone',
}
