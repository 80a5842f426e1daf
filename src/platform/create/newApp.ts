import {type AccountTypeKey, getBuiltInAccountType, getBuiltInAccountTypes} from '#/core/accountTypes'
import type {CommunityType} from '#/core/communityTypes'
import {build} from '#build/build'

/** What the creator enters about a new app. */
export type NewApp = {
  name: string
  description: string
  color: string
  /** In the order in which they were selected. */
  accountTypes: string[]
  website: string
  /** How the creator discovered the platform. */
  source: string
  /** Whether the app needs its own listing in the app stores. */
  branding: 'yes' | 'no' | typeof didNotAsk | null
}

export const didNotAsk = '[did not ask]'
export const maxAccountTypes = 8
const minWords = 10
/** This description is accepted although it is too short. Testers use it. */
const testDescription = 'Zorbo'

/**
 * The initial answers. Only the platform's own build asks for website, source and branding, and it doesn't ask
 * signed-in users for the source.
 */
export const emptyApp = (
  {userTypes}: CommunityType,
  color: string,
  isPlatform: boolean,
  isSignedIn: boolean,
): NewApp => ({
  name: '',
  description: '',
  color,
  accountTypes: userTypes,
  website: isPlatform ? '' : didNotAsk,
  source: isPlatform && !isSignedIn ? '' : didNotAsk,
  branding: isPlatform ? null : didNotAsk,
})

/** The type of community as a word within a sentence. */
export const communityWord = ({key, name}: Pick<CommunityType, 'key' | 'name'>) =>
  key === 'other' ? 'community' : name.toLowerCase()

/** All account types that can be selected, starting with those that suit the community. */
export function offeredAccountTypes({userTypes}: CommunityType) {
  const suits = (key: string) => userTypes.includes(key as AccountTypeKey)
  return getBuiltInAccountTypes()
    .filter(({hideOption}) => !hideOption)
    .sort((a, b) => Number(suits(b.key)) - Number(suits(a.key)) || (a.buttonText < b.buttonText ? -1 : 1))
}

/** Counts the parts between spaces. So a double space adds a word, and a line break doesn't separate words. */
export const countWords = (description: string) => (description ? description.trim().split(' ').length : 0)

export const isTooShort = (description: string) => countWords(description) < minWords && description !== testDescription

export const isComplete = ({name, description, accountTypes, source, branding}: NewApp) =>
  accountTypes.length > 0 &&
  accountTypes.length <= maxAccountTypes &&
  Boolean(name && source && branding) &&
  !isTooShort(description)

export const sampleDomain = (name: string, type: CommunityType) =>
  `${name || `my${communityWord(type)}`}.com`.replace(/[ ,/]/g, '').toLowerCase()

export function sampleDescription(name: string, type: CommunityType) {
  const app = name || type.example
  return `${app} is a wonderful ${communityWord(type)} based in ${build.sampleCity}. This app for ${app} will include screens for About Us, Contact Us, and Community Directory. Our contact email is info@${sampleDomain(name, type)}.`
}

/** The request to build the app. */
export const requestFor = (app: NewApp, {key}: CommunityType, primaryColor: string) => ({
  name: app.name.trim(),
  description: app.description.trim(),
  communityType: key,
  color: app.color || primaryColor,
  portals: null,
  source: app.source,
  userAccountTypes: app.accountTypes.map(type => {
    const {buttonText, iconName} = getBuiltInAccountType(type)
    return {key: type, title: buttonText, icon: iconName}
  }),
  extraMetadata: {
    ...(app.website && app.website !== didNotAsk && {website: app.website}),
    ...((app.branding === 'yes' || app.branding === 'no') && {wantStandaloneApp: app.branding === 'yes'}),
  },
})
