import {type TutorialTask, tutorialTasks} from './tutorialTasks'

export const tutorialTasksLeft = (done: Record<string, unknown> = {}): TutorialTask[] =>
  tutorialTasks.filter(task => !(task in done))

/** Having made the app counts as a task too, so nobody starts at nothing. */
export const tutorialPercent = (left: number) =>
  Math.round((100 * (tutorialTasks.length - left + 1)) / (tutorialTasks.length + 1))
