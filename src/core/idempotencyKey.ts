import {generateRandomCode} from './random'

// Idempotency keys, `<id>.<attempt>`, for operations that must happen only once. Automatic retries repeat the key and
// get the first response again. When the user presses the button again without knowing the outcome, the number of the
// attempt increases, and the server carries it out only if no earlier attempt succeeded.

export const newIdempotencyKey = () => `${generateRandomCode(26)}.1`

export function nextAttempt(key: string) {
  const [id, attempt] = key.split('.')
  return `${id}.${Number(attempt) + 1}`
}

export const isFirstAttempt = (key: string) => key.endsWith('.1')

/** Key for setting a value: the last attempt is carried out even if an earlier one succeeded. */
export const asLastWriteWins = (key: string) => `${key}.last`
