import {type Build, platform} from '../settings.ts'

export const build: Build = {
  ...platform,
  slug: 'lindenleaf',
  name: 'The Lindenleaf App',
  bundleID: 'org.example.lindenleaf',
  primaryColor: '#2f6b4f',
  metaAppID: 'lindenleaf',
  shortWebAddress: 'lindenleaf.example.org',
  productPageURL: platform.editionSites.lindenleaf,
}
