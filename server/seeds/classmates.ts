import type {Json} from '../records.ts'
import {type Account, member} from './people.ts'
import {daysAgo, hoursAgo, iso} from './time.ts'

/**
 * Members of Maple Hollow besides the main accounts in `people.ts`, by account type. They fill its member list, as in a
 * real school. "Tobi (Birch)" is the child Tobi in the class Birch.
 */
const names: Record<string, [name: string, children?: string][]> = {
  faculty: [['Hugo Marsh'], ['Bea Sorensen'], ['Marcus Bell']],
  parent: [
    ['Amara Bello', 'Tobi (Birch)'],
    ['Beatriz Moreno', 'Lucas (Acorn)'],
    ['Callum Reid', 'Isla (Willow)'],
    ['Chidi Umeh', 'Zora (Oak)'],
    ['Daphne Kostas', 'Nikos (Birch)'],
    ['Elena Petrova', 'Misha (Acorn)'],
    ['Farid Haddad', 'Leila (Oak)'],
    ['Grace Kim', 'Jin (Willow)'],
    ['Henrik Dahl', 'Signe (Acorn)'],
    ['Imani Ward', 'Ezra (Birch)'],
    ['Jack Tanner', 'Poppy and Gus (Oak)'],
    ['Keiko Mori', 'Ren (Willow)'],
    ['Liam Byrne', 'Orla (Birch)'],
    ['Maya Cohen', 'Eli (Acorn)'],
    ['Noah Fischer', 'Greta (Oak)'],
    ['Olivia Grant', 'Max (Willow)'],
    ['Pedro Almeida', 'Rita (Birch)'],
    ['Quinn Harper', 'Sky (Acorn)'],
    ['Rosa Jimenez', 'Diego (Oak)'],
    ['Sunil Patel', 'Asha (Willow)'],
    ['Tamsin Frost', 'Wilf (Birch)'],
    ['Yusuf Demir', 'Aylin (Oak)'],
  ],
  student: [['Zora Umeh'], ['Gus Tanner'], ['Leila Haddad']],
}

type Classmate = Account & {type: string; children: string | undefined}

export const classmates: Classmate[] = Object.entries(names).flatMap(([type, people]) =>
  people.map(([name, children]) => {
    const [firstName = '', lastName = ''] = name.split(' ')
    const userName = `${firstName}.${lastName}`.toLowerCase()
    return {
      uid: `maple${userName.replace('.', '')}`.padEnd(28, '0'),
      email: `${userName}@example.org`,
      firstName,
      lastName,
      type,
      children,
    }
  }),
)

/** The member records of the classmates, with their inboxes. Every fifth of them hasn't opened the app for a while. */
export const classmatesWith = (notificationsOf: (type: string) => {[key: string]: Json}) =>
  Object.assign(
    {},
    ...classmates.map(({type, children, ...account}, n) =>
      member(account, 30 + ((n * 53) % 240), {
        type,
        ...(children && {children}),
        lastViewedRootAtTimestamp: iso(n % 5 === 4 ? daysAgo(8 + n) : hoursAgo((n * 7) % 66)),
        notifications: {all: notificationsOf(type)},
      }),
    ),
  )
