/*
 * Builds the seed data of a demo school: one nested record with screens, account types, groups,
 * members, notifications, a chat, feeds and form answers, and beside it one scheduled
 * notification. The constants are computed once, when the module loads, so times and helpers have
 * to stand above the constants that use them. Times come first, then the keys made from them, then
 * the entries that point to each other by those keys. `keyAt` counts its calls and gives another
 * key each time, even for the same moment, so a key that is needed in several places is kept in a
 * constant.
 */
import {screenRecords} from '../api/screens.ts'
import {classmates, classmatesWith} from './classmates.ts'
import {everyPrivilege, finishedTutorial, member, passcodes, these, uidOf} from './people.ts'
import {schoolScreens} from './schoolScreens.ts'
import {dayAt, iso, keyAt, minutesBefore, onSchoolDay} from './time.ts'

/**
 * The scheduled notification at the end uses this as its `databaseAppID`. The
 * `stored:apps/MapleHollowSchool/...` paths of the pictures, here and in `schoolScreens.ts`, spell
 * the same name out and don't follow this constant, so a new id has to be entered there by hand.
 */
export const schoolID = 'MapleHollowSchool'

/**
 * These are keys of `schoolScreens`. `content.defaultPortals` and the account type `parent` both
 * hold this same array, so a change here reaches both. The entries are plain strings to the
 * compiler: a misspelt key is not reported, and neither is a screen that was renamed in only one
 * place.
 */
const familyScreens = [
  'thisWeek',
  'board',
  'calendar',
  'lunch',
  'bus',
  'absence',
  'parents',
  'clubs',
  'staff',
  'volunteer',
  'familyGuide',
]
/**
 * Of the three lists only this one has `teachersRoom`, a screen with `allowedAccountTypes:
 * {faculty: true}`. The account type is called `faculty` wherever it is a key; "Teacher" is just
 * its title.
 */
const teacherScreens = ['thisWeek', 'board', 'teachersRoom', 'calendar', 'lunch', 'staff', 'clubs']
/**
 * Leaves out the forms `absence` and `volunteer`, and also `parents`, whose feed has only members
 * of type `parent` among its subscribers.
 */
const studentScreens = ['thisWeek', 'lunch', 'clubs', 'board', 'calendar', 'bus']

/**
 * The banner holds its text twice, once plain and once as a styled text item. Passing it through
 * here keeps the two the same. The result is spread into `bannerMessage`, where neither `text` nor
 * `textItem` is set otherwise.
 */
const bannerText = (text: string) => ({
  text,
  textItem: {type: 'text', text, style: {textAlign: 'center', color: 'white'}},
})

// When the office sent its notifications. `onSchoolDay('12:15', 2)` is two school days before the most recent one.
const fairAt = onSchoolDay('12:15', 2)
/**
 * A day counts only if this time of day has passed. On a Wednesday at noon 07:05 is over, so
 * Wednesday is the one school day that is skipped, and the result is Tuesday at 07:05.
 */
const lateBusAt = onSchoolDay('07:05', 1)
/**
 * On that same Wednesday at noon 15:10 is still to come, so Wednesday doesn't count, Tuesday is
 * skipped, and the result is Monday at 15:10. Two calls with the same second argument can
 * therefore land on different days, and the order of these notifications depends on when the seeds
 * are loaded. The key in `schoolSchedule` is made from this time too, while the timestamp there
 * lies ahead: `dayAt('08:00', -3)` subtracts minus three days.
 */
const picturesAt = onSchoolDay('15:10', 1)

// When the last message of each conversation in the feeds was written: about the chicks, the football boots and the
// drawing of a badger. The times of the earlier messages are calculated from these, so that all are in order.
const chicksAt = onSchoolDay('16:45', 3)
/**
 * The question about the boots is 20 minutes older, at 16:10. A call of `onSchoolDay('16:10', 1)`
 * would not do for it: on a Wednesday at 16:20 that gives Tuesday, but 16:30 gives Monday, and the
 * answer would come before the question.
 */
