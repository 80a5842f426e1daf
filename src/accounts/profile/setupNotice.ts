import type {Member, Tasks} from '#/core/records'

const twoWeeks = 14 * 24 * 60 * 60 * 1000

/** Whether a member is new here and has yet to open the set-up guide. `tasks` is undefined until it has been read. */
export const needsSetupGuide = (member: Member | null | undefined, tasks: Tasks | null | undefined, now: number) =>
  tasks !== undefined &&
  !tasks?.done?.viewParentSetupInstructions &&
  now - Date.parse(member?.createdAtTimestamp ?? '') < twoWeeks
