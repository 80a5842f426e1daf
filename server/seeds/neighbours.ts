import {newApp} from '../api/newApp.ts'
import {accordion, customScreen, heading, horizontalLine, list, text} from '../api/screens.ts'
import type {Json} from '../records.ts'
import {everyPrivilege, finishedTutorial, member, type Person, passcodes, these, uidOf} from './people.ts'
import {post} from './school.ts'
import {rowingAccountID, sold} from './shop.ts'
import {daysAgo, iso, keyAt, minutesBefore, onSchoolDay} from './time.ts'

type App = {[node: string]: Json}

const invitationID = keyAt(daysAgo(1))

/** The invitation code of the club's new coach. */
export const rowingCodes = {OARS2468: invitationID}

/** A message in the crew's chat. The chat ends at 7:20, and `minutes` says how long before that this one was sent. */
const crewMessage = (sender: Person, minutes: number, message: string) =>
  post(uidOf(sender), minutesBefore(onSchoolDay('07:20'), minutes), message)

/** An app with all optional features switched on and one pending invitation. */
export const rowingClub: App = {
  ...newApp({
    name: 'Riverbend Rowing Club',
    nickname: 'Riverbend',
    description: 'Early mornings, flat water, strong coffee.',
    color: '#ffd23f',
    config: {
      portalShape: 'square',
      searchBarEnabled: true,
      publicPagesEnabled: true,
      chatEnabled: true,
      advancedComponentsEnabled: true,
      granularSecurityEnabled: true,
      textMessagingEnabled: true,
      phoneCallsEnabled: true,
      analyticsEnabled: true,
      scheduledNotificationsEnabled: true,
      commerceEnabled: true,
      commerceBillingEnabled: true,
      wrenfieldIntegrationEnabled: true,
    },
    accountTypes: [
      {key: 'member', title: 'Member', icon: 'person', chatPermissions: true},
      {key: 'coach', title: 'Coach', icon: 'sports', chatPermissions: true},
    ],
    screens: {
      training: customScreen('Training', 'schedule', [
        heading('On the water'),
        list('Tuesday 6:00, eights', 'Thursday 6:00, sculls', 'Saturday 8:00, everybody, then breakfast'),
        text('Fog means coffee. Ice means coffee and cake.'),
      ]),
      results: customScreen('Results', 'trophy', [
        heading('Town Regatta'),
        text('Second in the mixed fours, first in the raft race.'),
        horizontalLine,
        heading('Mill Bridge Sprint'),
        text('Third. The two in front of us were ducks.'),
      ]),
      crew: {
        txtName: 'Crew Chat',
        icon: '8bbff17c-69ee-40b4-9774-5b4db7c1d211',
        portalType: 'activityFeed',
        content: {activityFeed: 'crewChat', feedType: 'chat'},
      },
      boats: customScreen('Boats', 'checklist', [
        heading('What floats'),
        accordion([
          ['Heron, an eight', 'Fast and blue. Leaks in one place, and you will find it.'],
          ['Duck, a four', 'Steers to the left. So does everybody after a while.'],
          ['Teaspoon, a single', 'For one person with balance, or two without.'],
        ]),
        text('Write it on the slate before you take one. Write it again when it is back.'),
      ]),
      kit: {
        ...customScreen('Club Kit', 'laundry', [
          heading('Club Kit'),
          text('Ask Dan for sizes. Mugs are sold out, again.'),
          // Blocks that sell these products.
          ...['prod_jersey', 'prod_boathouse', 'prod_boat'].map(sold),
        ]),
        allowedAccountTypes: {member: true},
      },
    },
  }),
  userGroups: {all: {eights: {name: 'Eights'}, sculls: {name: 'Sculls'}}, displayOrder: ['eights', 'sculls']},
  // The numbers say how many days ago each member joined.
  users: {
    ...member('dan', 300, {
      type: 'coach',
      privileges: everyPrivilege,
      groups: {eights: true},
      tasks: finishedTutorial,
    }),
    ...member('nora', 30, {type: 'member', groups: {sculls: true}}),
    ...member('robin', 280, {type: 'member', privileges: everyPrivilege}),
  },
  userInvitations: {
    users: {
      [invitationID]: {
        email: 'wren@example.org',
        firstName: 'Wren',
        lastName: 'Adeyemi',
        type: 'coach',
        groups: {eights: true},
        privileges: {PushNotifications: true},
        invitedAtTimestamp: iso(daysAgo(1)),
        invitedByUser: uidOf('dan'),
      },
    },
  },
  activityFeeds: {
    crewChat: {
      subscribers: these('dan', 'nora'),
      posts: {
        ...crewMessage('robin', 34, 'Who has the other half of the blue oar?'),
        ...crewMessage('nora', 31, 'Define half.'),
        ...crewMessage('robin', 30, 'The wet one.'),
        ...crewMessage('dan', 12, 'Found it. It was the whole green oar.'),
        ...crewMessage('dan', 0, 'Saturday: flat water, no wind, and Robin makes the pancakes. Eight o’clock!'),
      },
    },
  },
  textsAndCalls: {currentCredits: 50},
  commerce: {config: {stripeConnect: {accountID: rowingAccountID}}},
}