const bootsAt = onSchoolDay('16:30', 1)
/**
 * This is today if it is a weekday and 16:02 has passed, otherwise the last weekday before; on a
 * Sunday it is Friday. The post about the things that were found is 22 minutes older, at 15:40.
 */
const badgerAt = onSchoolDay('16:02')

/**
 * Links the record in `notifications.all` with the inbox entries, which carry it as
 * `notificationDetails`. Calling `keyAt(fairAt)` again in either place would break the link, since
 * the counter in the second half of the key has moved on.
 */
const fairID = keyAt(fairAt)
/**
 * Only the record in `notifications.all` uses this key. That record goes to the group `routeTwo`,
 * and its count of 2 replaces the 7 that `sent` fills in, because `more` is spread last.
 */
const lateBusID = keyAt(lateBusAt)
/**
 * Shared by `picturesEntry` and the record in `notifications.all`, in the same way as `fairID`.
 */
const picturesID = keyAt(picturesAt)

/** The entry in a member's inbox for a notification that was sent. */
export const received = (notificationID: string, title: string, body: string, time: Date, more = {}) => ({
  [keyAt(time)]: {title, body, notificationDetails: notificationID, timestamp: iso(time), ...more},
})
/**
 * Made once, so everybody who got it has it under the same inbox key. That key differs from
 * `fairID`: both start with the same encoded time, but the counter is different. Spreading the
 * entry into an inbox copies just the outer level, so the members share the inner object, and
 * changing it for one would change it for all. The title and body are repeated in
 * `notifications.all` and have to be edited in both places.
 */
const fairEntry = received(
  fairID,
  'Harvest Fair on Saturday',
  'Apple press at ten, soup contest at noon. Come hungry!',
  fairAt,
)
/**
 * A function, unlike `fairEntry`, because some members have read it and others haven't. `nora` and
 * `dan` pass `unopened: true` and also have `unopened` set on their `notifications` as a whole, so
 * the two flags belong together. Without an argument the field is absent. Each call makes a new
 * key, so it can't overwrite another entry when the two are spread into one inbox.
 */
const picturesEntry = (more = {}) =>
  received(picturesID, 'Picture day on Wednesday', 'Class photos from nine. Combs at the front desk.', picturesAt, more)

/** A direct chat. Both members find it under this id. */
const noraAndPriya = [uidOf('nora'), uidOf('priya')].sort().join('-')
/**
 * The other times in the chat are counted back from here: 31, 15 and 13 minutes make 07:49, 08:05
 * and 08:07 before the last message at 08:20.
 */
const lastMessageAt = onSchoolDay('08:20')
/**
 * Both inboxes use this key for the chat, and the chat stores it as `userNotificationKey`, so it
 * has to be one constant. Its time is that of the second message, 08:05, while the text and
 * timestamp of the inbox entries are those of the last message, 08:20. The title of each entry is
 * the name of the other member.
 */
const inboxKey = keyAt(minutesBefore(lastMessageAt, 15))
/**
 * Messages are keyed by their time in milliseconds, not by a push id. Two messages of the same
 * millisecond would share a key, and the later spread would replace the earlier one, so every
 * message in a thread needs its own time.
 */
const chatMessage = (time: Date, sender: string, message: string) => ({
  [time.getTime()]: {message, sender, timestamp: iso(time)},
})
/**
 * Used as the end of the thread and as the body in both inboxes, so that the preview matches what
 * the chat shows last.
 */
const lastMessage = 'Of course! He can join from next Thursday. Tell him to bring the cardboard robot.'

/** A post in a feed. */
export const post = (author: string, time: Date, message: string, more = {}) => ({
  [keyAt(time)]: {message, userID: author, timestamp: iso(time), allowRSVP: false, ...more},
})

