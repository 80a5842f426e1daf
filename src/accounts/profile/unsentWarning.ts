import {unsavedWork} from '#/device/unsavedWork'
import {Database} from '#/services/Database'

/**
 * Only this device knows which bills of an unfinished billing run were sent. If it forgets them, a new run could
 * charge people twice.
 */
const billingRunWarning =
  "Your last billing run isn't finished, and this device forgets it when you sign out. To finish it first, begin a new bill."

const outboxNotice =
  "What you sent without a connection isn't through yet. It waits on this device until you sign in again."

/** The warning before signing out: what would be lost, and what stays on this device until the user signs in again. */
export async function unsentWarning() {
  const [runs, hasUnsentAnswers, hasUnsentMessages] = await Promise.all([
    Database.unfinishedBillingRuns(),
    Database.hasUnsentAnswers(),
    Database.hasUnsentMessages(),
  ])
  const unsaved = unsavedWork()
  const warnings = [
    unsaved.length > 0 && `Not everything is sent or saved yet. You would lose ${unsaved.join(', and ')}.`,
    runs.length > 0 && billingRunWarning,
    (hasUnsentAnswers || hasUnsentMessages) && outboxNotice,
  ]
  return warnings.filter(Boolean).join('\n\n') || undefined
}
