import {showAlert} from '#/device/alert'
import {reloadIfNewVersionPublished} from '#/device/updates'

/** The access rules refuse the read, so a retry can't help. */
const isRefusal = (error: unknown) => Object(error).code === 'PERMISSION_DENIED'

/**
 * Repeats an attempt until it succeeds. After each failure, an alert asks the user to try again. Rejects only if access
 * is refused, or if the user cancels, which `mayCancel` allows.
 */
export async function retryWithAlert<Value>(attempt: () => Promise<Value>, mayCancel = false): Promise<Value> {
  for (;;) {
    try {
      return await attempt()
    } catch (error) {
      if (isRefusal(error)) throw error
      await new Promise<void>((again, cancel) =>
        showAlert("That didn't load", 'Something went wrong while reaching this app.', [
          ...(mayCancel ? [{text: 'Cancel', style: 'cancel' as const, onPress: () => cancel(error)}] : []),
          {text: 'Try again', onPress: again},
        ]),
      )
      // In browsers, the cause may be that a newer version has replaced the files of this one.
      await reloadIfNewVersionPublished()
    }
  }
}
