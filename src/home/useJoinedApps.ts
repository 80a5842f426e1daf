import {useEffect, useMemo, useState} from 'react'
import type {Member} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {useLive} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'

/** In an edition, the other apps of a person are out of sight. */
const inThisEdition = (apps: Record<string, true>) => {
  const listed = Rex.getMetaApp()?.apps
  return Object.keys(apps).filter(appID => !listed || listed[appID])
}

/** The member's apps for the side menu, and which of them hold unopened messages. */
export function useJoinedApps(member?: Member) {
  useWhen(member, ({email, firstName, lastName}) =>
    Database.safelySetGlobalUser({email, firstName, lastName}).catch(() => {}),
  )

  const [thisApp] = useState(School.getDatabaseAppID)
  const user = useLive(show => Database.subscribeToGlobalUser(show), []).value
  // The record also changes with every visit: only its apps count here.
  const names = user?.appsJoined && inThisEdition(user.appsJoined).join()
  const appsJoined = useMemo(() => (names ? names.split(',') : []), [names])
  useWhen(names, () => Analytics.setUserProperties({appsJoined, appsJoinedCount: appsJoined.length}))

  const watched = useMemo(
    () => (Util.appIsStandalone() || !names ? [thisApp] : appsJoined),
    [names, thisApp, appsJoined],
  )
  return {appsJoined, appsWithUnopenedNotifications: useUnopenedApps(watched)}
}

function useUnopenedApps(appIDs: string[]) {
  const [unopened, setUnopened] = useState<Record<string, boolean>>({})

  useEffect(() => {
    // The same object while nothing changes, so that the menu isn't drawn for each app that answers.
    const mark = (appID: string, isUnopened: boolean) =>
      setUnopened(apps => (Boolean(apps[appID]) === isUnopened ? apps : {...apps, [appID]: isUnopened}))
    const ends = appIDs.map(appID =>
      Database.listenIsNotificationsUnopenedInApp(appID, isUnopened => mark(appID, Boolean(isUnopened))),
    )
    return () => {
      for (const end of ends) end()
    }
  }, [appIDs])

  // `unopened` also remembers apps that were taken off the list.
  return useMemo(() => new Set(appIDs.filter(appID => unopened[appID])), [appIDs, unopened])
}
