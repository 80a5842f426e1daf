import type {Json} from '../api/contract.ts'
import {newApp} from '../api/newApp.ts'
import {accordion, custom, form, heading, list, question, type Screen, text, toScreen} from '../api/screens.ts'
import {everyPrivilege, member, these, uidOf} from './people.ts'
import {post} from './school.ts'
import {daysAgo} from './time.ts'
import {wfIDs} from './wrenfield/schools.ts'

/** Apps that the other builds open with. */

/** A tile that opens a screen which the program itself brings. */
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

const isHidden = {allowedAccountTypes: {ThisScreenIsHiddenFromAllAccountTypes: true}}

/** Of the Lindenleaf edition, for the families of all its schools. */
export const atHome = newApp({
  name: 'Montessori at Home',
  description: 'Small things to do together, with what the kitchen has.',
  color: '#7a5c2e',
  accountTypes: [{key: 'parent', title: 'Parent', icon: 'people'}],
  screens: {
    thisWeek: custom('This Week', 'lightbulb', [
      heading('Pouring'),
      text('Two jugs, a handful of lentils, and a towel for later.'),
    ]),
  },
})

/** Of the K12 edition. */
export const elementary = {
  ...newApp({
    name: 'Otter Creek Elementary',
    nickname: 'Otter Creek',
    description: 'Two hundred children, one creek, and a bell that is always a minute late.',
    color: '#1f6f78',
    config: {wrenfieldIntegrationEnabled: true, commerceEnabled: true, commerceBillingEnabled: true},
    accountTypes: [
      {key: 'parent', title: 'Parent', icon: 'people', wfRole: 'parent'},
      {key: 'student', title: 'Student', icon: 'person'},
      {key: 'faculty', title: 'Teacher', icon: 'teacher', wfRole: 'teacher'},
    ],
    screens: {
      today: custom('Today', 'news', [
        heading('Good morning, Otters!'),
        list('Library van at ten', 'Indoor shoes for gym', 'Grade 3 plants the beans'),
        toScreen('Somebody is ill', 'absence'),
      ]),
      lunch: custom('Lunch', 'dining', [
        heading('On the table'),
        list('Monday: noodle soup', 'Tuesday: bean wraps', 'Wednesday: pancakes', 'Thursday: rice and peas'),
      ]),
      absence: form('Report an Absence', 'emergency', [
        question('Child’s name', {id: 'OTTR2N8KWD', isRequired: true}),
        question('Which day?', {id: 'OTTR5D3QYP', inputType: 'date', isRequired: true}),
      ]),
      board: {
        txtName: 'Creek Board',
        icon: '59352530-7a3e-48d9-86c6-0fc9b309c587',
        portalType: 'activityFeed',
        content: {activityFeed: 'creekBoard', feedType: 'feed'},
      },
    },
  }),
  activityFeeds: {
    creekBoard: {
      subscribers: these('priya', 'nora'),
      posts: post(uidOf('priya'), daysAgo(1), 'Two otters by the footbridge at recess. Real ones!', {
        likes: these('nora'),
      }),
    },
  },
  users: {
    ...member('priya', 150, {type: 'faculty', privileges: everyPrivilege, ...wfIDs('priya')}),
    ...member('nora', 95, {type: 'parent', ...wfIDs('nora')}),
    ...member('sam', 90, {type: 'parent', ...wfIDs('sam')}),
    ...member('lucia', 20, {type: 'parent', ...wfIDs('lucia')}),
  },
}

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
      clubs: custom('Clubs', 'people', [
        heading('Find your people'),
        accordion([
          ['Radio', 'On air from the boiler room, Thursdays at nine.'],
          ['Hill Runners', 'Up before breakfast. Down in time for it.'],
        ]),
      ]),
      buildings: builtIn('Buildings', 'building', 'native'),
      qrscanner: builtIn('QR Scanner', 'camera', 'native'),
      covid19form: builtIn('Daily Survey', 'emergency', 'native'),
      covid19VaccinePassport: builtIn('Vaccine Pass', 'check', 'native'),
      web_FoodMenus: webPage('Menus', 'web'),
      // Only buttons lead there: that of the buildings, and the long one of the dining screen.
      web_SuggestionsBuildings: {...webPage('Building Ideas', 'suggestions'), ...isHidden},
      root: {...webPage('Order Online', 'pizza'), ...isHidden},
    },
  }),
  users: {
    ...member('lucia', 220, {type: 'faculty', privileges: everyPrivilege}),
    ...member('nora', 20, {type: 'alum', year: '2014'}),
  },
}

const testTimes: Json = [
  {name: 'Monday, 9 am', maxUsers: 1, users: JSON.stringify([uidOf('sam')])},
  {name: 'Monday, 4 pm', maxUsers: 3},
  {name: 'Walk in any day', users: '[]'},
]

/** Of the campus edition. */
export const college = {
  ...campus,
  content: {...campus.content, dynamicForms: {COVIDTestAppointment: {timeSlotOptions: testTimes}}},
}

/** A customer with a build of its own. */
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
      passport: builtIn('My Pass', 'magic', 'passport'),
      checkIn: builtIn('Check In', 'map', 'placecheckin'),
      stats: builtIn('My Stats', 'stats', 'myStatsRGC'),
      rules: custom('Uphill Rules', 'checklist', [
        heading('Before you climb'),
        list('Check in at the bottom', 'Keep to the edge of the run', 'Headlamp on after four'),
        text('The patrol waves back. Try it.'),
      ]),
    },
  }),
  users: {
    ...member('dan', 260, {type: 'member', privileges: everyPrivilege}),
    ...member('nora', 15, {type: 'member'}),
  },
}
