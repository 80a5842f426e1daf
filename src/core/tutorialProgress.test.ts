import {tutorialPercent, tutorialTasksLeft} from './tutorialProgress'
import {tutorialTasks} from './tutorialTasks'

test('progress starts above 0 % and ends at 100 %', () => {
  const percents = [0, ...tutorialTasks.keys().map(n => n + 1)].map(count => {
    const done = Object.fromEntries(tutorialTasks.slice(0, count).map(task => [task, true]))
    // `customizeHomeScreen` is a task of all members, not a step of the tutorial.
    return tutorialPercent(tutorialTasksLeft({...done, customizeHomeScreen: true}).length)
  })
  expect(percents).toEqual([8, 15, 23, 31, 38, 46, 54, 62, 69, 77, 85, 92, 100])
})
