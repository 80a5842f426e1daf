import {generateRandomCode} from './chance'

// What must happen once is sent with a key: an id, a dot, and how many times its button was pressed without an answer.
// To the same key the server repeats its answer. It carries out a later press only when nothing came of those before.

export const firstPress = () => `${generateRandomCode(26)}.1`

export function nextPress(key: string) {
  const [act, press] = key.split('.')
  return `${act}.${Number(press) + 1}`
}

export const isFirstPress = (key: string) => key.endsWith('.1')

/** The same where the last press counts, whatever came of those before. */
export const asLast = (key: string) => `${key}.last`
