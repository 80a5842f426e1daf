import {tutorialPercent, tutorialTasksLeft} from '#/core/tutorialProgress'

type Done = Record<string, unknown>

/** Whether to remind the creator of the remaining steps. */
export function showsTutorial(done?: Done) {
  const left = tutorialTasksLeft(done)
  return tutorialPercent(left.length) < 100 && left.join() !== 'viewAllMembers'
}

export const isReadyToPublish = (done: Done = {}, isPublic = false) =>
  showsTutorial(done) &&
  tutorialPercent(tutorialTasksLeft(done).length) > 49 &&
  ['createNewPortal', 'editPortal', 'viewAdmin'].every(task => task in done) &&
  !isPublic

export function encouragement(percent: number) {
  if (percent >= 100) return '🙌 You Did It!'
  if (percent > 80) return '🚀 Finish Up!'
  if (percent > 50) return '🛠 Keep Building!'
  return percent > 10 ? '👉 Next Steps!' : '✨ Start Building!'
}
