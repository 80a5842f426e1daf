import {tutorialPercent, tutorialTasksLeft} from '#/core/tutorialProgress'

type DoneTasks = Record<string, unknown>

/** Whether to remind the creator of the remaining steps. */
export function isTutorialUnfinished(done?: DoneTasks) {
  const remaining = tutorialTasksLeft(done)
  return tutorialPercent(remaining.length) < 100 && remaining.join() !== 'viewAllMembers'
}

export const isReadyToPublish = (done: DoneTasks = {}, isPublic = false) =>
  isTutorialUnfinished(done) &&
  tutorialPercent(tutorialTasksLeft(done).length) > 49 &&
  ['createNewPortal', 'editPortal', 'viewAdmin'].every(task => task in done) &&
  !isPublic

export function encouragement(percent: number) {
  if (percent >= 100) return '🙌 You Did It!'
  if (percent > 80) return '🚀 Finish Up!'
  if (percent > 50) return '🛠 Keep Building!'
  return percent > 10 ? '👉 Next Steps!' : '✨ Start Building!'
}
