import type {Listener, LiveSubscription} from '#/core/listening'
import {Database} from '#/services/Database'
import type {FormWithResponses} from './answers'

/**
 * Subscribes to all forms that have responses, with the titles of their screens. Reading the titles takes a while. If
 * the forms change again meanwhile, the earlier result is dropped.
 */
export function subscribeToFormsWithResponses(
  show: Listener<FormWithResponses[]>,
): LiveSubscription<FormWithResponses[]> {
  let latestNumber = 0

  const unsubscribe = Database.subscribeToAllForms(
    async forms => {
      const number = ++latestNumber
      const filled = Object.entries(forms ?? {}).map(async ([id, {responses = {}}]) => ({
        id,
        title: (await Database.getPortalContentNew(id))?.title ?? '',
        responses: Object.entries(responses).map(([key, response]) => ({...response, key})),
      }))
      await Promise.all(filled).then(
        filledForms => number === latestNumber && show(filledForms),
        error => number === latestNumber && show.refused?.(error),
      )
    },
    error => show.refused?.(error),
  )
  return () => {
    latestNumber++
    unsubscribe()
  }
}
