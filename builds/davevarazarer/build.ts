import {type Build, platform} from '../settings.ts'

/** The build for campuses, which `editionSites` calls "fallowmere" and other settings "davevarAzarer". */
export const build: Build = {
  ...platform,
  slug: 'davevarazarer',
  name: 'Vantilo Campus',
  bundleID: 'org.example.campus',
  primaryColor: '#5b59d6',
  webURL: platform.editionSites.fallowmere,
  appStoreLinks: platform.davevarAzarerAppStoreLinks,
}
