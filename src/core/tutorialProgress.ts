import {type TutorialTask, tutorialTasks} from './tutorialTasks'

export const tutorialTasksLeft = (done: Record<string, unknown> = {}): TutorialTask[] =>
  tutorialTasks.filter(task => !(task in done))

/** Creating the app counts as a completed task, so that nobody starts at 0 %. */
export const tutorialPercent = (tasksLeft: number) =>
  Math.round((100 * (tutorialTasks.length - tasksLeft + 1)) / (tutorialTasks.length + 1))
