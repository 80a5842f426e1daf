import {useEffect, useMemo, useState} from 'react'
import type {Member} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import {useLive} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'

/** Returns the ids of the apps that this edition offers. Without an edition, these are all. */
const appsInEdition = (apps: Record<string, true>) => {
  const editionApps = Rex.getMetaApp()?.apps
  return Object.keys(apps).filter(appID => !editionApps || editionApps[appID])
}

/** The member's apps for the side menu, and which of them have unopened messages. */
export function useUpdateJoinedApps(member?: Member) {
  // Adds the current app to the apps that the user has joined. If this fails, the next visit repeats it.
  useWhen(member, ({email, firstName, lastName}) =>
    Database.safelySetGlobalUser({email, firstName, lastName}).catch(() => {}),
  )

  // The app of this home screen, which stays mounted while another app is open.
  const [homeAppID] = useState(School.getDatabaseAppID)
  const user = useLive(show => Database.subscribeToGlobalUser(show), []).value
  // A string: a new list would run the hooks below again after every change of the user's record, such as a new visit.
  const joinedIDs = user?.appsJoined && appsInEdition(user.appsJoined).join()
  const appsJoined = useMemo(() => (joinedIDs ? joinedIDs.split(',') : []), [joinedIDs])
  useWhen(joinedIDs, () => Analytics.setUserProperties({appsJoined, appsJoinedCount: appsJoined.length}))

  // `appIsStandalone` means that the build contains only the app of one organisation.
  const watchedIDs = useMemo(
    () => (Util.appIsStandalone() || !joinedIDs ? [homeAppID] : appsJoined),
    [joinedIDs, homeAppID, appsJoined],
  )
  return {appsJoined, appsWithUnopenedNotifications: useUnopenedApps(watchedIDs)}
}

/** Returns which of these apps have unopened messages. */
function useUnopenedApps(appIDs: string[]) {
  const [unopened, setUnopened] = useState<Record<string, boolean>>({})

  useEffect(() => {
    // Keeps the same object if nothing has changed, so that the menu doesn't re-render for every app that responds.
    const updateApp = (appID: string, isUnopened: boolean) =>
      setUnopened(previous => (Boolean(previous[appID]) === isUnopened ? previous : {...previous, [appID]: isUnopened}))
    const unsubscribes = appIDs.map(appID =>
      Database.listenIsNotificationsUnopenedInApp(appID, isUnopened => updateApp(appID, Boolean(isUnopened))),
    )
    return () => {
      for (const unsubscribe of unsubscribes) unsubscribe()
    }
  }, [appIDs])

  // `unopened` may still contain apps that were removed from the list.
  return useMemo(() => new Set(appIDs.filter(appID => unopened[appID])), [appIDs, unopened])
}
