/*
 * Defines the screens of the demo school, each under the key by which the rest of the seeds refers
 * to it. The `portalType` goes with the shape of `content`: a list of blocks for `dynamic` and
 * `form`, the name of a feed for `activityFeed`, a calendar for `events` and an address for
 * `webNav`. `school.ts` turns the record into `allPortals` and repeats its keys in the default
 * lists, and `screenButton` takes such a key as its target, so a renamed screen has to be followed
 * in all of them. The question ids of `volunteer` are also the keys of the answers that
 * `school.ts` stores.
 */
import {platform} from '../../builds/settings.ts'
import {accordion, heading, horizontalLine, list, question, type Screen, screenButton, text} from '../api/screens.ts'
import {calendarURL} from './calendar.ts'
import {familyGuide} from './familyGuide.ts'
import {uidOf} from './people.ts'

/**
 * `board` has this id as its icon, where most screens here have a word such as `news` or `bus`;
 * the field takes both kinds of string. The screen holds no posts itself. It names the feed
 * `schoolBoard`, and its posts, likes and subscribers are under that name in `activityFeeds` in
 * `school.ts`, so the two names have to stay equal.
 */
const newspaperIcon = '59352530-7a3e-48d9-86c6-0fc9b309c587'
/**
 * The icon of `parents`, again an id instead of a word. That screen differs from `board` in two
 * ways: its `feedType` is `chat`, and it sets `restrictedToFeedSubscribers`, which ties it to the
 * subscribers of `parentsChat` in `school.ts`. Being a parent is not the same as being one of
 * them: `demo` has the type `parent` and gets this screen in the default list, but isn't among the
 * subscribers `nora`, `dan`, `lucia` and `sam`.
 */
const chatIcon = '8bbff17c-69ee-40b4-9774-5b4db7c1d211'

