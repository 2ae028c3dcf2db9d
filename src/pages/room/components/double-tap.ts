const within = 200
let firstAt = -Infinity

/** True for the second of two quick taps. Tiles are small, so the two may fall on different ones. */
export function isDoubleTap(now: number) {
  const isSecond = now - firstAt < within
  firstAt = isSecond ? -Infinity : now
  return isSecond
}
