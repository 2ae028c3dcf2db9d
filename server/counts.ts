/** How often something was played, as people read it: "860" or "3.9万". */
export const countText = (count: number) =>
  count < 10_000 ? String(count) : `${Math.round(count / 1000) / 10}万`
