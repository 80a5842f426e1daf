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

/** Those of one organisation's app: everybody who installs one may join that app. */
export const ownBuilds = Object.values(buildCatalogue)
  .flatMap(group => Object.values(group))
  .filter(({databaseAppID}) => databaseAppID !== platform.databaseAppID)

/** The records of all editions, those of the campuses among them. */
export const editionIDs = Array.from(
  new Set([
    ...Object.values(buildCatalogue).flatMap(group => Object.values(group).flatMap(build => build.metaAppID ?? [])),
    ...Object.values(platform.davevarAzarerApps),
  ]),
)

/** Where the program runs as a web page, by the pipeline's names for it. */
export const webApps = [
  {id: 'devweb', site: 'https://development.example.org', slug: vantilo.slug},
  {id: 'lindenleafweb', site: lindenleaf.webURL, slug: lindenleaf.slug},
  {id: 'vantiloweb', site: vantilo.webURL, slug: vantilo.slug},
  {id: 'k12web', site: rirurivi12.webURL, slug: rirurivi12.slug},
  {id: 'campusweb', site: davevarazarer.webURL, slug: davevarazarer.slug},
  {id: 'ridgecombeweb', site: ridgecombe.webURL, slug: ridgecombe.slug},
]
