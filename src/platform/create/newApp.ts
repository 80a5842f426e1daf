import {type AccountTypeKey, getAccountType, getAllAccountTypes} from '#/core/accountTypes'
import type {CommunityType} from '#/core/communityTypes'
import {build} from '#build/build'

/** What its maker says about a new app. */
export type NewApp = {
  name: string
  description: string
  color: string
  /** In the order of choosing. */
  accountTypes: string[]
  website: string
  source: string
  /** Whether it needs a listing of its own in the stores. */
  branding: 'yes' | 'no' | typeof didNotAsk | null
}

export const didNotAsk = '[did not ask]'
export const mostAccountTypes = 8
const fewestWords = 10
/** Typed as the description, it skips the check of its length: for trying things out. */
const anyDescription = 'Zorbo'

/** Only the platform's own build asks about website, source and branding; it knows where members come from. */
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

/** The kind of community as a word within a sentence. */
export const wordFor = ({key, name}: Pick<CommunityType, 'key' | 'name'>) =>
  key === 'other' ? 'community' : name.toLowerCase()

/** All account types, those that suit the community first. */
export function offeredAccountTypes({userTypes}: CommunityType) {
  const suits = (key: string) => userTypes.includes(key as AccountTypeKey)
  return getAllAccountTypes()
    .filter(({hideOption}) => !hideOption)
    .sort((a, b) => Number(suits(b.key)) - Number(suits(a.key)) || (a.buttonText < b.buttonText ? -1 : 1))
}

export const countWords = (description: string) => (description ? description.trim().split(' ').length : 0)

export const isTooShort = (description: string) =>
  countWords(description) < fewestWords && description !== anyDescription

export const isComplete = ({name, description, accountTypes, source, branding}: NewApp) =>
  accountTypes.length > 0 &&
  accountTypes.length <= mostAccountTypes &&
  Boolean(name && source && branding) &&
  !isTooShort(description)

export const sampleDomain = (name: string, type: CommunityType) =>
  `${name || `my${wordFor(type)}`}.com`.replace(/[ ,/]/g, '').toLowerCase()

export function sampleDescription(name: string, type: CommunityType) {
  const app = name || type.example
  return `${app} is a wonderful ${wordFor(type)} based in ${build.sampleCity}. This app for ${app} will include screens for About Us, Contact Us, and Community Directory. Our contact email is info@${sampleDomain(name, type)}.`
}

/** What the server is asked to build. */
export const requestFor = (app: NewApp, {key}: CommunityType, primaryColor: string) => ({
  name: app.name.trim(),
  description: app.description.trim(),
  communityType: key,
  color: app.color || primaryColor,
  portals: null,
  source: app.source,
  userAccountTypes: app.accountTypes.map(type => {
    const {buttonText, iconName} = getAccountType(type)
    return {key: type, title: buttonText, icon: iconName}
  }),
  extraMetadata: {
    ...(app.website && app.website !== didNotAsk && {website: app.website}),
    ...((app.branding === 'yes' || app.branding === 'no') && {wantStandaloneApp: app.branding === 'yes'}),
  },
})
