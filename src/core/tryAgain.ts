import {showAlert} from '#/device/alert'
import {leaveReplacedProgram} from '#/device/updates'

/** Does what may fail until it works, telling the person each time that it didn't. */
export async function tryAgain<Value>(attempt: () => Promise<Value>): Promise<Value> {
  for (;;) {
    try {
      return await attempt()
    } catch {
      await new Promise<void>(again =>
        showAlert("That didn't load", 'Something went wrong while reaching this app.', [
          {text: 'Try again', onPress: again},
        ]),
      )
      await leaveReplacedProgram()
    }
  }
}
