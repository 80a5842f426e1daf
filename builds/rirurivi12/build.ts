import {type Build, platform} from '../settings.ts'

/** The build for schools. "rirurivi12" is the id of their edition. */
export const build: Build = {
  ...platform,
  slug: 'rirurivi12',
  name: 'Vantilo K12',
  bundleID: 'org.example.k12',
  primaryColor: '#5b59d6',
  metaAppID: 'rirurivi12',
  webURL: platform.editionSites.rirurivi12,
  appStoreLinks: platform.rirurivi12AppStoreLinks,
  productPageURL: `${platform.productPageURL}/schools`,
}
