import {useEffect, useEffectEvent} from 'react'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'

type Options = {
  /** A tutorial task that is completed by opening the screen. */
  task?: string
  details?: Record<string, unknown>
}

/** Logs a view of the screen when it opens. */
export function useScreenView(screen: string, {task, details}: Options = {}) {
  const logView = useEffectEvent(() => {
    Analytics.logEvent(`view_${screen}`, details)
    if (task) Database.addTask(task, 'done').catch(() => {})
  })
  useEffect(() => logView(), [])
}
