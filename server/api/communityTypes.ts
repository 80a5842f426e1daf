export type NewAccountType = {key: string; title: string; icon: string}

const member = {key: 'member', title: 'Member', icon: 'person'}
const visitor = {key: 'visitor', title: 'Visitor', icon: 'person'}
const parent = {key: 'parent', title: 'Parent', icon: 'people'}
const student = {key: 'student', title: 'Student', icon: 'person'}
const staff = {key: 'staff', title: 'Staff', icon: 'professional'}
const customer = {key: 'customer', title: 'Customer', icon: 'person'}
const resident = {key: 'resident', title: 'Resident', icon: 'home'}

/** Types of communities, and words on their websites by which they are recognised. */
const communities: {pattern: RegExp; communityType: string; accountTypes: NewAccountType[]}[] = [
  {
    pattern: /\b(school|academy|college|university|montessori|kindergarten)\b/i,
    communityType: 'school',
    accountTypes: [parent, student, staff],
  },
  {
    pattern: /\b(church|parish|mosque|synagogue|temple|ministry)\b/i,
    communityType: 'faithGroup',
    accountTypes: [member, staff, visitor],
  },
  {
    // Not `\b` at the end: it doesn't match between "é" and a blank.
    pattern: /\b(restaurant|caf[eé]|bistro|bakery|pizzeria)s?(?!\w)/i,
    communityType: 'restaurant',
    accountTypes: [customer, staff],
  },
  {pattern: /\b(library)\b/i, communityType: 'library', accountTypes: [member, staff, visitor]},
  {pattern: /\b(club|team|league|society)\b/i, communityType: 'clubTeam', accountTypes: [member, visitor]},
  {pattern: /\b(town|city|village|municipality)\b/i, communityType: 'town', accountTypes: [resident, visitor]},
  {
    pattern: /\b(shop|store|company|inc|llc|ltd|gmbh|services)\b/i,
    communityType: 'company',
    accountTypes: [customer, staff],
  },
]
export const defaultCommunity = {communityType: 'other', accountTypes: [member, visitor]}

/** The type that fits an organisation's name, or else its description. */
export const communityOf = ({name, description}: {name: string; description: string}) =>
  communities.find(({pattern}) => pattern.test(name)) ??
  communities.find(({pattern}) => pattern.test(description)) ??
  defaultCommunity
