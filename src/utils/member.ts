interface Member {
  id?: number
  uid?: number
  nickname?: string
  contact?: string
}

/** The id by which chat and community know a member; undefined for nobody. */
export const viewerId = (member: Member) => member.uid || member.id || undefined

/** A name that the server made up from the phone number: the member is asked for a better one. */
export function hasDefaultNickname({ nickname, contact }: Member): boolean {
  return Boolean(nickname?.includes('用户')) && nickname?.slice(-4) === contact?.slice(-4)
}

/** A phone number as people read it: "+86 13800000001". */
export const withAreaCode = (number = '', areaCode?: string) =>
  areaCode && number ? `+${areaCode}\u00a0${number}` : number

/** A country code, an area in brackets and separators may be there; the number is sent as typed. */
export const phonePattern = /^(\+?\d{1,3}[\s.-]?)?(\(\d{1,4}\)|\d{1,4})[\s.-]?\d{1,4}[\s.-]?\d{3,10}$/

/** A mobile number of the mainland, as the forms of coaches and partners take it. */
export const mobilePattern = /^1[3-9]\d{9}$/
