import {newApp} from '../api/newApp.ts'
import {
  accordion,
  customScreen,
  form,
  heading,
  horizontalLine,
  list,
  question,
  screenButton,
  text,
} from '../api/screens.ts'
import {feedOf, type Happening} from './calendar.ts'
import {everyPrivilege, finishedTutorial, member, these, uidOf} from './people.ts'
import {post, received, sent} from './school.ts'
import {sold} from './shop.ts'
import {iso, keyAt, minutesBefore, onSchoolDay} from './time.ts'
import {families} from './wrenfield/families.ts'
import {wfIDs} from './wrenfield/schools.ts'

const left = {style: {textAlign: 'left'}}
const centred = {style: {textAlign: 'center'}}
const bold = {style: {fontWeight: 'bold'}}

const happenings: Happening[] = [
  {
    on: 'Thursday',
    from: '10:00',
    to: '11:00',
    title: 'Library van',
    place: 'By the bike rack',
    details: 'Two books out, two books back. The dinosaur one has a waiting list.',
  },
  {
    on: 'Friday',
    from: '13:30',
    to: '15:00',
    title: 'Creek clean-up',
    place: 'From the footbridge to the bend',
    details: 'Gloves are there. Last time we found a trombone.',
  },
  {
    on: 'Tuesday',
    inWeeks: 1,
    from: '11:30',
    to: '13:00',
    title: 'Grandparents’ lunch',
    place: 'Dining room',
    details: 'Come hungry and bring a story. The short ones are allowed to be true.',
  },
  {on: 'Friday', inWeeks: 2, title: 'Teachers learn, otters rest', place: '', details: 'No school today.'},
  {
    on: 'Wednesday',
    inWeeks: 3,
    from: '17:30',
    to: '18:30',
    title: 'Violins, all of them',
    place: 'Gym',
    details: 'Six tunes. You will recognise four.',
  },
]

const newspaperIcon = '59352530-7a3e-48d9-86c6-0fc9b309c587'

// The second argument of `onSchoolDay` goes back that many school days from the latest one.
const otterCommentAt = onSchoolDay('12:10', 1)

// Notifications from Priya to all members.
const messages = [
  {
    title: 'The bell is fixed',
    body: 'It now rings a minute early. Please arrive confused.',
    at: onSchoolDay('09:10', 4),
  },
  {title: 'Creek clean-up on Friday', body: 'Half past one at the footbridge. Boots on.', at: onSchoolDay('14:05', 1)},
].map(message => ({...message, id: keyAt(message.at)}))
const inbox = {all: Object.assign({}, ...messages.map(({id, title, body, at}) => received(id, title, body, at)))}

