import {unsavedWork} from '#/device/unsavedWork'
import {Database} from '#/services/Database'

/**
 * Only this device knows how far the billing run has got. Starting another one without that could charge people twice.
 */
const forgotten =
  "Your last billing run isn't finished, and this device forgets it when you sign out. To finish it first, begin a new bill."

const waits = "What you sent without a connection isn't through yet. It waits on this device until you sign in again."

/** The warning before signing out: what would be lost, and what stays in the outbox of this device. */
export async function unsentWarning() {
  const [runs, answersWait, chatLinesWait] = await Promise.all([
    Database.unfinishedBillingRuns(),
    Database.hasUnsentAnswers(),
    Database.hasUnsentMessages(),
  ])
  const lost = unsavedWork()
  const messages = [
    lost.length > 0 && `Not everything is sent or saved yet. You would lose ${lost.join(', and ')}.`,
    runs.length > 0 && forgotten,
    (answersWait || chatLinesWait) && waits,
  ]
  return messages.filter(Boolean).join('\n\n') || undefined
}
