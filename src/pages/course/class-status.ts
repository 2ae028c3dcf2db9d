// @unocss-include
interface Status {
  /** In the list. */
  text: string
  badge: string
  /** On the page of the class. */
  button?: string
  look?: string
}

const green = 'bg-success-tint text-success'
const grey = 'bg-line text-second'
/** Of a class that has begun, and of one that takes nobody. */
const begun = 'btn bg-ghost text-ink disabled:opacity-70'
const closed = 'btn bg-line text-second disabled:opacity-100'

const statuses: Record<number, Status> = {
  1: { text: '可预约', badge: green, button: '立即约课', look: 'btn-main' },
  2: { text: '排队', badge: 'bg-info-tint text-info', button: '立即排队', look: 'btn bg-sky-300 text-ink' },
  3: { text: '上课中', badge: 'bg-violet-100 text-violet-700', button: '上课中', look: begun },
  [-1]: { text: '不可预约', badge: grey, button: '不可预约', look: closed },
  [-2]: { text: '已约满', badge: grey, button: '已约满', look: closed },
  [-3]: { text: '已结束', badge: grey, button: '已结束', look: begun },
}

/** What a member can do with a class now. It is open while places are free, or places in the queue for one. */
export const classStatus = (status: number) => ({
  ...(statuses[status] ?? { text: '未知', badge: green }),
  isOpen: status === 1 || status === 2,
})
