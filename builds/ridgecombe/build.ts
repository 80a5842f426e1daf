import {type Build, platform} from '../settings.ts'

export const build: Build = {
  ...platform,
  slug: 'ridgecombe',
  name: 'Ridgecombe',
  bundleID: 'org.example.ridgecombe',
  primaryColor: '#122C3E',

  databaseAppID: 'ridgecombe',
}
