/*
 * Adapts the platform's settings to the edition for Montessori schools.
 */
import {type Build, platform} from '../settings.ts'

/**
 * The spread must stay first, or the platform's values would replace these.
 */
export const build: Build = {
  ...platform,
  slug: 'lindenleaf',
  name: 'The Lindenleaf App',
  bundleID: 'org.example.lindenleaf',
  primaryColor: '#2f6b4f',
  metaAppID: 'lindenleaf',
  webURL: platform.editionSites.lindenleaf,
  appStoreLinks: platform.lindenleafAppStoreLinks,
  shortWebAddress: 'lindenleaf.example.org',
  productPageURL: platform.editionSites.lindenleaf,
}
