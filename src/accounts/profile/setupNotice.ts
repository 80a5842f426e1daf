import type {Member, Tasks} from '#/core/records'

const twoWeeks = 14 * 24 * 60 * 60 * 1000

/**
 * Whether to mark the set-up guide as new: for two weeks after joining, until the member has opened it. `tasks` is
 * undefined while it is loading.
 */
export const isSetupGuideNew = (member: Member | null | undefined, tasks: Tasks | null | undefined, now: number) =>
  tasks !== undefined &&
  !tasks?.done?.viewParentSetupInstructions &&
  now - Date.parse(member?.createdAtTimestamp ?? '') < twoWeeks