/** The record of a notification that was sent, as admins see it. */
export const sent = (title: string, body: string, time: Date, more = {}) => ({
  title,
  body,
  sender: uidOf('theo'),
  timestamp: iso(time),
  chatEnabled: true,
  numberUsersSentTo: 7,
  sentPushNotification: true,
  sentEmail: true,
  sentTextMessage: false,
  sentPhoneCall: false,
  ...more,
})

/** The answers of a volunteer for the fair. */
const volunteerResponse = (time: Date, name: string, work: string, count: string) => ({
  [keyAt(time)]: {
    timestamp: iso(time),
    answers: {
      NAME3M7KXQ: {answer: name, question: {inputType: 'text', question: 'Your name'}},
      HELP8P4WZC: {answer: work, question: {inputType: 'dropdown', question: 'What would you enjoy?'}},
      HAWM6T2RVG: {answer: count, question: {inputType: 'number', question: 'How many of you are coming?'}},
    },
  },
})

/**
 * Maple Hollow School: the main demo app.
 * - `these` lists people as the database stores them: {uid: true}.
 * - The number in `member` is how many days ago the person joined.
 * - `classmates` are further members of all account types, also parents and teachers. They fill the member list.
 */
export const school = {
  content: {
    globalConfig: {
      names: {full: 'Maple Hollow School', nickname: 'Maple Hollow'},
      descriptionLong: 'A small neighbourhood school where everybody knows your name, and your dog’s.',
      colors: {
        primary: '#2e6650',
        navbar: '#24523f',
        navbarText: '#ffffff',
        background: '#2e6650',
        text: '#24523f',
        button: '#b8492a',
        portal: 'white',
        bannerMessage: {informational: '#cfe3f5', urgent: '#b3261e', fun: '#ffd98a'},
      },
      portalShape: 'circle',
      searchBarEnabled: true,
      chatEnabled: true,
      advancedComponentsEnabled: true,
      granularSecurityEnabled: true,
      textMessagingEnabled: true,
      phoneCallsEnabled: true,
      analyticsEnabled: true,
      scheduledNotificationsEnabled: true,
    },
    bannerMessage: {
      active: 'yes',
      type: 'fun',
      backgroundColor: '#b8492a',
      ...bannerText('Harvest Fair this Saturday, 10 to 2 🎃'),
      showButton: true,
      buttonItem: {
        type: 'button_nav',
        title: 'I can help',
        portal: 'volunteer',
        flat: true,
        small: true,
        color: '#24523f',
      },
    },
    allPortals: {...screenRecords(schoolScreens), admins: {clubs: {editors: these('priya')}}},
    defaultPortals: {parent: familyScreens, faculty: teacherScreens, student: studentScreens},
  },
  userAccountConfig: {
    accountTypes: {
      parent: {
        title: 'Parent',
        icon: 'people',
        defaultPortals: familyScreens,
        chatPermissions: {accountTypes: {faculty: true}},
      },
      faculty: {title: 'Teacher', icon: 'teacher', defaultPortals: teacherScreens, chatPermissions: true, locked: true},
      student: {title: 'Student', icon: 'person', defaultPortals: studentScreens},
    },
    fields: {
      phoneNumber: {title: 'Phone Number', required: false, icon: 'call', sortOrder: 0},
      children: {title: 'Your child’s name and class', required: false, icon: 'person', sortOrder: 1},
    },
  },
  security: {accountTypes: {faculty: {lockedPasscode: passcodes.teachers}}},
  userGroups: {
    all: {
      choir: {name: 'Choir'},
      runningClub: {name: 'Running Club'},
      routeTwo: {name: 'Bus Route 2'},
      snowDays: {name: 'Snow Day Helpers'},
    },
    displayOrder: ['snowDays', 'choir', 'runningClub', 'routeTwo'],
  },
  users: {
    ...member('marisol', 190, {
      type: 'faculty',
      privileges: everyPrivilege,
      tasks: finishedTutorial,
      notifications: {all: fairEntry},
    }),
    ...member('theo', 180, {
      type: 'faculty',
      phoneNumber: '555-0140',
      privileges: {
        ManageUsers: true,
        EditAllPortals: true,
        PushNotifications: true,
        HomeScreenBanner: true,
        TextAndCall: true,
        EditUserGroups: true,
      },
      groups: {snowDays: true},
      notifications: {all: fairEntry},
    }),
    ...member('nora', 120, {
      type: 'parent',
      phoneNumber: '555-0171',
      children: 'Ivy (Willow) and Jonah (Oak)',
      groups: {choir: true, routeTwo: true},
      notifications: {
        unopened: true,
        all: {
          ...fairEntry,
          ...picturesEntry({unopened: true}),
          [inboxKey]: {
            title: 'Priya Raman',
            body: lastMessage,
            timestamp: iso(lastMessageAt),
            chat: noraAndPriya,
            unopened: true,
          },
        },
      },
    }),
    ...member('priya', 160, {
      type: 'faculty',
      privileges: {PushNotifications: {accountTypes: {parent: true, student: true}, groups: {runningClub: true}}},
      groups: {runningClub: true},
      notifications: {
        all: {
          ...fairEntry,
          [inboxKey]: {title: 'Nora Whitfield', body: lastMessage, timestamp: iso(lastMessageAt), chat: noraAndPriya},
        },
      },
    }),
    ...member('dan', 90, {
      type: 'parent',
      phoneNumber: '555-0183',
      children: 'Ada (Acorn)',
      groups: {snowDays: true, runningClub: true},
      notifications: {unopened: true, all: {...fairEntry, ...picturesEntry({unopened: true})}},
    }),
    ...member('lucia', 75, {
      type: 'parent',
      phoneNumber: '555-0166',
      children: 'Mateo (Oak)',
      groups: {choir: true},
      notifications: {all: {...fairEntry, ...picturesEntry()}},
    }),
    ...member('sam', 12, {type: 'parent', children: 'Wren (Birch)', groups: {routeTwo: true}}),
    ...member('ivy', 40, {type: 'student', groups: {choir: true}}),
    ...member('demo', 60, {type: 'parent'}),
    ...classmatesWith(type => (type === 'parent' ? {...fairEntry, ...picturesEntry()} : fairEntry)),
  },
  notifications: {
    all: {
      [fairID]: sent('Harvest Fair on Saturday', 'Apple press at ten, soup contest at noon. Come hungry!', fairAt, {
        portalID: 'thisWeek',
        numberUsersSentTo: 7 + classmates.length,
      }),
      [lateBusID]: sent(
        'Route 2 runs ten minutes late',
        'Roadworks at Chapel Lane. The driver has biscuits.',
        lateBusAt,
        {
          audience: {groups: {routeTwo: true}},
          numberUsersSentTo: 2,
          sentEmail: false,
        },
      ),
      [picturesID]: sent('Picture day on Wednesday', 'Class photos from nine. Combs at the front desk.', picturesAt, {
        audience: {accountTypes: {parent: true}},
        numberUsersSentTo: 4 + classmates.filter(({type}) => type === 'parent').length,
      }),
    },
  },
  chats: {
    [noraAndPriya]: {
      members: these('nora', 'priya'),
      userNotificationKey: inboxKey,
      thread: {
        ...chatMessage(
          minutesBefore(lastMessageAt, 31),
          uidOf('nora'),
          'Hi Priya! Jonah talks about nothing but robots. Is there still room in your club?',
        ),
        ...chatMessage(
          minutesBefore(lastMessageAt, 15),
          uidOf('priya'),
          'There is always room for one more robot person 🤖',
        ),
        ...chatMessage(
          minutesBefore(lastMessageAt, 13),
          uidOf('nora'),
          'He will be over the moon. May he come this week?',
        ),
        ...chatMessage(lastMessageAt, uidOf('priya'), lastMessage),
      },
    },
  },
  activityFeeds: {
    schoolBoard: {
      subscribers: these('marisol', 'theo', 'nora', 'priya', 'dan', 'lucia', 'ivy'),
      posts: {
        ...post(
          uidOf('marisol'),
          minutesBefore(chicksAt, 490),
          'Willow class hatched eleven chicks overnight. Visiting hours are any recess, whispers only.',
          {
            media: 'stored:apps/MapleHollowSchool/uploads/chicks.png',
            likes: these('nora', 'dan', 'lucia', 'ivy', 'priya'),
            comments: {
              [keyAt(minutesBefore(chicksAt, 25))]: {
                message: 'Ivy has named all eleven. We are told that we are taking one home.',
                userID: uidOf('nora'),
                timestamp: iso(minutesBefore(chicksAt, 25)),
                likes: these('marisol'),
              },
              [keyAt(chicksAt)]: {
                message: 'They stay with us until they have feathers. You have three weeks to build a coop!',
                userID: uidOf('marisol'),
                timestamp: iso(chicksAt),
              },
            },
          },
        ),
        ...post(
          uidOf('lucia'),
          onSchoolDay('17:30', 1),
          'Apple press test run in our garden on Wednesday at five. Bring apples, take juice home.',
          {
            allowRSVP: true,
            rsvps: these('nora', 'dan', 'theo'),
            likes: these('nora', 'marisol'),
          },
        ),
        ...post(
          uidOf('theo'),
          minutesBefore(badgerAt, 22),
          'Found by the fish tank: one red mitten, one recorder, one very good drawing of a badger.',
          {
            likes: these('priya', 'sam'),
            comments: {
              [keyAt(badgerAt)]: {
                message: 'The badger is Ada’s. So is the mitten. The recorder may stay with you.',
                userID: uidOf('dan'),
                timestamp: iso(badgerAt),
                likes: these('theo'),
              },
            },
          },
        ),
      },
    },
    parentsChat: {
      subscribers: these('nora', 'dan', 'lucia', 'sam'),
      posts: {
        ...post(uidOf('dan'), minutesBefore(bootsAt, 20), 'Does anybody have a spare pair of football boots, size 3?'),
        ...post(uidOf('sam'), bootsAt, 'We do! I’ll leave them at the office for you.'),
        ...post(uidOf('lucia'), onSchoolDay('07:10'), 'Route 2 is ten minutes late today, roadworks at Chapel Lane.'),
      },
    },
  },
  forms: {
    volunteer: {
      responses: {
        ...volunteerResponse(onSchoolDay('13:20', 2), 'Grace', 'Bake table', '1'),
        ...volunteerResponse(onSchoolDay('19:45', 2), 'Jack', 'Games', '4'),
        ...volunteerResponse(onSchoolDay('18:05', 1), 'Dan', 'Apple press', '2'),
      },
    },
  },
  textsAndCalls: {
    currentCredits: 240,
    savedPhoneNumbers: ['802-555-0171', '802-555-0183'],
    history: {
      [keyAt(dayAt('06:10', 20))]: {
        timestamp: iso(dayAt('06:10', 20)),
        message: 'Maple Hollow: snow day! School is closed today. Build something tall.',
        phoneNumbers: ['802-555-0171', '802-555-0183'],
      },
    },
  },
}

/** A notification that is scheduled for three days from now. */
export const schoolSchedule = {
  [keyAt(picturesAt)]: {
    type: 'notification',
    timestamp: iso(dayAt('08:00', -3)),
    schedulerUserID: uidOf('theo'),
    notification: {
      databaseAppID: schoolID,
      appIsWithinVantilo: true,
      title: 'Library books, please',
      body: 'Everything you have borrowed goes back today. Yes, also the one under the bed.',
      chatEnabled: false,
      audience: {accountTypes: ['parent', 'student'], groups: [], users: [], invitationStatus: 'all'},
      deliveryMethod: {pushNotification: true, email: false, textMessage: false, phoneCall: false},
    },
  },
}
