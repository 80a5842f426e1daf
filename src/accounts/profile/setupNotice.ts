import type {Member, Tasks} from '#/core/records'

const twoWeeks = 14 * 24 * 60 * 60 * 1000

/**
 * Whether to point out the set-up guide to a new member who hasn't opened it. `tasks` is undefined while it is loading.
 */
export const needsSetupGuide = (member: Member | null | undefined, tasks: Tasks | null | undefined, now: number) =>
  tasks !== undefined &&
  !tasks?.done?.viewParentSetupInstructions &&
  now - Date.parse(member?.createdAtTimestamp ?? '') < twoWeeks