/** An app that is connected to the school service, and through which the school bills families. */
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
      today: customScreen('Today', 'news', [
        heading('Good morning, Otters!'),
        text('The bell is a minute late again. So are we. It works out.', centred),
        list('Library van at ten', 'Indoor shoes for gym', 'Grade 3 plants the beans'),
        screenButton('Somebody is ill', 'absence'),
        horizontalLine,
        heading('From the creek', left),
        {type: 'image', image: 'stored:apps/OtterCreekElementary/uploads/creek.png'},
        text('The otters are back, and there are two of them. Please wave from the bridge, not from the water.'),
        screenButton('Tell us what you saw', 'board', {outline: true}),
      ]),
      lunch: customScreen('Lunch', 'dining', [
        heading('On the table'),
        list(
          'Monday: noodle soup',
          'Tuesday: bean wraps',
          'Wednesday: pancakes',
          'Thursday: rice and peas',
          'Friday: whatever the garden says',
        ),
        text('Wednesday is the day on which nobody is ill.'),
        screenButton('Buy lunch tickets', 'shop', {outline: true}),
      ]),
      absence: form('Report an Absence', 'emergency', [
        question('Child’s name', {id: 'OTTR2N8KWD', isRequired: true}),
        question('Which day?', {id: 'OTTR5D3QYP', inputType: 'date', isRequired: true}),
      ]),
      board: {
        txtName: 'Creek Board',
        icon: newspaperIcon,
        portalType: 'activityFeed',
        content: {
          activityFeed: 'creekBoard',
          feedType: 'feed',
          feedTopic: 'Otters, lost boots, and who has the trombone.',
        },
      },
      calendar: {
        txtName: 'Calendar',
        icon: 'calendar',
        portalType: 'events',
        content: {iCalURL: feedOf('otter-creek', happenings)},
      },
      shop: customScreen('Otter Shop', 'gift', [
        heading('Otter Shop'),
        text('What you buy here comes home in a backpack. Look under the banana.', centred),
        ...['prod_hoodie', 'prod_lunch', 'prod_afternoons'].map(sold),
      ]),
      pickup: customScreen('Pick-Up', 'clock', [
        heading('Three o’clock, more or less'),
        text('Cars drive in by the mill and out by the oak. Whoever waves first goes second.'),
        accordion([
          ['Somebody else is coming today', 'Write it to the office before two. We ask for a name, and we do look.'],
          ['We are late', 'Your child is in the library with Tomasz and the rabbit. Drive slowly.'],
          ['We come by canoe', 'It has happened. Tie it to the left post.'],
        ]),
        {type: 'button_call', title: 'Call the office', number: '555-0190', small: true},
      ]),
      people: customScreen('Who’s Who', 'teacher', [
        heading('People to ask'),
        text('Priya Raman, Kingfishers', bold),
        text('Made this app in a lunch break. Ask her about robots, bills and the bell.'),
        {type: 'button_chat', title: 'Message Priya', recipient: uidOf('priya'), small: true},
        text('Hana Sato, Minnows', bold),
        text('Knows where every left boot is.'),
        text('Tomasz Wilk, Herons', bold),
        text('Long division, short jokes.'),
        text('Oona Reyes, office', bold),
        text('Keys, forms, garden, rabbit.'),
      ]),
      creek: customScreen('Creek Rules', 'map', [
        heading('Creek rules'),
        list(
          'Never alone, never after rain',
          'Up to the knee. Your own knee',
          'Stones may be turned, and are put back',
          'What has legs stays here',
        ),
        text('Found something that ticks, glows or plays music? Bring a teacher to it, not the other way round.'),
      ]),
    },
  }),
  notifications: {
    all: Object.fromEntries(
      messages.map(({id, title, body, at}) => [
        id,
        // To Priya, Nora, Sam and Lucía, and to one parent of each other family.
        sent(title, body, at, {sender: uidOf('priya'), numberUsersSentTo: 4 + Object.keys(families).length}),
      ]),
    ),
  },
  userGroups: {
    all: {
      creekCrew: {name: 'Creek Crew'},
      libraryVan: {name: 'Library Van Helpers'},
      violins: {name: 'Violins'},
    },
    displayOrder: ['creekCrew', 'libraryVan', 'violins'],
  },
  activityFeeds: {
    creekBoard: {
      subscribers: these('priya', 'nora'),
      posts: {
        ...post(
          families.mei.uid,
          onSchoolDay('16:05', 2),
          'We are missing one yellow boot, left. We have one yellow boot too many, right. Anybody?',
          {likes: these('priya', 'sam')},
        ),
        ...post(
          uidOf('priya'),
          minutesBefore(otterCommentAt, 80),
          'Two otters by the footbridge at recess. Real ones!',
          {
            media: 'stored:apps/OtterCreekElementary/uploads/creek.png',
            likes: {...these('nora', 'sam', 'lucia'), [families.leo.uid]: true, [families.dario.uid]: true},
            comments: {
              [keyAt(otterCommentAt)]: {
                message: 'Tess says they waved. We have decided to believe it.',
                userID: uidOf('sam'),
                timestamp: iso(otterCommentAt),
                likes: these('priya'),
              },
            },
          },
        ),
        ...post(
          families.leo.uid,
          onSchoolDay('07:45'),
          'I can take three more to the creek clean-up on Friday. The car smells of trombone, sorry.',
          {allowRSVP: true, rsvps: {...these('nora'), [families.bram.uid]: true}},
        ),
      },
    },
  },
  users: {
    // The second argument of `member` says how many days ago this person joined.
    ...member('priya', 150, {
      type: 'faculty',
      privileges: everyPrivilege,
      tasks: finishedTutorial,
      notifications: inbox,
      ...wfIDs(81),
    }),
    ...member('nora', 95, {type: 'parent', notifications: inbox, ...wfIDs(101)}),
    ...member('sam', 90, {type: 'parent', notifications: inbox, ...wfIDs(103)}),
    ...member('lucia', 20, {type: 'parent', notifications: inbox, ...wfIDs(104)}),
    ...Object.assign(
      {},
      ...Object.values(families).map((family, n) =>
        member(family, 108 - n, {type: 'parent', notifications: inbox, ...wfIDs(family.wfUserID)}),
      ),
    ),
  },
}
