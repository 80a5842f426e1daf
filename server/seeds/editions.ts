import {newApp} from '../api/newApp.ts'
import {accordion, customScreen, heading, list, type Screen, text} from '../api/screens.ts'
import type {Json} from '../records.ts'
import {everyPrivilege, finishedTutorial, member, uidOf} from './people.ts'

// Demo apps for the editions, and for an organisation with its own build.

/** A tile that opens a built-in screen. */
const builtIn = (txtName: string, icon: string, portalType: string): Screen => ({
  txtName,
  icon,
  portalType,
  content: {},
})

const webPage = (txtName: string, icon: string): Screen => ({
  txtName,
  icon,
  portalType: 'webNav',
  content: {title: txtName, url: 'https://example.org'},
})

const idCardIcon = 'b8412f54-acd9-40ea-99cb-4d58bc0e2ff2'

const hiddenFromAll = {allowedAccountTypes: {ThisScreenIsHiddenFromAllAccountTypes: true}}

/** An app in the Lindenleaf edition, for the families of all its schools. */
export const atHome = newApp({
  name: 'Montessori at Home',
  description: 'Small things to do together, with what the kitchen has.',
  color: '#7a5c2e',
  accountTypes: [{key: 'parent', title: 'Parent', icon: 'people'}],
  screens: {
    thisWeek: customScreen('This Week', 'lightbulb', [
      heading('Pouring'),
      text('Two jugs, a handful of lentils, and a towel for later.'),
      list(
        'Half fill one jug with lentils',
        'Pour them into the other one, slowly, without a word',
        'Pick up what jumped. That is the best part',
      ),
    ]),
    nextWeek: customScreen('Next Week', 'schedule', [
      heading('Socks'),
      text('Twelve odd ones and a line on the floor. Whoever finds a pair walks it to the drawer.'),
    ]),
    questions: customScreen('Why Not Help?', 'suggestions', [
      heading('Sit on your hands'),
      accordion([
        ['But it takes forever', 'Yes. Put the kettle on.'],
        ['But it gets wet', 'Lentils are dry. Water comes in March.'],
        ['But I could just do it', 'You could. They couldn’t, then.'],
      ]),
    ]),
  },
})

const campus = {
  ...newApp({
    name: 'Fallowmere College',
    nickname: 'Fallowmere',
    description: 'A small college on a long hill.',
    color: '#7a2e3a',
    config: {granularSecurityEnabled: true},
    accountTypes: [
      {key: 'student', title: 'Student', icon: 'person'},
      {key: 'faculty', title: 'Faculty', icon: 'teacher'},
      {key: 'alum', title: 'Alum', icon: 'alum'},
    ],
    screens: {
      schedule: builtIn('Schedule', 'schedule', 'schedule'),
      food: builtIn('Dining', 'dining', 'food'),
      roomCheckIn: builtIn('Room Check-in', 'door', 'roomcheckin'),
      FallowmereForum: builtIn('Forum', 'suggestions', 'dynamicForm'),
      COVIDTestAppointment: builtIn('Book a Test', 'clock', 'dynamicForm'),
      clubs: customScreen('Clubs', 'people', [
        heading('Find your people'),
        accordion([
          ['Radio', 'On air from the boiler room, Thursdays at nine.'],
          ['Hill Runners', 'Up before breakfast. Down in time for it.'],
        ]),
      ]),
      qrscanner: builtIn('QR Scanner', 'camera', 'native'),
      covid19form: builtIn('Daily Survey', 'emergency', 'native'),
      covid19VaccinePassport: builtIn('Vaccine Pass', 'check', 'native'),
      web_FoodMenus: webPage('Menus', 'web'),
      // Shows which buildings are open, from an XML feed of the campus. It is hidden, since no build sets such a feed.
      buildings: {...builtIn('Buildings', 'building', 'native'), ...hiddenFromAll},
      // Not on the home screen: buttons on the screens "Buildings" and "Dining" open these pages.
      web_SuggestionsBuildings: {...webPage('Building Ideas', 'suggestions'), ...hiddenFromAll},
      root: {...webPage('Order Online', 'pizza'), ...hiddenFromAll},
    },
  }),
  users: {
    // The number is how many days ago the person joined.
    ...member('lucia', 220, {type: 'faculty', privileges: everyPrivilege, tasks: finishedTutorial}),
    ...member('nora', 20, {type: 'alum', year: '2014'}),
  },
}

const testTimes: Json = [
  {name: 'Monday, 9 am', maxUsers: 1, users: JSON.stringify([uidOf('sam')])},
  {name: 'Monday, 4 pm', maxUsers: 3},
  {name: 'Walk in any day', users: '[]'},
]

/** An app in the campus edition. */
export const college = {
  ...campus,
  content: {...campus.content, dynamicForms: {COVIDTestAppointment: {timeSlotOptions: testTimes}}},
}

/** An organisation with its own build. */
export const skiPass = {
  ...newApp({
    name: 'Ridgecombe',
    description: 'One pass for every hill you are willing to climb.',
    color: '#122C3E',
    accountTypes: [
      {key: 'member', title: 'Pass Holder', icon: 'person'},
      {key: 'visitor', title: 'Visitor', icon: 'person'},
    ],
    screens: {
      passport: {
        ...builtIn('My Pass', idCardIcon, 'passport'),
        allowedAccountTypes: {member: true},
      },
      checkIn: builtIn('Check In', 'map', 'placecheckin'),
      stats: builtIn('My Stats', 'stats', 'myStatsRGC'),
      rules: customScreen('Uphill Rules', 'checklist', [
        heading('Before you climb'),
        list('Check in at the bottom', 'Keep to the edge of the run', 'Headlamp on after four'),
        text('The patrol waves back. Try it.'),
      ]),
    },
  }),
  users: {
    ...member('dan', 260, {type: 'member', privileges: everyPrivilege, tasks: finishedTutorial}),
    ...member('nora', 15, {type: 'member'}),
  },
}
