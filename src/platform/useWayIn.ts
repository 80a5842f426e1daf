import {useCallback, useRef, useState} from 'react'
import type {Navigation} from '#/core/routes'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {save} from '#/ui/save'

type App = {key: string; locked?: boolean /** The edition that comes with it. */; metaAppID?: string}

const look = async ({metaAppID, ...app}: App) => {
  const [found, metaApp] = await Promise.all([
    Util.lookIntoApp(app.key, app),
    metaAppID ? Database.fetchMetaApp(metaAppID) : undefined,
  ])
  return {...found, metaApp}
}

/**
 * Opens apps above this screen, or in its place. Until an app can be opened the person stays in theirs, further taps are
 * not heard, and who has left the screen meanwhile is left alone.
 */
export function useWayIn(navigation: Navigation, how: 'push' | 'replace', fullName?: string) {
  const isBusy = useRef(false)
  const [isOpening, setIsOpening] = useState(false)

  /** Tells whether it went well. */
  const open = useCallback(
    async (app: App) => {
      if (isBusy.current) return true
      isBusy.current = true
      setIsOpening(true)
      const found = await save(look(app), {sentence: "We couldn't open that app. Please try again."})
      isBusy.current = false
      setIsOpening(false)
      if (!found) return false
      if (!navigation.isFocused()) return true

      found.enter()
      if (found.metaApp !== undefined) Rex.setMetaApp(found.metaApp)
      navigation[how](found.screen, {fullName})
      return true
    },
    [navigation, how, fullName],
  )
  return {open, isOpening}
}
