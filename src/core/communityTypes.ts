import type {AccountTypeKey} from './accountTypes'
import {iconIDs} from './icons'

export type CommunityType = {
  key: string
  name: string
  /** Example of an app's name, shown until the new app has one. */
  example: string
  /** Initial account types of a new app. */
  userTypes: AccountTypeKey[]
  icon: string
}

const other: CommunityType = {
  key: 'other',
  name: 'Other',
  example: "Theodore's Theater",
  userTypes: ['member', 'visitor'],
  icon: iconIDs['shape-outline'],
}

const communityTypes: CommunityType[] = [
  {
    key: 'company',
    name: 'Business/company',
    example: 'Brevant Apps, Inc.',
    userTypes: ['customer', 'employee', 'visitor'],
    icon: iconIDs.shop,
  },
  {
    key: 'project',
    name: 'Personal project',
    example: 'My scarf knitting advice',
    userTypes: ['supporter'],
    icon: iconIDs['lightbulb-on-outline'],
  },
  {
    key: 'conference',
    name: 'Conference/event',
    example: 'Brevant Software Convention',
    userTypes: ['attendee', 'staff', 'other'],
    icon: iconIDs.presentation,
  },
  {
    key: 'school',
    name: 'School/college/university',
    example: 'Fallowmere College',
    userTypes: ['student', 'parent', 'alum', 'faculty', 'staff', 'visitor'],
    icon: iconIDs['school-outline'],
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
    icon: iconIDs['shopping-cart'],
  },
  {
    key: 'enterpriseTeam',
    name: 'Team within a company',
    example: 'Brevant Dev Team',
    userTypes: ['member', 'manager'],
    icon: iconIDs['account-group-outline'],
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
    icon: iconIDs['home-group'],
  },
  {
    key: 'town',
    name: 'Town/city',
    example: 'Marlow Falls, Vermont',
    userTypes: ['resident', 'business', 'visitor'],
    icon: iconIDs['city-variant-outline'],
  },
  {
    key: 'careerFair',
    name: 'Career fair',
    example: 'Fallowmere Engineers 2023',
    userTypes: ['attendee', 'student', 'alum', 'staff', 'employer'],
    icon: iconIDs['briefcase-outline'],
  },
  {
    key: 'wedding',
    name: 'Wedding',
    example: "Tovian & Merisel's Wedding",
    userTypes: ['attendee', 'member', 'staff'],
    icon: iconIDs.ring,
  },
  {
    key: 'campaignFundraiser',
    name: 'Campaign/fundraiser',
    example: 'Tovian for Mayor 2028',
    userTypes: ['staff', 'supporter', 'endorser', 'donor', 'volunteer'],
    icon: iconIDs['bullhorn-outline'],
  },
  {
    key: 'festivalParade',
    name: 'Festival/parade',
    example: 'The Brevant Festival',
    userTypes: ['member', 'staff', 'business', 'visitor'],
    icon: iconIDs['party-popper'],
  },
  {
    key: 'race',
    name: 'Race/marathon',
    example: 'Berlin Marathon',
    userTypes: ['member', 'staff', 'other'],
    icon: iconIDs['run-fast'],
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
    icon: iconIDs.tent,
  },
  {
    key: 'apartment',
    name: 'Apartment complex',
    example: 'Alderwick Green Apartments',
    userTypes: ['resident', 'staff', 'visitor'],
    icon: iconIDs['office-building-outline'],
  },
  {
    key: 'golfClub',
    name: 'Golf club',
    example: 'Alderwick Country Club',
    userTypes: ['member', 'staff', 'visitor', 'investor'],
    icon: iconIDs.golf,
  },
  {
    key: 'library',
    name: 'Library',
    example: 'Marlow Falls Public Library',
    userTypes: ['member', 'staff', 'visitor'],
    icon: iconIDs.library,
  },
  {
    key: 'montessoriSchool',
    name: 'Montessori school',
    example: 'Alderwick Montessori',
    userTypes: ['parent', 'staff', 'visitor'],
    icon: iconIDs['school-outline'],
  },
  other,
]

const byKey = new Map(communityTypes.map(type => [type.key, type]))

export const getAllCommunityTypes = () => communityTypes

export const getCommunityType = (key?: string | null) => byKey.get(key ?? '') ?? other
