import type {Json} from '../api/contract.ts'
import {heading, list, storedScreens, text} from '../api/screens.ts'
import {everyPrivilege, member, these, uidOf} from './people.ts'
import {daysAgo, iso, keyAt} from './time.ts'

type App = {[node: string]: Json}

const colors = (color: string) => ({
  primary: color,
  navbar: color,
  navbarText: 'white',
  background: color,
  button: color,
  portal: 'white',
  bannerMessage: {informational: '#cfe3f5', urgent: '#b3261e', fun: '#ffd98a'},
})

const quietBanner = {active: 'no', type: 'informational', text: ''}

const invitation = keyAt(daysAgo(1))

/** The code in the mail to the club's new coach. */
export const rowingCodes = {OARS2468: invitation}

const rowingScreens = ['training', 'results', 'crew', 'kit']

/** Every feature switch is on, and one invitation is open. */
export const rowingClub: App = {
  content: {
    globalConfig: {
      names: {full: 'Riverbend Rowing Club', nickname: 'Riverbend'},
      descriptionLong: 'Early mornings, flat water, strong coffee.',
      colors: colors('#1f5c8b'),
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
    bannerMessage: quietBanner,
    allPortals: storedScreens({
      training: {
        txtName: 'Training',
        icon: 'schedule',
        portalType: 'dynamic',
        content: {
          content: [
            heading('On the water'),
            list('Tuesday 6:00, eights', 'Thursday 6:00, sculls', 'Saturday 8:00, everybody, then breakfast'),
          ],
        },
      },
      results: {
        txtName: 'Results',
        icon: 'trophy',
        portalType: 'dynamic',
        content: {content: [heading('Town Regatta'), text('Second in the mixed fours, first in the raft race.')]},
      },
      crew: {
        txtName: 'Crew Chat',
        icon: '8bbff17c-69ee-40b4-9774-5b4db7c1d211',
        portalType: 'activityFeed',
        content: {activityFeed: 'crewChat', feedType: 'chat'},
      },
      kit: {
        txtName: 'Club Kit',
        icon: 'laundry',
        portalType: 'dynamic',
        allowedAccountTypes: {member: true},
        content: {content: [heading('Club Kit'), text('Ask Dan for sizes. Mugs are sold out, again.')]},
      },
    }),
    defaultPortals: {member: rowingScreens, coach: rowingScreens},
  },
  userAccountConfig: {
    accountTypes: {
      member: {title: 'Member', icon: 'person', defaultPortals: rowingScreens, chatPermissions: true},
      coach: {title: 'Coach', icon: 'sports', defaultPortals: rowingScreens, chatPermissions: true},
    },
  },
  userGroups: {all: {eights: {name: 'Eights'}, sculls: {name: 'Sculls'}}, displayOrder: ['eights', 'sculls']},
  users: {
    ...member('dan', 300, {type: 'coach', privileges: everyPrivilege, groups: {eights: true}}),
    ...member('nora', 30, {type: 'member', groups: {sculls: true}}),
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
}

const theatreScreens = ['rehearsals', 'cast']

/** Private: asks for its passcode before anything else. */
export const theatre: App = {
  content: {
    globalConfig: {
      names: {full: 'Old Mill Players', nickname: 'Old Mill'},
      descriptionLong: 'Two plays a year and one disaster.',
      colors: colors('#6d2b4f'),
    },
    bannerMessage: quietBanner,
    allPortals: storedScreens({
      rehearsals: {
        txtName: 'Rehearsals',
        icon: 'clock',
        portalType: 'dynamic',
        content: {content: [heading('Act two'), text('Wednesday at seven. Books down, please.')]},
      },
      cast: {
        txtName: 'Cast List',
        icon: 'people',
        portalType: 'dynamic',
        content: {
          content: [heading('The Lighthouse Keeper'), list('Ada: Lucía', 'The Keeper: Sam', 'The Gull: still open')],
        },
      },
    }),
    defaultPortals: {member: theatreScreens},
  },
  userAccountConfig: {accountTypes: {member: {title: 'Member', icon: 'person', defaultPortals: theatreScreens}}},
  security: {lockedPasscode: 'CURTAIN'},
  users: member('lucia', 100, {type: 'member', privileges: everyPrivilege}),
}

const nurseryScreens = ['welcomeNote', 'garden']

/** Built for somebody who has not arrived yet: the first to join becomes its owner. */
export const nursery: App = {
  content: {
    globalConfig: {
      names: {full: 'Larkspur Montessori', nickname: 'Larkspur'},
      descriptionLong: 'A garden, forty children and plenty of time.',
      colors: colors('#5a6f2c'),
      appIsUnclaimed: true,
    },
    bannerMessage: quietBanner,
    allPortals: storedScreens({
      welcomeNote: {
        txtName: 'Welcome',
        icon: 'home',
        portalType: 'dynamic',
        content: {content: [heading('Welcome to Larkspur'), text('Shoes off, sleeves up.')]},
      },
      garden: {
        txtName: 'Garden',
        icon: 'lightbulb',
        portalType: 'dynamic',
        content: {content: [heading('In the garden'), text('The beans are taller than the Butterflies group.')]},
      },
    }),
    defaultPortals: {parent: nurseryScreens, staff: nurseryScreens},
  },
  userAccountConfig: {
    accountTypes: {
      parent: {title: 'Parent', icon: 'people', defaultPortals: nurseryScreens},
      staff: {title: 'Staff', icon: 'professional', defaultPortals: nurseryScreens},
    },
  },
}

/** Made years ago: no account types, home screens kept as text, lists and forms in their first layout. */
export const village: App = {
  content: {
    globalConfig: {names: {full: 'Fernwood Village', nickname: 'Fernwood'}, colors: colors('#3d5a80')},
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
