import type {Seed} from '../api/contract.ts'
import {nursery, rowingClub, rowingCodes, theatre, village} from './neighbours.ts'
import {accounts, globalUser, password, uidOf} from './people.ts'
import {school, schoolID, schoolSchedule} from './school.ts'

/** Whom to sign in as, to see the program from each side. */
export const people: {role: string; email: string; password: string; about: string}[] = [
  {role: 'member', email: accounts.nora.email, password, about: 'Nora, a parent at Maple Hollow School'},
  {
    role: 'admin',
    email: accounts.theo.email,
    password,
    about: 'Theo, who runs the school office and writes to the families',
  },
  {role: 'creator', email: accounts.marisol.email, password, about: 'Marisol, head of school, who made its app'},
  {role: 'staff', email: accounts.robin.email, password, about: 'Robin, of the platform’s own staff'},
]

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
}

export default demo
