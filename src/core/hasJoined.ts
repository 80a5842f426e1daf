import type {Member} from './records'

/** Whether a record is a member's. A sign-up that broke off leaves one without a profile, and can begin again. */
export const hasJoined = (record: Member | null): record is Member =>
  Boolean(record?.email) && (record?.firstName !== undefined || record?.type !== undefined)
