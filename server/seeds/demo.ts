import {fileURLToPath} from 'node:url'
import type {Seed} from '../api/contract.ts'
import {nursery, rowingClub, rowingCodes, theatre, village} from './neighbours.ts'
import {accounts, globalUser, password, people, uidOf} from './people.ts'
import {school, schoolID, schoolSchedule} from './school.ts'

export {people}

const picture = (name: string) => fileURLToPath(new URL(`pictures/${name}`, import.meta.url))

const demo: Seed = {
  accounts: Object.values(accounts).map(({uid, email}) => ({uid, email, password})),
  records: {
    appsMetadata: {
      [schoolID]: {
        name: 'Maple Hollow School',
        communityType: 'school',
        creator: uidOf('marisol'),
        public: true,
        locked: false,
      },
      RiverbendRowing: {
        name: 'Riverbend Rowing Club',
        communityType: 'clubTeam',
        creator: uidOf('dan'),
        public: true,
        locked: false,
      },
      OldMillPlayers: {
        name: 'Old Mill Players',
        communityType: 'clubTeam',
        creator: uidOf('lucia'),
        public: true,
        locked: true,
      },
      LarkspurMontessori: {name: 'Larkspur Montessori', communityType: 'school', public: true, locked: false},
      FernwoodVillage: {
        name: 'Fernwood Village',
        communityType: 'neighborhood',
        creator: uidOf('sam'),
        public: true,
        locked: false,
      },
    },
    apps: {
      [schoolID]: school,
      RiverbendRowing: rowingClub,
      OldMillPlayers: theatre,
      LarkspurMontessori: nursery,
      FernwoodVillage: village,
    },
    metaApps: {
      lindenleaf: {
        apps: {LarkspurMontessori: true},
        title: 'Lindenleaf',
        name: 'Lindenleaf',
        shortDescription: 'Montessori schools, closer to home',
        selectionSubtitle: 'Find your school below.',
        appCreation: {enabled: true},
      },
    },
    users: {
      ...globalUser('marisol', [schoolID], [schoolID]),
      ...globalUser('theo', [schoolID]),
      ...globalUser('nora', [schoolID, 'RiverbendRowing', 'FernwoodVillage']),
      ...globalUser('priya', [schoolID]),
      ...globalUser('dan', [schoolID, 'RiverbendRowing'], ['RiverbendRowing']),
      ...globalUser('lucia', [schoolID, 'OldMillPlayers'], ['OldMillPlayers']),
      ...globalUser('sam', [schoolID, 'FernwoodVillage'], ['FernwoodVillage']),
      ...globalUser('ivy', [schoolID]),
      ...globalUser('demo', [schoolID]),
      ...globalUser('robin', []),
      ...globalUser('ellis', []),
    },
    scheduledEvents: {[schoolID]: schoolSchedule},
    invitationCodes: {RiverbendRowing: rowingCodes},
  },
  files: {
    [`apps/${schoolID}/logo.png`]: picture('logo.png'),
    [`apps/${schoolID}/background.png`]: picture('background.png'),
  },
}

export default demo
