import type {Member} from './records'

/** Whether the record belongs to a member. An interrupted sign-up leaves a record without a profile. */
export const hasJoined = (record: Member | null): record is Member =>
  Boolean(record?.email) && (record?.firstName !== undefined || record?.type !== undefined)
