export type AccountType = {key: string; title: string; icon: string}

const member = {key: 'member', title: 'Member', icon: 'person'}
const visitor = {key: 'visitor', title: 'Visitor', icon: 'person'}
const parent = {key: 'parent', title: 'Parent', icon: 'people'}
const student = {key: 'student', title: 'Student', icon: 'person'}
const staff = {key: 'staff', title: 'Staff', icon: 'professional'}
const customer = {key: 'customer', title: 'Customer', icon: 'person'}
const resident = {key: 'resident', title: 'Resident', icon: 'home'}

/** Recognises the type of a community by the words on its website. */
const kinds: {words: RegExp; communityType: string; accountTypes: AccountType[]}[] = [
  {
    words: /\b(school|academy|college|university|montessori|kindergarten)\b/i,
    communityType: 'school',
    accountTypes: [parent, student, staff],
  },
  {
    words: /\b(church|parish|mosque|synagogue|temple|ministry)\b/i,
    communityType: 'faithGroup',
    accountTypes: [member, staff, visitor],
  },
  {
    words: /\b(restaurant|caf[eé]|bistro|bakery|pizzeria)\b/i,
    communityType: 'restaurant',
    accountTypes: [customer, staff],
  },
  {words: /\b(library)\b/i, communityType: 'library', accountTypes: [member, staff, visitor]},
  {words: /\b(club|team|league|society)\b/i, communityType: 'clubTeam', accountTypes: [member, visitor]},
  {words: /\b(town|city|village|municipality)\b/i, communityType: 'town', accountTypes: [resident, visitor]},
  {
    words: /\b(shop|store|company|inc|llc|ltd|gmbh|services)\b/i,
    communityType: 'company',
    accountTypes: [customer, staff],
  },
]
export const otherKind = {communityType: 'other', accountTypes: [member, visitor]}

export const kindOf = ({name, description}: {name: string; description: string}) =>
  kinds.find(({words}) => words.test(name)) ?? kinds.find(({words}) => words.test(description)) ?? otherKind
