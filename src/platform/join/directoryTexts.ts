import {build} from '#build/build'
import type {Viewer} from './directory'

/** Whether this build is for schools: Montessori schools, other schools, or the schools of one organisation. */
export const isForSchools = (slug: string) => ['lindenleaf', 'rirurivi12', build.schoolGroup.slug].includes(slug)

export function titleFor({slug, isSignedIn, metaApp}: Viewer, comesFromAnApp = false) {
  if (isForSchools(slug)) return ''
  const isCampus = slug === 'davevarazarer'
  if (isCampus && isSignedIn && metaApp?.title) return `Drop into another ${metaApp.title} community`
  return `${comesFromAnApp ? 'Drop into another' : 'Select your'} ${isCampus ? 'campus' : 'community'}`
}

export const subtitleFor = ({slug, metaApp}: Viewer) =>
  slug === 'vantilo' ? 'or, go back and make a new one!' : metaApp?.selectionSubtitle
