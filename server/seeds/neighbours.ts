import type {Json} from '../api/contract.ts'
import {newApp} from '../api/newApp.ts'
import {custom, heading, list, text} from '../api/screens.ts'
import {everyPrivilege, member, these, uidOf} from './people.ts'
import {rowingAccountID, sold} from './shop.ts'
import {daysAgo, iso, keyAt} from './time.ts'

type App = {[node: string]: Json}

const invitation = keyAt(daysAgo(1))

/** The code in the mail to the club's new coach. */
export const rowingCodes = {OARS2468: invitation}

/** Every feature switch is on, and one invitation is open. */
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
      training: custom('Training', 'schedule', [
        heading('On the water'),
        list('Tuesday 6:00, eights', 'Thursday 6:00, sculls', 'Saturday 8:00, everybody, then breakfast'),
      ]),
      results: custom('Results', 'trophy', [
        heading('Town Regatta'),
        text('Second in the mixed fours, first in the raft race.'),
      ]),
      crew: {
        txtName: 'Crew Chat',
        icon: '8bbff17c-69ee-40b4-9774-5b4db7c1d211',
        portalType: 'activityFeed',
        content: {activityFeed: 'crewChat', feedType: 'chat'},
      },
      kit: {
        ...custom('Club Kit', 'laundry', [
          heading('Club Kit'),
          text('Ask Dan for sizes. Mugs are sold out, again.'),
          ...['prod_jersey', 'prod_boathouse', 'prod_boat'].map(sold),
        ]),
        allowedAccountTypes: {member: true},
      },
    },
  }),
  userGroups: {all: {eights: {name: 'Eights'}, sculls: {name: 'Sculls'}}, displayOrder: ['eights', 'sculls']},
  users: {
    ...member('dan', 300, {type: 'coach', privileges: everyPrivilege, groups: {eights: true}}),
    ...member('nora', 30, {type: 'member', groups: {sculls: true}}),
    ...member('robin', 280, {type: 'member', privileges: everyPrivilege}),
  },
  userInvitations: {
    users: {
      [invitation]: {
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
  activityFeeds: {crewChat: {subscribers: these('dan', 'nora')}},
  textsAndCalls: {currentCredits: 50},
  commerce: {config: {stripeConnect: {accountID: rowingAccountID}}},
}

/** Private: asks for its passcode before anything else. */
export const theatre: App = {
  ...newApp({
    name: 'Old Mill Players',
    nickname: 'Old Mill',
    description: 'Two plays a year and one disaster.',
    color: '#6d2b4f',
    accountTypes: [{key: 'member', title: 'Member', icon: 'person'}],
    screens: {
      rehearsals: custom('Rehearsals', 'clock', [heading('Act two'), text('Wednesday at seven. Books down, please.')]),
      cast: custom('Cast List', 'people', [
        heading('The Lighthouse Keeper'),
        list('Ada: Lucía', 'The Keeper: Sam', 'The Gull: still open'),
      ]),
    },
  }),
  security: {lockedPasscode: 'CURTAIN'},
  users: member('lucia', 100, {type: 'member', privileges: everyPrivilege}),
}

/** Built for somebody who has not arrived yet: the first to join becomes its owner. */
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
    welcomeNote: custom('Welcome', 'home', [heading('Welcome to Larkspur'), text('Shoes off, sleeves up.')]),
    garden: custom('Garden', 'lightbulb', [
      heading('In the garden'),
      text('The beans are taller than the Butterflies group.'),
    ]),
  },
})

/** Made years ago: no account types, home screens kept as text, lists and forms in their first layout. */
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
      },
      content: {
        hall: {title: 'Village Hall', content: [heading('Village Hall'), text('Keys at the bakery until noon.')]},
      },
    },
    numbers: {'Town council': 'https://example.org', Weather: 'https://example.com'},
    services: {
      Home: {Bins: 'https://example.org', Water: 'https://example.net'},
      Roads: {Buses: 'https://example.com'},
    },
    defaultPortals: {resident: ['numbers', 'services', 'hall'], visitor: ['hall', 'numbers']},
  },
  users: {
    ...member('sam', 900, {
      type: 'resident',
      privileges: everyPrivilege,
      homeOrder: JSON.stringify([{navName: 'hall'}, {navName: 'gone'}, {navName: 'numbers'}]),
    }),
    ...member('nora', 700, {type: 'resident', homeOrder: JSON.stringify([{navName: 'services'}, {navName: 'hall'}])}),
  },
}
