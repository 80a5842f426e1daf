import {tutorialPercent, tutorialTasksLeft} from '#/core/tutorialProgress'

type DoneTasks = Record<string, unknown>

/**
 * Whether to remind the creator of the remaining steps. There is no reminder if the only remaining step is to open the
 * list of members.
 */
export function needsTutorialReminder(done?: DoneTasks) {
  const remaining = tutorialTasksLeft(done)
  return tutorialPercent(remaining.length) < 100 && remaining.join() !== 'viewAllMembers'
}

/**
 * Whether to suggest publishing an app: it isn't public, and half of the tutorial is done, including these three steps.
 */
export const isReadyToPublish = (done: DoneTasks = {}, isPublic = false) =>
  tutorialPercent(tutorialTasksLeft(done).length) > 49 &&
  ['createNewPortal', 'editPortal', 'viewAdmin'].every(task => task in done) &&
  !isPublic

/** Text of the button that opens the tutorial. */
export function encouragement(percent: number) {
  if (percent >= 100) return '🙌 You Did It!'
  if (percent > 80) return '🚀 Finish Up!'
  if (percent > 50) return '🛠 Keep Building!'
  return percent > 10 ? '👉 Next Steps!' : '✨ Start Building!'
}
