import {build as davevarazarer} from './davevarazarer/build.ts'
import {build as lindenleaf} from './lindenleaf/build.ts'
import {build as ridgecombe} from './ridgecombe/build.ts'
import {build as rirurivi12} from './rirurivi12/build.ts'
import {type Build, platform} from './settings.ts'
import {build as vantilo} from './vantilo/build.ts'

/**
 * All builds for the app stores, by group. The release pipeline knows each build by its key, so don't change the keys.
 * - `vantilo`: the platform's own build
 * - `lindenleaf`, `rirurivi12`, `davevarazarer`: for Montessori schools, other schools, and campuses
 * - `ridgecombe`: for a single organisation
 */
export const buildCatalogue: Record<string, Record<string, Build>> = {
  lindenleaf_apps: {lindenleaf},
  vantilo_apps: {vantilo, rirurivi12, davevarazarer},
  customer_apps: {ridgecombe},
}

/** Builds that contain the app of a single organisation. Everybody who installs one may join that app. */
export const standaloneBuilds = Object.values(buildCatalogue)
  .flatMap(group => Object.values(group))
  .filter(({databaseAppID}) => databaseAppID !== platform.databaseAppID)

/** Ids of all editions, including those of the campuses. */
export const editionIDs = Array.from(
  new Set([
    ...Object.values(buildCatalogue).flatMap(group => Object.values(group).flatMap(build => build.metaAppID ?? [])),
    ...Object.values(platform.davevarAzarerApps),
  ]),
)

/** The published web apps. `id` is the name in the release pipeline. */
export const webApps = [
  {id: 'devweb', site: 'https://development.example.org', slug: vantilo.slug},
  {id: 'lindenleafweb', site: lindenleaf.webURL, slug: lindenleaf.slug},
  {id: 'vantiloweb', site: vantilo.webURL, slug: vantilo.slug},
  {id: 'k12web', site: rirurivi12.webURL, slug: rirurivi12.slug},
  {id: 'campusweb', site: davevarazarer.webURL, slug: davevarazarer.slug},
  {id: 'ridgecombeweb', site: ridgecombe.webURL, slug: ridgecombe.slug},
]
