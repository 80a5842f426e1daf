import {getAllCommunityTypes, getCommunityType} from '#/core/communityTypes'
import type {AppMetadata, MetaApp} from '#/core/records'
import {compareStrings} from '#/core/text'
import {build} from '#build/build'

export type Entry = AppMetadata & {key: string; userIsCreator: boolean; userIsMember: boolean}

/** `name` replaces the app's own name. */
export type Row = {heading: string} | {app: Entry; name?: string}

/** The user who looks at the directory, and the build and edition that show it. */
export type Viewer = {
  slug: string
  metaApp?: MetaApp | null
  isSignedIn?: boolean
  isStaff?: boolean
  userID?: string
  /** The apps that were created on this device. */
  createdAppIDs?: string[]
  /** The apps that the user is a member of. */
  ownAppIDs?: string[]
}

const byName = (a: Entry, b: Entry) => compareStrings(a.name, b.name)

/** The apps that the viewer may see, sorted by name, upper case first. */
export function visibleApps(all: Record<string, AppMetadata>, viewer: Viewer) {
  const {slug, metaApp, isSignedIn, isStaff, userID, createdAppIDs = [], ownAppIDs = []} = viewer
  const editionApps = metaApp?.apps
  // In the build for campuses, users first choose their campus, and so its edition. Once they are signed in, they see
  // the apps of that edition.
  const showsCampuses = slug === 'davevarazarer' && !(isSignedIn && editionApps)

  const isVisible = (app: Entry) => {
    if (showsCampuses) return Object.hasOwn(build.davevarAzarerApps, app.key)
    const isListed = app.public && !(slug === 'vantilo' && app.hideInVantilo)
    return (
      (isListed || app.userIsCreator || app.userIsMember || isStaff) &&
      (!editionApps || Object.hasOwn(editionApps, app.key))
    )
  }
  return Object.entries(all)
    .map(([key, app]): Entry => {
      const isCreator = Boolean(app.creator) && app.creator === userID
      return {
        ...app,
        key,
        userIsCreator: isCreator || createdAppIDs.includes(key),
        userIsMember: ownAppIDs.includes(key),
      }
    })
    .filter(isVisible)
    .sort(byName)
}

/** The apps that this build lists first, depending on the apps that the user has joined. */
export function suggestedAppIDs(slug: string, appsJoined: string[] = []) {
  if (slug === 'lindenleaf') return build.lindenleafResources
  if (slug === build.schoolGroup.slug) return build.schoolGroup.resources
  return build.suggestedToMembers.find(({of}) => appsJoined.includes(of))?.apps ?? build.suggestedApps
}

const toRows = (apps: Entry[]): Row[] => apps.map(app => ({app}))
const section = (heading: string, rows: Row[]) => (rows.length > 0 ? [{heading}, ...rows] : [])

/**
 * The rows of the directory, in sections. Every app is listed once. `suggested` contains the IDs of the apps that come
 * first.
 */
export function directoryRows(apps: Entry[], slug: string, suggested: string[]): Row[] {
  if (apps.length === 0) return []
  const suggestedEntries = suggested.flatMap(key => apps.find(app => app.key === key) ?? [])
  const others = apps.filter(({key}) => !suggested.includes(key))
  if (slug === 'lindenleaf' || slug === build.schoolGroup.slug) {
    return [{heading: 'Resources'}, ...toRows(suggestedEntries), {heading: 'Schools'}, ...toRows(others)]
  }
  if (slug !== 'vantilo') return toRows(apps)

  // If the user searches and all apps match, `apps` is sorted by relevance.
  others.sort(byName)
  const createdApps = others.filter(app => app.userIsCreator)
  const isJoinable = (app: Entry) => app.public || app.userIsMember
  const unpublished = others.filter(app => !app.userIsCreator && !isJoinable(app))
  const byType = new Map(getAllCommunityTypes().map(({key}) => [key, [] as Entry[]]))
  for (const app of others) {
    if (isJoinable(app) && !app.userIsCreator) byType.get(getCommunityType(app.communityType).key)?.push(app)
  }
  return [
    ...section('Suggested Apps', toRows(suggestedEntries)),
    ...section(
      'Apps You Made',
      toRows([...createdApps.filter(app => app.public), ...createdApps.filter(app => !app.public)]),
    ),
    ...getAllCommunityTypes().flatMap(({key, name}) => section(name, toRows(byType.get(key) ?? []))),
    ...section(
      'Unpublished Apps (only visible by superadmins)',
      unpublished.map(app => ({app, name: `🕶 ${app.name ?? ''}`})),
    ),
  ]
}
