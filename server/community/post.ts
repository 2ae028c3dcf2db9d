import type { Member } from '../account/data/members.ts'

export interface Post {
  id: number
  author: Member
  text: string
  /** Paths in the object store; at least one. */
  pictures: string[]
  at: number
  /** Chosen by the studio for the recommended feed. */
  isRecommended?: boolean
  isDeleted?: boolean
  praisedBy: Set<Member>
  /** Who collected it, and when. */
  collectedBy: Map<Member, number>
  /** Who reported it, and why. */
  reportedBy: Map<Member, string>
}
