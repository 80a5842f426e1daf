/*
 * Derives a single organisation's build from the platform's settings.
 */
import {type Build, platform} from '../settings.ts'

/**
 * `standaloneBuilds` includes this build because its `databaseAppID` differs from the platform's.
 */
export const build: Build = {
  ...platform,
  slug: 'ridgecombe',
  name: 'Ridgecombe',
  bundleID: 'org.example.ridgecombe',
  primaryColor: '#122C3E',

  databaseAppID: 'ridgecombe',
  webURL: 'https://ridgecombe.example.org',
  appStoreLinks: {android: 'https://play.example.org/ridgecombe', ios: 'https://apps.example.org/ridgecombe'},
}
