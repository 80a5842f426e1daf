import type {AccountTypeKey} from './accountTypes'

export type CommunityType = {
  key: string
  name: string
  /** Shown while the new app has no name yet. */
  example: string
  /** The account types a new app of this kind begins with. */
  userTypes: AccountTypeKey[]
  icon: string
}

const other: CommunityType = {
  key: 'other',
  name: 'Other',
  example: "Theodore's Theater",
  userTypes: ['member', 'visitor'],
  icon: '82a0c53a-9445-4f7f-8e20-2addb0bf6f76',
}

const communityTypes: CommunityType[] = [
  {
    key: 'company',
    name: 'Business/company',
    example: 'Brevant Apps, Inc.',
    userTypes: ['customer', 'employee', 'visitor'],
    icon: '985b7625-e324-40cc-8a5a-b74a7ccb16d7',
  },
  {
    key: 'project',
    name: 'Personal project',
    example: 'My scarf knitting advice',
    userTypes: ['supporter'],
    icon: '3adfa90f-a816-49d7-928a-64e6a1eed78a',
  },
  {
    key: 'conference',
    name: 'Conference/event',
    example: 'Brevant Software Convention',
    userTypes: ['attendee', 'staff', 'other'],
    icon: 'de0a5e91-d8a4-4458-9152-6c6e4a7a47f8',
  },
  {
    key: 'school',
    name: 'School/college/university',
    example: 'Fallowmere College',
    userTypes: ['student', 'parent', 'alum', 'faculty', 'staff', 'visitor'],
    icon: 'ee624859-0a99-4531-b9cc-55758ec8855b',
  },
  {
    key: 'faithGroup',
    name: 'Faith-based organization',
    example: "St. Mary's Church",
    userTypes: ['member', 'staff', 'visitor'],
    icon: 'church',
  },
  {
    key: 'restaurant',
    name: 'Restaurant/cafe',
    example: 'Brevant Apps, Inc.',
    userTypes: ['customer', 'staff', 'visitor'],
    icon: 'dining',
  },
  {
    key: 'ecommerce',
    name: 'Ecommerce',
    example: 'Brevant Apps, Inc.',
    userTypes: ['customer', 'employee', 'visitor'],
    icon: 'e50dae4d-f0eb-41a0-ba7c-bf41ec58ef75',
  },
  {
    key: 'enterpriseTeam',
    name: 'Team within a company',
    example: 'Brevant Dev Team',
    userTypes: ['member', 'manager'],
    icon: '180dbe07-6c70-4284-a3d0-a5137d1c2a68',
  },
  {
    key: 'agent',
    name: 'Real estate agent',
    example: 'Ilvea Corrowby',
    userTypes: ['customer', 'employee', 'visitor'],
    icon: 'person',
  },
  {
    key: 'neighborhood',
    name: 'Neighborhood',
    example: 'Alderwick Green',
    userTypes: ['resident', 'business', 'visitor'],
    icon: 'b142565d-8d6f-4572-9e7f-8d993d4eee4f',
  },
  {
    key: 'town',
    name: 'Town/city',
    example: 'Marlow Falls, Vermont',
    userTypes: ['resident', 'business', 'visitor'],
    icon: 'db11dcd7-3cd0-40af-acd4-41d9612cf739',
  },
  {
    key: 'careerFair',
    name: 'Career fair',
    example: 'Fallowmere Engineers 2023',
    userTypes: ['attendee', 'student', 'alum', 'staff', 'employer'],
    icon: 'a2a327c5-cfa0-4e66-bc78-0546e7a1a0ea',
  },
  {
    key: 'wedding',
    name: 'Wedding',
    example: "Tovian & Merisel's Wedding",
    userTypes: ['attendee', 'member', 'staff'],
    icon: 'be1c5e61-0b7f-4ba8-94b2-4e7acf27d5cd',
  },
  {
    key: 'campaignFundraiser',
    name: 'Campaign/fundraiser',
    example: 'Tovian for Mayor 2028',
    userTypes: ['staff', 'supporter', 'endorser', 'donor', 'volunteer'],
    icon: 'e1190796-2f72-4b68-89e5-58e338095e43',
  },
  {
    key: 'festivalParade',
    name: 'Festival/parade',
    example: 'The Brevant Festival',
    userTypes: ['member', 'staff', 'business', 'visitor'],
    icon: '9a527dd6-88b0-41ed-a03e-6fa44025fa38',
  },
  {
    key: 'race',
    name: 'Race/marathon',
    example: 'Berlin Marathon',
    userTypes: ['member', 'staff', 'other'],
    icon: 'a507409a-d706-444e-8bdd-406924040951',
  },
  {
    key: 'clubTeam',
    name: 'Club/team',
    example: "Jorek's Book Club",
    userTypes: ['member', 'visitor', 'manager'],
    icon: 'people',
  },
  {
    key: 'camp',
    name: 'Camp/summer camp',
    example: 'Brevant Outdoor Summer Camp',
    userTypes: ['member', 'staff', 'parent', 'alum', 'visitor'],
    icon: '4c5c4cd2-9b99-4ff8-af85-88c627a7e8cf',
  },
  {
    key: 'apartment',
    name: 'Apartment complex',
    example: 'Alderwick Green Apartments',
    userTypes: ['resident', 'staff', 'visitor'],
    icon: 'b6a52ee0-2fb0-4239-8230-cdab9a385681',
  },
  {
    key: 'golfClub',
    name: 'Golf club',
    example: 'Alderwick Country Club',
    userTypes: ['member', 'staff', 'visitor', 'investor'],
    icon: '86ed6c89-bb39-42c8-86f9-bb423b369da9',
  },
  {
    key: 'library',
    name: 'Library',
    example: 'Marlow Falls Public Library',
    userTypes: ['member', 'staff', 'visitor'],
    icon: '4c43b630-1804-4343-bb71-608226f51ea1',
  },
  {
    key: 'montessoriSchool',
    name: 'Montessori school',
    example: 'Alderwick Montessori',
    userTypes: ['parent', 'staff', 'visitor'],
    icon: 'ee624859-0a99-4531-b9cc-55758ec8855b',
  },
  other,
]

const byKey = new Map(communityTypes.map(type => [type.key, type]))

export const getAllCommunityTypes = () => communityTypes

export const getCommunityType = (key?: string | null) => byKey.get(key ?? '') ?? other
