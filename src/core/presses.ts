import {generateRandomCode} from './chance'

// What must happen once has a key: the act, and behind a dot how often its button was pressed while nobody knew how it
// went. The server repeats its answer to the same press, and carries out a later one only when nothing came of those before.

export const firstPress = () => `${generateRandomCode(26)}.1`

/** Keys that older versions of the app have kept say no number: they were pressed once. */
export function nextPress(key: string) {
  const [act, press = 1] = key.split('.')
  return `${act}.${Number(press) + 1}`
}

export const isFirstPress = (key: string) => key.endsWith('.1')

/** The same where the last press counts, whatever came of those before. */
export const asLast = (key: string) => `${key}.last`
