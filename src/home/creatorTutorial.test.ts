import {type TutorialTask, tutorialTasks} from '#/core/tutorialTasks'
import {encouragement, isReadyToPublish, needsTutorialReminder} from './creatorTutorial'

const done = (...tasks: TutorialTask[]) => Object.fromEntries(tasks.map(task => [task, true]))
const required = ['createNewPortal', 'editPortal', 'viewAdmin'] as const
const half = [...required, 'createUserGroup', 'viewAccountTypes', 'viewAppDesign'] as const
const allButMembers = tutorialTasks.filter(task => task !== 'viewAllMembers')

test.each([
  ['nothing done', done(), false, true, false],
  ['half done', done(...half), false, true, true],
  ['half done, and the app is public', done(...half), true, true, false],
  ['less than half done', done(...required), false, true, false],
  ['half done, but no screen created', done(...half.slice(1), 'viewShareApp'), false, true, false],
  ['everything done but viewing the members, which needs no reminder', done(...allButMembers), false, false, true],
  ['everything done', done(...tutorialTasks), false, false, true],
])('reminder of the tutorial, and suggestion to publish: %s', (_, tasks, isPublic, needsReminder, isReady) => {
  expect([needsTutorialReminder(tasks), isReadyToPublish(tasks, isPublic)]).toEqual([needsReminder, isReady])
})

test('the encouragement depends on the progress', () => {
  const texts = [10, 11, 50, 51, 80, 81, 99, 100].map(percent => `${percent} ${encouragement(percent)}`)
  expect(texts).toEqual([
    '10 ✨ Start Building!',
    '11 👉 Next Steps!',
    '50 👉 Next Steps!',
    '51 🛠 Keep Building!',
    '80 🛠 Keep Building!',
    '81 🚀 Finish Up!',
    '99 🚀 Finish Up!',
    '100 🙌 You Did It!',
  ])
})
