import {type TutorialTask, tutorialTasks} from '#/core/tutorialTasks'
import {encouragement, isReadyToPublish, isTutorialUnfinished} from './creatorTutorial'

const done = (...tasks: TutorialTask[]) => Object.fromEntries(tasks.map(task => [task, true]))
const first = ['createNewPortal', 'editPortal', 'viewAdmin'] as const
const half = [...first, 'createUserGroup', 'viewAccountTypes', 'viewAppDesign'] as const
const others = tutorialTasks.filter(task => task !== 'viewAllMembers')

test.each([
  ['nothing done', done(), false, true, false],
  ['half done', done(...half), false, true, true],
  ['half done and public', done(...half), true, true, false],
  ['less than half', done(...first), false, true, false],
  ['half done, but no screen made', done(...half.slice(1), 'viewShareApp'), false, true, false],
  ['only the members not looked at', done(...others), false, false, false],
  ['all done', done(...tutorialTasks), false, false, false],
])('%s', (_, tasks, isPublic, banner, publish) => {
  expect([isTutorialUnfinished(tasks), isReadyToPublish(tasks, isPublic)]).toEqual([banner, publish])
})

test('the encouragement depends on the progress', () => {
  const words = [8, 10, 11, 50, 51, 80, 81, 99, 100].map(percent => encouragement(percent).replace(/^\S+ /, ''))
  const [start, next, keep, finish, end] = [
    'Start Building!',
    'Next Steps!',
    'Keep Building!',
    'Finish Up!',
    'You Did It!',
  ]
  expect(words).toEqual([start, start, next, next, keep, keep, finish, finish, end])
})
