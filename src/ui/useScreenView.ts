import {useEffect, useEffectEvent} from 'react'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'

type Options = {
  /** A task of the tutorial for app creators that is completed by opening the screen. */
  tutorialTask?: string
  details?: Record<string, unknown>
}

/** Logs a view of the screen when it opens. */
export function useScreenView(screen: string, {tutorialTask, details}: Options = {}) {
  const logView = useEffectEvent(() => {
    Analytics.logEvent(`view_${screen}`, details)
    if (tutorialTask) Database.addTask(tutorialTask, 'done').catch(() => {})
  })
  useEffect(() => logView(), [])
}
