import {sortByName} from '#/core/names'
import {buildCatalogue, webApps} from '#builds/catalogue'

/** A web page or store build that the release pipeline knows. */
export type Release = {
  id: string
  name: string
  slug: string
  isWebApp: boolean
  /** Only store builds have these. */
  version?: string
  androidBuild?: number
  iosBuild?: number
}

const webReleases: Release[] = webApps.map(({id, site, slug}) => ({
  id,
  name: new URL(site).host,
  slug,
  isWebApp: true,
}))
const storeReleases: Release[] = Object.values(buildCatalogue)
  .flatMap(builds => Object.entries(builds))
  .map(([id, release]) => ({...release, id, isWebApp: false}))

export const allReleases = [...webReleases, ...sortByName(storeReleases, ({name}) => name)]

const webIDs = new Set(webReleases.map(({id}) => id))

/** The options that staff have selected so far. */
export type ReleaseOptions = {
  action?: 'publish' | 'build' | 'submit'
  platform?: 'both' | 'ios' | 'android'
  publishType?: 'specific' | 'allLindenleaf' | 'allWeb' | 'all'
  /** Ids of releases, in the order in which they were selected. */
  selection: string[]
}

/** Changes the options. Web pages can only be published, so for other actions they are removed from the selection. */
export function changeOptions(options: ReleaseOptions, changes: Partial<ReleaseOptions>): ReleaseOptions {
  const newOptions = {...options, ...changes}
  if (newOptions.action === 'publish') return newOptions
  return {...newOptions, publishType: undefined, selection: newOptions.selection.filter(id => !webIDs.has(id))}
}

/**
 * The command for the release pipeline, or an empty text while options are missing. The pipeline's commands aren't
 * uniform: "publish web" has a space, "publishlindenleaf" and "buildios" have none.
 */
export function commandFor({action, platform, publishType, selection}: ReleaseOptions) {
  const ids = selection.join(',')
  if (action === 'publish') {
    if (publishType === 'specific') return ids && `publish ${ids}`
    return publishType ? {allWeb: 'publish web', allLindenleaf: 'publishlindenleaf', all: 'publish'}[publishType] : ''
  }
  if (!action || !platform || !ids) return ''
  return `${action}${platform === 'both' ? '' : platform} ${ids}`
}