/** A private app, which asks for its passcode first. */
export const theatre: App = {
  ...newApp({
    name: 'Old Mill Players',
    nickname: 'Old Mill',
    description: 'Two plays a year and one disaster.',
    color: '#6d2b4f',
    accountTypes: [{key: 'member', title: 'Member', icon: 'person'}],
    screens: {
      rehearsals: customScreen('Rehearsals', 'clock', [
        heading('Act two'),
        text('Wednesday at seven. Books down, please.'),
        list('Wednesday: the storm, with Sam’s fan', 'Friday: the storm, without it', 'Sunday: lights, then soup'),
      ]),
      cast: customScreen('Cast List', 'people', [
        heading('The Lighthouse Keeper'),
        list('Ada: Lucía', 'The Keeper: Sam', 'The Gull: still open'),
        text('The Gull has one line and the best exit of the evening. Ask Lucía.'),
      ]),
      props: customScreen('Props', 'magic', [
        heading('We still need'),
        list('A telescope, or a convincing pipe', 'Forty metres of sea', 'A lamp that may fall'),
      ]),
    },
  }),
  security: {lockedPasscode: passcodes.players},
  users: member('lucia', 100, {type: 'member', privileges: everyPrivilege, tasks: finishedTutorial}),
}

/** An unclaimed app: the first person to join becomes its owner. */
export const nursery: App = newApp({
  name: 'Larkspur Montessori',
  nickname: 'Larkspur',
  description: 'A garden, forty children and plenty of time.',
  color: '#5a6f2c',
  config: {appIsUnclaimed: true},
  accountTypes: [
    {key: 'parent', title: 'Parent', icon: 'people'},
    {key: 'staff', title: 'Staff', icon: 'professional'},
  ],
  screens: {
    welcomeNote: customScreen('Welcome', 'home', [
      heading('Welcome to Larkspur'),
      text('Shoes off, sleeves up.'),
      list('We open at eight', 'Snack is cut by whoever is hungry', 'Naps are an offer, not an order'),
    ]),
    garden: customScreen('Garden', 'lightbulb', [
      heading('In the garden'),
      text('The beans are taller than the Butterflies group.'),
      text('Worms are greeted by name. If you don’t know the name, ask.'),
    ]),
    day: customScreen('Our Day', 'clock', [
      heading('A day at Larkspur'),
      list(
        '8:00: doors open, slippers are found',
        '8:30: work. Yes, it is called that',
        '11:30: lunch, laid and cleared by the short ones',
        '12:30: naps, or very quiet plans',
        '3:00: garden, whatever the sky says',
      ),
    ]),
    packing: customScreen('What to Pack', 'checklist', [
      heading('In the bag'),
      list('Slippers', 'Rain pants', 'Two pairs of socks. Three in March'),
      text('Toys stay at home. They would only lose to a bowl of water.'),
    ]),
    words: customScreen('Big Words', 'suggestions', [
      heading('What do they mean by that?'),
      accordion([
        ['Work', 'Whatever a child does with both hands and no hurry.'],
        ['The pink tower', 'Ten cubes. It falls down. That is the lesson.'],
        ['Practical life', 'Pouring, sweeping, buttons. Please let them do it at home, too.'],
      ]),
    ]),
    reach: customScreen('Reach Us', 'call', [
      heading('We pick up'),
      text('Between eight and four somebody answers. It may be a four-year-old. Ask for Wim.'),
      {type: 'button_call', title: 'Call Larkspur', number: '555-0158', small: true},
    ]),
  },
})

