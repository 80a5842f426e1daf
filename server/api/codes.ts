import {randomInt} from 'node:crypto'

/** Without the letters and digits that people take for one another. */
const letters = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'

export const newCode = (length: number) => Array.from({length}, () => letters[randomInt(letters.length)]).join('')
