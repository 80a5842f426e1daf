import {readFileSync} from 'node:fs'
import {fileURLToPath} from 'node:url'
import type {Seed} from '../api/contract.ts'
import type {Json} from '../records.ts'
import {classmates} from './classmates.ts'
import {atHome, college, skiPass} from './editions.ts'
import {nursery, rowingClub, rowingCodes, theatre, village} from './neighbours.ts'
import {elementaryConnectedAccounts, elementaryWithPayments, paymentDataOf} from './payments/story.ts'
import {accounts, globalUser, passcodes, password, people, uidOf} from './people.ts'
import {school, schoolID, schoolSchedule} from './school.ts'
import {connectedAccounts} from './shop.ts'
import {families} from './wrenfield/families.ts'
import {schoolConnections, schoolLinks, schoolSignIns, wrenfield} from './wrenfield/schools.ts'

export {passcodes, people}

const picture = (name: string) => fileURLToPath(new URL(`pictures/${name}`, import.meta.url))

/** Images of an app's products. */
const goods = (appID: string, names: string[]) =>
  Object.fromEntries(names.map(name => [`apps/${appID}/uploads/${name}.png`, picture(`goods/${name}.png`)]))

/** All apps with their entries in the public directory. */
const apps: Record<string, {entry: {[field: string]: Json}; app: Json}> = {
  [schoolID]: {entry: {name: 'Maple Hollow School', communityType: 'school', creator: uidOf('marisol')}, app: school},
  RiverbendRowing: {
    entry: {name: 'Riverbend Rowing Club', communityType: 'clubTeam', creator: uidOf('dan')},
    app: rowingClub,
  },
  OldMillPlayers: {
    entry: {name: 'Old Mill Players', communityType: 'clubTeam', creator: uidOf('lucia'), locked: true},
    app: theatre,
  },
  LarkspurMontessori: {entry: {name: 'Larkspur Montessori', communityType: 'school'}, app: nursery},
  FernwoodVillage: {
    entry: {name: 'Fernwood Village', communityType: 'neighborhood', creator: uidOf('sam')},
    app: village,
  },
  OtterCreekElementary: {
    entry: {name: 'Otter Creek Elementary', communityType: 'school', creator: uidOf('priya')},
    app: elementaryWithPayments,
  },
  FallowmereCollege: {
    entry: {name: 'Fallowmere College', communityType: 'school', creator: uidOf('lucia')},
    app: college,
  },
  MontessoriAtHome: {entry: {name: 'Montessori at Home', hideInVantilo: true}, app: atHome},
  ridgecombe: {
    entry: {name: 'Ridgecombe', communityType: 'company', creator: uidOf('dan'), hideInVantilo: true},
    app: skiPass,
  },
}

const demo: Seed = {
  // `families` are paying parents of Otter Creek, `classmates` are parents, teachers and students of Maple Hollow.
  accounts: [...Object.values(accounts), ...Object.values(families), ...classmates].map(({uid, email}) => ({
    uid,
    email,
    password,
    // Marks the address as confirmed.
    owner: email,
  })),
  records: {
    appsMetadata: Object.fromEntries(
      Object.entries(apps).map(([appID, {entry}]) => [appID, {public: true, locked: false, ...entry}]),
    ),
    apps: Object.fromEntries(Object.entries(apps).map(([appID, {app}]) => [appID, app])),
    metaApps: {
      lindenleaf: {
        apps: {LarkspurMontessori: true, MontessoriAtHome: true},
        title: 'Lindenleaf',
        name: 'Lindenleaf',
        logo: `data:image/png;base64,${readFileSync(picture('lindenleaf.png'), 'base64')}`,
        shortDescription: 'Montessori schools, closer to home',
        selectionSubtitle: 'Find your school below.',
        appCreation: {enabled: true},
      },
      rirurivi12: {
        apps: {OtterCreekElementary: true},
        title: 'Vantilo K12',
        name: 'Vantilo K12',
        selectionSubtitle: 'Find your school below.',
      },
      fallowmere: {apps: {FallowmereCollege: true}, title: 'Fallowmere', name: 'Fallowmere'},
    },
    // The first list contains the apps that the user has joined, the second one those that the user has created.
    users: {
      ...globalUser('marisol', [schoolID], [schoolID]),
      ...globalUser('theo', [schoolID]),
      ...globalUser(
        'nora',
        [schoolID, 'OtterCreekElementary', 'RiverbendRowing', 'FernwoodVillage'],
        [],
        paymentDataOf(uidOf('nora')),
      ),
      ...globalUser('priya', ['OtterCreekElementary', schoolID], ['OtterCreekElementary']),
      ...globalUser('dan', [schoolID, 'RiverbendRowing'], ['RiverbendRowing']),
      ...globalUser('lucia', [schoolID, 'OldMillPlayers', 'OtterCreekElementary'], ['OldMillPlayers']),
      ...globalUser('sam', [schoolID, 'OtterCreekElementary', 'FernwoodVillage'], ['FernwoodVillage']),
      ...globalUser('ivy', [schoolID]),
      ...globalUser('demo', [schoolID]),
      ...globalUser('robin', ['RiverbendRowing']),
      ...globalUser('ellis', []),
      ...Object.assign({}, ...classmates.map(who => globalUser(who, [schoolID]))),
      ...Object.assign(
        {},
        ...Object.values(families).map(family =>
          globalUser(family, ['OtterCreekElementary'], [], paymentDataOf(family.uid)),
        ),
      ),
    },
    scheduledEvents: {[schoolID]: schoolSchedule},
    invitationCodes: {RiverbendRowing: rowingCodes},
    connectedAccounts: {...connectedAccounts, ...elementaryConnectedAccounts},
    // The data of the school service. The three records after it say which apps and accounts are connected to it.
    wrenfield,
    schoolConnections,
    schoolLinks,
    schoolSignIns,
  },
  files: {
    [`apps/${schoolID}/logo.png`]: picture('logo.png'),
    [`apps/${schoolID}/background.png`]: picture('background.png'),
    'apps/OtterCreekElementary/logo.png': picture('otterLogo.png'),
    'apps/OtterCreekElementary/background.png': picture('otterCreek.png'),
    'apps/OtterCreekElementary/uploads/creek.png': picture('../../wrenfield/pictures/lesson_pictures/creek.png'),
    ...goods('OtterCreekElementary', ['hoodie', 'tickets', 'snack', 'soup', 'violin']),
    ...goods('RiverbendRowing', ['jersey', 'boathouse', 'boat']),
    'apps/RiverbendRowing/background.png': picture('riverbend.png'),
    'apps/FernwoodVillage/background.png': picture('fernwood.png'),
    'apps/OldMillPlayers/background.png': picture('oldMill.png'),
    'apps/FallowmereCollege/background.png': picture('fallowmere.png'),
    'apps/LarkspurMontessori/background.png': picture('larkspur.png'),
    'apps/ridgecombe/background.png': picture('ridgecombe.png'),
    [`apps/${schoolID}/uploads/chicks.png`]: picture('chicks.png'),
    [`apps/${schoolID}/uploads/fair.jpg`]: picture('fair.jpg'),
    [`apps/${schoolID}/uploads/fair.mp4`]: picture('fair.mp4'),
    [`apps/${schoolID}/uploads/guide.pdf`]: picture('guide.pdf'),
  },
}

export default demo
