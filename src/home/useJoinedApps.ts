import {useEffect, useState} from 'react'
import type {Member} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'

/** In an edition, the other apps of a person are out of sight. */
const inThisEdition = (apps: Record<string, true>) => {
  const listed = Rex.getMetaApp()?.apps
  return Object.keys(apps).filter(appID => !listed || listed[appID])
}

/** The member's apps for the side menu, and which of them hold unopened messages. */
export function useJoinedApps(member: Member | null) {
  const [appsJoined, setAppsJoined] = useState<string[]>([])
  const [watched, setWatched] = useState<string[]>([])

  useEffect(() => {
    if (!member) return
    const current = [School.getDatabaseAppID()]
    const {email, firstName, lastName} = member
    Database.safelySetGlobalUser({email, firstName, lastName}).then(
      user => setWatched(Util.appIsStandalone() || !user.appsJoined ? current : inThisEdition(user.appsJoined)),
      () => setWatched(current),
    )
    return Database.subscribeToGlobalUser(user => {
      if (!user?.appsJoined) return
      const apps = inThisEdition(user.appsJoined)
      Analytics.setUserProperties({appsJoined: apps, appsJoinedCount: apps.length})
      setAppsJoined(apps)
    })
  }, [member])

  return {appsJoined, appsWithUnopenedNotifications: useUnopenedApps(watched)}
}

function useUnopenedApps(appIDs: string[]) {
  const [unopened, setUnopened] = useState<ReadonlySet<string>>(new Set())

  useEffect(() => {
    const mark = (appID: string, isUnopened: boolean) =>
      setUnopened(apps => new Set(isUnopened ? [...apps, appID] : [...apps].filter(other => other !== appID)))
    const ends = appIDs.map(appID =>
      Database.listenIsNotificationsUnopenedInApp(appID, isUnopened => mark(appID, Boolean(isUnopened))),
    )
    return () => {
      for (const end of ends) end()
    }
  }, [appIDs])

  return unopened
}
