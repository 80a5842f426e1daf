import type {Json} from '../records.ts'
import type {NewAccountType} from './communityTypes.ts'
import {type Screen, screenRecords} from './screens.ts'

type AppDescription = {
  name: string
  nickname?: string
  description: string
  color: string
  accountTypes: (NewAccountType & {[field: string]: Json})[]
  screens: Record<string, Screen>
  /** Further settings of the app. */
  config?: {[field: string]: Json}
}

/** Shortens a text to `maxLength` characters, at the end of a sentence or at least of a word. */
function beginningOf(text: string, maxLength = 300) {
  if (text.length <= maxLength) return text
  const start = text.slice(0, maxLength)
  const [sentences] = /^.*[.!?](?=\s)/s.exec(start) ?? []
  return sentences ?? `${start.slice(0, -1).replace(/\s+\S*$/, '')}…`
}

/**
 * The initial records of an app with these screens. Members of every account type start with all of them on their home
 * screen.
 */
export function newApp({name, nickname = name, description, color, accountTypes, screens, config}: AppDescription) {
  const defaultPortals = Object.keys(screens)
  return {
    content: {
      globalConfig: {
        names: {full: name, nickname},
        descriptionLong: beginningOf(description),
        colors: {
          primary: color,
          navbar: color,
          background: color,
          button: color,
          portal: 'white',
          bannerMessage: {informational: '#cfe3f5', urgent: '#b3261e', fun: '#ffd98a'},
        },
        portalShape: 'circle',
        ...config,
      },
      bannerMessage: {active: 'no', type: 'informational', text: ''},
      allPortals: screenRecords(screens),
      defaultPortals: Object.fromEntries(accountTypes.map(({key}) => [key, defaultPortals])),
    },
    userAccountConfig: {
      accountTypes: Object.fromEntries(accountTypes.map(({key, ...type}) => [key, {...type, defaultPortals}])),
    },
  }
}
