import {platform} from '../../builds/settings.ts'
import type {Json} from '../records.ts'
import {daysAgo, hoursAgo, iso} from './time.ts'

/** The password of all demo accounts. `npm start` prints it. */
export const password = 'maplehollow'

const [firstStaff = ''] = platform.superAdminUserIDs
const helpContact = platform.helpContactUserID.development
const uid = (name: string) => name.padEnd(28, '0')

export type Account = {uid: string; email: string; firstName: string; lastName: string}

/** The demo accounts, by their names in the seeds. */
export const accounts = {
  marisol: {uid: uid('marisolkeane'), email: 'creator@example.org', firstName: 'Marisol', lastName: 'Keane'},
  theo: {uid: uid('theolindqvist'), email: 'admin@example.org', firstName: 'Theo', lastName: 'Lindqvist'},
  nora: {uid: uid('norawhitfield'), email: 'member@example.org', firstName: 'Nora', lastName: 'Whitfield'},
  priya: {uid: uid('priyaraman'), email: 'priya@example.org', firstName: 'Priya', lastName: 'Raman'},
  dan: {uid: uid('danokafor'), email: 'dan@example.org', firstName: 'Dan', lastName: 'Okafor'},
  lucia: {uid: uid('luciaferrer'), email: 'lucia@example.org', firstName: 'Lucía', lastName: 'Ferrer'},
  sam: {uid: uid('samnovak'), email: 'sam@example.org', firstName: 'Sam', lastName: 'Novak'},
  ivy: {uid: uid('ivywhitfield'), email: 'ivy@example.org', firstName: 'Ivy', lastName: 'Whitfield'},
  robin: {uid: firstStaff, email: 'staff@example.org', firstName: 'Robin', lastName: 'Hale'},
  ellis: {uid: helpContact, email: 'help@example.org', firstName: 'Ellis', lastName: 'Marsh'},
  demo: {
    uid: platform.demoAccountUserID.development,
    email: platform.demoAccountEmail,
    firstName: 'Demo',
    lastName: 'Visitor',
  },
}

/** To join the private app Old Mill Players, and to join Maple Hollow School as a teacher. `npm start` prints them. */
export const passcodes = {players: 'CURTAIN', teachers: 'CHALK'}

/** Accounts to sign in with, one for each role. */
export const people: {role: string; email: string; password: string; about: string}[] = [
  {
    role: 'member',
    email: accounts.nora.email,
    password,
    about: 'Nora, a parent at Maple Hollow School and at Otter Creek Elementary, which bills her',
  },
  {
    role: 'admin',
    email: accounts.theo.email,
    password,
    about: 'Theo, who runs the school office and writes to the families',
  },
  {role: 'creator', email: accounts.marisol.email, password, about: 'Marisol, head of school, who made its app'},
  {
    role: 'owner',
    email: accounts.priya.email,
    password,
    about: 'Priya, who made the app of Otter Creek Elementary: with payments, and connected to Wrenfield',
  },
  {
    role: 'staff',
    email: accounts.robin.email,
    password,
    about: 'Robin, of the platform’s own staff, rows at Riverbend',
  },
]

export type Person = keyof typeof accounts

export const uidOf = (person: Person) => accounts[person].uid

/** Several people as the database stores them: {uid: true}. */
export const these = (...people: Person[]) => Object.fromEntries(people.map(person => [uidOf(person), true]))

const accountOf = (person: Person | Account): Account => (typeof person === 'string' ? accounts[person] : person)

/** A member record of an app, with these additional fields. */
export function member(person: Person | Account, joinedDaysAgo: number, fields: {[field: string]: Json}) {
  const {uid, email, firstName, lastName} = accountOf(person)
  return {
    [uid]: {
      email,
      firstName,
      lastName,
      createdAtTimestamp: iso(daysAgo(joinedDaysAgo)),
      lastViewedRootAtTimestamp: iso(hoursAgo(joinedDaysAgo / 3)),
      analytics: {sessionCount: joinedDaysAgo * 2 + 1},
      ...fields,
    },
  }
}

/** The platform's own record of a user, with the apps that this person has joined and created. */
export function globalUser(
  person: Person | Account,
  joined: string[],
  created: string[] = [],
  fields: {[field: string]: Json} = {},
) {
  const {uid, email, firstName, lastName} = accountOf(person)
  const idRecord = (apps: string[]) => Object.fromEntries(apps.map(app => [app, true]))
  return {
    [uid]: {
      email,
      firstName,
      lastName,
      createdAtTimestamp: iso(daysAgo(200)),
      mostRecentApp: joined[0] ?? null,
      mostRecentStandaloneAppSlug: platform.slug,
      appsJoined: idRecord(joined),
      appsCreated: idRecord(created),
      ...fields,
    },
  }
}

/** All admin privileges. */
export const everyPrivilege = {
  ManageUsers: true,
  EditAllPortals: true,
  PushNotifications: true,
  HomeScreenBanner: true,
  TextAndCall: true,
  Commerce: true,
  GlobalConfig: true,
  EditAccountTypes: true,
  EditUserGroups: true,
  EditDefaultPortals: true,
  Publish: true,
}

/** For the creator of a finished app: all steps of the tutorial are done. */
export const finishedTutorial = {
  done: {
    viewAdmin: true,
    viewAllMembers: true,
    createNewPortal: true,
    editPortal: true,
    createUserGroup: true,
    viewAccountTypes: true,
    editDefaultPortals: true,
    sendPushNotification: true,
    setBannerMessage: true,
    viewAppDesign: true,
    publishApp: true,
    viewShareApp: true,
  },
}