/** The screens in the app of Maple Hollow School. */
export const schoolScreens: Record<string, Screen> = {
  thisWeek: {
    txtName: 'This Week',
    icon: 'news',
    portalType: 'dynamic',
    content: {
      content: [
        heading('Good morning, Maple Hollow!'),
        text('Here is what is happening at Maple Hollow between now and Friday.', {style: {textAlign: 'center'}}),
        horizontalLine,
        // Replaced by the URL of this file in the file store.
        {type: 'image', image: 'stored:apps/MapleHollowSchool/uploads/fair.jpg'},
        heading('Harvest Fair', {style: {textAlign: 'left'}}),
        text(
          'Saturday from 10 to 2 on the front lawn: apple press, pumpkin bowling, the teachers’ soup contest and the bake table. Bring a mug and a friend.',
        ),
        screenButton('Lend a hand for an hour', 'volunteer'),
        horizontalLine,
        heading('Good to know', {style: {textAlign: 'left'}}),
        list(
          'Tuesday: swimming for Oak class, towel and cap please',
          'Wednesday: picture day, combs are at the front desk',
          'Thursday: library books go back',
          'Friday: early pick-up at 1:30',
        ),
        screenButton('What’s for lunch?', 'lunch', {outline: true}),
      ],
    },
  },
  familyGuide,
  board: {
    txtName: 'School Board',
    icon: newspaperIcon,
    portalType: 'activityFeed',
    content: {
      activityFeed: 'schoolBoard',
      feedType: 'feed',
      backgroundColor: '#f4f2ee',
      feedTopic: 'News, lost mittens and small wonders from our classrooms.',
    },
  },
  calendar: {
    txtName: 'Calendar',
    icon: 'calendar',
    portalType: 'events',
    content: {iCalURL: calendarURL},
  },
  lunch: {
    txtName: 'Lunch',
    icon: 'dining',
    portalType: 'dynamic',
    content: {
      content: [
        heading('This week’s kitchen'),
        text('Everything is cooked here, by Bea and Marcus. There is always bread, fruit and a plain pasta.'),
        list(
          'Monday: tomato soup and cheese toasties',
          'Tuesday: chicken or chickpea curry with rice',
          'Wednesday: baked potatoes, all the toppings',
          'Thursday: lasagne, beef or lentil',
          'Friday: fish cakes, or corn fritters',
        ),
        horizontalLine,
        text('Allergies or a new diet? Tell the kitchen once and it stays on your child’s card.'),
        {type: 'button_email', title: 'Write to the kitchen', email: 'kitchen@example.org', small: true},
      ],
    },
  },
  bus: {
    txtName: 'Buses',
    icon: 'bus',
    portalType: 'dynamic',
    content: {
      content: [
        heading('Morning stops'),
        accordion([
          ['Route 1: Riverside', '7:32 Mill Bridge\n7:40 Riverside Park\n7:51 Cooper Street\n8:05 School'],
          ['Route 2: Hilltop', '7:25 Hilltop Farm\n7:38 Chapel Lane\n7:49 Old Station\n8:05 School'],
        ]),
        text('Running late? Drivers wait one minute, then wave.'),
        {type: 'button_call', title: 'Call the bus desk', number: '555-0142'},
      ],
    },
  },
  absence: {
    txtName: 'Report an Absence',
    icon: 'emergency',
    portalType: 'form',
    content: {
      confirmationMessage: 'Thank you, the class teacher knows. Get well soon!',
      promptToSubmitAnotherResponse: true,
      content: [
        text('Before 8:30 if you can, so that nobody worries.'),
        question('Child’s name', {id: 'CHTZ4K2MPW', isRequired: true, prefillWithSavedFormAnswers: true}),
        question('Class', {
          id: 'CLSX7R3QNB',
          inputType: 'dropdown',
          isRequired: true,
          dropdownPlaceholder: 'Choose a class',
          dropdownOptions: ['Acorn', 'Birch', 'Oak', 'Willow'],
          prefillWithSavedFormAnswers: true,
        }),
        question('Which day?', {id: 'DATE5V8YHJ', inputType: 'date', isRequired: true}),
        question('Anything we should know?', {id: 'WHYN9G6TFD'}),
      ],
    },
  },
  volunteer: {
    txtName: 'Lend a Hand',
    icon: 'people',
    portalType: 'form',
    content: {
      confirmationMessage: 'Wonderful. Lucía will write to you with a time and a place.',
      googleFormID: 'example-volunteer-form',
      content: [
        heading('Harvest Fair helpers'),
        text('An hour is plenty. Children are welcome to help too.'),
        question('Your name', {
          id: 'NAME3M7KXQ',
          isRequired: true,
          prefillWithUserField: 'firstName',
          googleFormFieldID: 1000001,
        }),
        question('What would you enjoy?', {
          id: 'HELP8P4WZC',
          inputType: 'dropdown',
          isRequired: true,
          dropdownPlaceholder: 'Pick one',
          dropdownOptions: ['Apple press', 'Bake table', 'Games', 'Setting up', 'Clearing away'],
        }),
        question('How many of you are coming?', {id: 'HAWM6T2RVG', inputType: 'number', googleFormFieldID: 1000002}),
      ],
    },
  },
  staff: {
    txtName: 'Who’s Who',
    icon: 'teacher',
    portalType: 'dynamic',
    content: {
      content: [
        heading('People to ask'),
        text('Marisol Keane, head of school', {style: {fontWeight: 'bold'}}),
        text('At the gate every morning. Ask her anything, also about beekeeping.'),
        {type: 'button_chat', title: 'Message Marisol', recipient: uidOf('marisol'), small: true},
        text('Theo Lindqvist, school office', {style: {fontWeight: 'bold'}}),
        text('Keys, forms, lost coats. 8:00 to 4:00, at the desk by the fish tank.'),
        {type: 'button_call', title: 'Call the office', number: '555-0140', small: true},
        text('Priya Raman, Oak class', {style: {fontWeight: 'bold'}}),
        text('Also runs the robotics club on Thursdays.'),
        {type: 'button_chat', title: 'Message Priya', recipient: uidOf('priya'), small: true},
      ],
    },
  },
  clubs: {
    txtName: 'After-School Clubs',
    icon: 'sports',
    portalType: 'dynamic',
    content: {
      content: [
        heading('Stay and play'),
        text('From 3:15 to 4:30. Try any club twice before you decide.'),
        accordion([
          ['Running Club', 'Mondays, twice around the pond. Any pace is the right pace.'],
          ['Choir', 'Tuesdays in the hall. We sing at the Lantern Walk.'],
          ['Robotics', 'Thursdays in the Oak room. Bring ideas, we have the motors.'],
          ['Garden Club', 'Fridays. Boots on, rain or shine.'],
        ]),
      ],
    },
  },
  parents: {
    txtName: 'Parents’ Chat',
    icon: chatIcon,
    portalType: 'activityFeed',
    restrictedToFeedSubscribers: true,
    content: {activityFeed: 'parentsChat', feedType: 'chat'},
  },
  website: {
    txtName: 'Our Website',
    icon: 'web',
    portalType: 'webNav',
    content: {url: 'https://example.org'},
  },
  directory: {
    txtName: 'Staff Directory',
    icon: 'people',
    portalType: 'dynamic',
    content: {
      content: [
        heading('Everybody who works here'),
        // A data feed: the texts up to the next `data_source` are repeated for each row of the spreadsheet.
        {
          type: 'data_source',
          isStart: true,
          googleSheetID: platform.exampleGoogleSheetID,
          googleSheetName: 'Directory',
          filters: {Role: true, Class: true},
        },
        text('{{First Name}} {{Last Name}}, {{Role}}', {style: {fontWeight: 'bold'}}),
        text('{{Phone || no phone}}'),
        {type: 'data_source'},
      ],
    },
  },
  termDates: {
    txtName: 'Term Dates',
    icon: 'schedule',
    portalType: 'events',
    content: {googleCalendarIDs: ['school@example.org', 'holidays@example.org'], splitUpMultiDayEvents: true},
  },
  teachersRoom: {
    txtName: 'Teachers’ Room',
    icon: 'coffee',
    portalType: 'dynamic',
    allowedAccountTypes: {faculty: true},
    content: {
      content: [
        heading('Before the bell'),
        list(
          'Cover list is on the whiteboard',
          'Copier: hold the tray while it thinks',
          'Soup contest recipes to Theo by Thursday',
        ),
        screenButton('Write to the families', 'board', {small: true}),
      ],
    },
  },
}
