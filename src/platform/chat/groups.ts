import type { CustomField, GroupProfile } from './records'

/** Empty when there is no such field. */
export const customField = (fields: CustomField[] | undefined, name: string) =>
  fields?.find(({ key }) => key === name)?.value ?? ''

/** The group of a live class has this in its name; members know it by its custom field `RoomName`. */
export const isClassGroup = (group: GroupProfile | undefined) => !!group?.name?.includes('云课堂')
