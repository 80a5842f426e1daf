import {build as davevarazarer} from './davevarazarer/build.ts'
import {build as lindenleaf} from './lindenleaf/build.ts'
import {build as ridgecombe} from './ridgecombe/build.ts'
import {build as rirurivi12} from './rirurivi12/build.ts'
import {type Build, platform} from './settings.ts'
import {build as vantilo} from './vantilo/build.ts'

/** Every build for the stores, by group. Orders to the release pipeline name it by its key. */
export const buildCatalogue: Record<string, Record<string, Build>> = {
  lindenleaf_apps: {lindenleaf},
  vantilo_apps: {vantilo, rirurivi12, davevarazarer},
  customer_apps: {ridgecombe},
}

/** Where the program runs as a web page, by the pipeline's names for it. */
export const webApps = [
  {id: 'devweb', site: 'https://development.example.org', slug: vantilo.slug},
  {id: 'lindenleafweb', site: platform.editionSites.lindenleaf, slug: lindenleaf.slug},
  {id: 'vantiloweb', site: platform.editionSites.vantilo, slug: vantilo.slug},
  {id: 'k12web', site: platform.editionSites.rirurivi12, slug: rirurivi12.slug},
  {id: 'campusweb', site: platform.editionSites.fallowmere, slug: davevarazarer.slug},
  {id: 'ridgecombeweb', site: 'https://ridgecombe.example.org', slug: ridgecombe.slug},
]
