import {showAlert} from '#/device/alert'
import {leaveReplacedProgram} from '#/device/updates'

/** The database refuses what nobody here may read: asking again changes nothing. */
const isRefusal = (error: unknown) => Object(error).code === 'PERMISSION_DENIED'

/**
 * Does what may fail until it works, telling the person each time that it didn't. Only a refusal is the end of it, or
 * whoever cancels where they may.
 */
export async function tryAgain<Value>(attempt: () => Promise<Value>, mayCancel = false): Promise<Value> {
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
      await leaveReplacedProgram()
    }
  }
}
