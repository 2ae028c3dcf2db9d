// @unocss-include
/** What a member can do with a class now: how the list names it, and the button of its own page. */
const statuses: Record<number, { text: string; button: string; colour: string }> = {
  1: { text: '可预约', button: '立即约课', colour: 'filled' },
  2: { text: '排队', button: '立即排队', colour: 'bg-[#5AA9E6] text-white' },
  3: { text: '上课中', button: '上课中', colour: 'bg-[#F1ECFB] text-[#8262C4]' },
  [-1]: { text: '不可预约', button: '不可预约', colour: 'bg-page text-second' },
  [-2]: { text: '已约满', button: '已约满', colour: 'bg-page text-second' },
  [-3]: { text: '已结束', button: '已结束', colour: 'bg-page text-second' },
}
const unknown = { text: '未知', button: '', colour: statuses[1]!.colour }

/** Places are free, or places in the queue for one. */
const isOpen = (status: number) => status === 1 || status === 2

export const classStatus = (status: number) => ({ ...(statuses[status] ?? unknown), isOpen: isOpen(status) })
