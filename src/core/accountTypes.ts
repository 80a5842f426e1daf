type AccountTypeTemplate = {
  key: string
  buttonText: string
  typeText: string
  iconName: string
  /** No longer offered, but members may still have it. */
  hideOption?: true
}

const other = {key: 'other', buttonText: 'Other', typeText: 'just a visitor', iconName: 'person'} as const

const templates = [
  {key: 'member', buttonText: 'Member', typeText: 'a member', iconName: 'person'},
  {key: 'visitor', buttonText: 'Visitor', typeText: 'a visitor', iconName: 'person'},
  {key: 'staff', buttonText: 'Staff', typeText: 'a staff member', iconName: 'professional'},
  other,
  {key: 'student', buttonText: 'Student', typeText: 'a student', iconName: 'person'},
  {key: 'alum', buttonText: 'Alum', typeText: 'an alum', iconName: 'alum'},
  {key: 'parent', buttonText: 'Parent', typeText: 'a parental figure', iconName: 'people'},
  {key: 'faculty', buttonText: 'Faculty', typeText: 'a faculty member', iconName: 'teacher'},
  {key: 'customer', buttonText: 'Customer', typeText: 'a customer', iconName: 'person'},
  {key: 'employee', buttonText: 'Employee', typeText: 'an employee', iconName: 'professional'},
  {key: 'employer', buttonText: 'Employer', typeText: 'an employer', iconName: 'person'},
  {key: 'manager', buttonText: 'Manager', typeText: 'an manager', iconName: 'professional'},
  {key: 'resident', buttonText: 'Resident', typeText: 'a resident', iconName: 'home'},
  {key: 'business', buttonText: 'Business', typeText: 'a local business owner', iconName: 'professional'},
  {key: 'novice', buttonText: 'Novice', typeText: 'a newbie', iconName: 'person'},
  {key: 'connoisseur', buttonText: 'Connoisseur', typeText: 'an expert', iconName: 'professional'},
  {key: 'founder', buttonText: 'Founder', typeText: 'a founder', iconName: 'stats'},
  {key: 'investor', buttonText: 'Investor', typeText: 'an investor', iconName: 'money'},
  {key: 'attendee', buttonText: 'Attendee', typeText: 'an attendee', iconName: 'person'},
  {key: 'coach', buttonText: 'Coach', typeText: 'a coach', iconName: 'sports'},
  {key: 'supporter', buttonText: 'Supporter', typeText: 'a supporter', iconName: 'person'},
  {key: 'endorser', buttonText: 'Endorser', typeText: 'an endorser', iconName: 'professional'},
  {key: 'donor', buttonText: 'Donor', typeText: 'a donor', iconName: 'money'},
  {key: 'volunteer', buttonText: 'Volunteer', typeText: 'a volunteer', iconName: 'person'},
  {key: 'aCaddie', buttonText: 'A Caddie', typeText: 'an A caddie', iconName: 'person', hideOption: true},
  {key: 'bCaddie', buttonText: 'B Caddie', typeText: 'a B caddie', iconName: 'person', hideOption: true},
  {key: 'cCaddie', buttonText: 'C Caddie', typeText: 'a C caddie', iconName: 'person', hideOption: true},
  {key: 'aRefugee', buttonText: 'A Refugee', typeText: 'a refugee', iconName: 'person', hideOption: true},
  {key: 'honorsCaddie', buttonText: 'Honors', typeText: 'an honors caddie', iconName: 'person', hideOption: true},
  {key: 'captain', buttonText: 'Captain', typeText: 'a captain', iconName: 'person', hideOption: true},
  {key: 'aSwing', buttonText: 'A-Swing', typeText: 'an A-swing caddie', iconName: 'person', hideOption: true},
  {key: 'apprentice', buttonText: 'Apprentice', typeText: 'an apprentice', iconName: 'person', hideOption: true},
] as const satisfies AccountTypeTemplate[]

export type AccountTypeKey = (typeof templates)[number]['key']

const accountTypes: AccountTypeTemplate[] = templates
const byKey = new Map(accountTypes.map(type => [type.key, type]))

/** Includes types that are no longer offered. */
export const getBuiltInAccountTypes = () => accountTypes

/** Falls back to "Other", since apps also have custom types, whose keys are not in this list. */
export const getBuiltInAccountType = (key?: string | null): AccountTypeTemplate => byKey.get(key ?? '') ?? other
