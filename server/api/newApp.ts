import type {Json} from '../records.ts'
import type {AccountType} from './kinds.ts'
import {type Screen, storedScreens} from './screens.ts'

type Description = {
  name: string
  nickname?: string
  description: string
  color: string
  accountTypes: (AccountType & {[field: string]: Json})[]
  screens: Record<string, Screen>
  /** More of the app's configuration. */
  config?: {[field: string]: Json}
}

/** As much of a long text as there is room for, up to the end of a sentence or at least of a word. */
function beginningOf(text: string, room = 300) {
  if (text.length <= room) return text
  const start = text.slice(0, room)
  const [sentences] = /^.*[.!?](?=\s)/s.exec(start) ?? []
  return sentences ?? `${start.slice(0, -1).replace(/\s+\S*$/, '')}…`
}

/** All that an app's welcome, sign-up, home, design and banner screens look for. Everybody begins with every screen. */
export function newApp({name, nickname = name, description, color, accountTypes, screens, config}: Description) {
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
      allPortals: storedScreens(screens),
      defaultPortals: Object.fromEntries(accountTypes.map(({key}) => [key, defaultPortals])),
    },
    userAccountConfig: {
      accountTypes: Object.fromEntries(accountTypes.map(({key, ...type}) => [key, {...type, defaultPortals}])),
    },
  }
}