/**
 * An app in the format of older versions. Its account types are only the keys of `defaultPortals`, and its members'
 * home screens are stored as JSON text.
 */
export const village: App = {
  content: {
    globalConfig: {
      names: {full: 'Fernwood Village', nickname: 'Fernwood'},
      colors: {primary: '#3d5a80', navbar: '#3d5a80', background: '#3d5a80', button: '#3d5a80', portal: 'white'},
    },
    allPortals: {
      metadata: {
        numbers: {txtName: 'Useful Links', imgName: 'link', portalType: 'listWebNavs'},
        services: {txtName: 'Services', imgName: 'checklist', portalType: 'listWebNavsSplit'},
        hall: {txtName: 'Village Hall', imgName: 'home', portalType: 'dynamic'},
        market: {txtName: 'Saturday Market', imgName: 'coffee', portalType: 'dynamic'},
        walks: {txtName: 'Three Walks', imgName: 'map', portalType: 'dynamic'},
      },
      content: {
        hall: {
          title: 'Village Hall',
          content: [
            heading('Village Hall'),
            text('Keys at the bakery until noon. After noon, at the baker’s.'),
            horizontalLine,
            heading('This week', {style: {textAlign: 'left'}}),
            list(
              'Monday: choir, both tenors',
              'Wednesday: repair café. Bring the toaster, not the excuse',
              'Friday: film night, chairs from home',
              'Sunday: nothing. Enjoy it',
            ),
            heading('Would you like it for a party?', {style: {textAlign: 'left'}}),
            accordion([
              ['What does it cost?', 'Thirty an evening, and the floor is swept. Both are checked.'],
              ['How many fit in?', 'Eighty, or sixty who dance.'],
              ['May we be loud?', 'Until ten. At eleven, Mrs. Abbott joins in.'],
            ]),
            {type: 'button_call', title: 'Ask at the bakery', number: '555-0121', small: true},
          ],
        },
        market: {
          title: 'Saturday Market',
          content: [
            heading('On the green, from eight'),
            list(
              'Eggs: ask the hens’ names',
              'Honey, until the bees say stop',
              'One very good lamp, every week the same',
            ),
            text('Dogs are welcome. The sausage stall is on the far side for a reason.'),
          ],
        },
        walks: {
          title: 'Three Walks',
          content: [
            heading('Three walks'),
            accordion([
              ['Short: round the pond', 'Twenty minutes. Forty with ducks.'],
              ['Long: to the mill and back', 'Two hours, one stile, tea at the mill if the flag is up.'],
              ['The one with the bull', 'There is no bull. There is a sign, since 1987.'],
            ]),
          ],
        },
      },
    },
    numbers: {
      'Town council': 'https://example.org',
      Weather: 'https://example.com',
      'Lost cats': 'https://example.org/cats',
      'Found cats': 'https://example.org/more-cats',
    },
    services: {
      Home: {Bins: 'https://example.org/bins', Water: 'https://example.net', Chimneys: 'https://example.org/chimneys'},
      Roads: {Buses: 'https://example.com', 'Sheep on the road': 'https://example.org/sheep'},
    },
    defaultPortals: {
      resident: ['hall', 'market', 'numbers', 'services', 'walks'],
      visitor: ['hall', 'walks', 'numbers'],
    },
  },
  users: {
    ...member('sam', 900, {
      type: 'resident',
      privileges: everyPrivilege,
      tasks: finishedTutorial,
      // The screen "gone" has been deleted.
      homeOrder: JSON.stringify([{navName: 'hall'}, {navName: 'gone'}, {navName: 'numbers'}]),
    }),
    ...member('nora', 700, {type: 'resident', homeOrder: JSON.stringify([{navName: 'hall'}, {navName: 'market'}])}),
  },
}
