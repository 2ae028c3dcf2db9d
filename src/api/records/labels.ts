export interface LabelGroup {
  name: string
  values: { id: number; name: string; pay_type?: number }[]
}

/** The tabs of the follow-along courses have names of their own, whatever the server calls its labels. */
export const difficultyNames = ['入门', '初级', '进阶', '强化']

/** What a list is asked for under a tab. A label may stand for the free courses. */
export const difficultyFilter = (label?: { id: number; pay_type?: number }) => ({
  ...(label && { tag: label.id }),
  ...(label?.pay_type === 0 && { pay_type: 0 }),
})
