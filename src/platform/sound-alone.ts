let silence = () => {}

/** One thing sounds at a time: whatever starts says how to pause it, and pauses what sounded before. */
export function soundAlone(pause: () => unknown) {
  if (pause !== silence) silence()
  silence = pause
}
