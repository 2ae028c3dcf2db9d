/** How often a video was played, "860 " or "1.23 万". The blank stands between the figure and what follows it. */
export function videoPlayCount(count?: number | null): string {
  if (!count) return '0 '
  return count >= 10_000 ? `${(count / 10_000).toFixed(2)} 万` : `${count} `
}

/** The server counts in two places; with one of them missing there is no count. */
export const playsOf = (video: { play_count?: number; view_count?: number }) =>
  videoPlayCount(Number(video.play_count) + Number(video.view_count))
