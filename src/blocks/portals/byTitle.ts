import type {PortalMetadata} from '#/core/records'

/** By character code: capitals come before small letters. */
export const byTitle = ({txtName: a = ''}: PortalMetadata, {txtName: b = ''}: PortalMetadata) =>
  a < b ? -1 : Number(a > b)
