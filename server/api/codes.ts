import {randomInt} from 'node:crypto'

/** Leaves out letters and digits that are easily confused. */
const letters = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'

export const newCode = (length: number) => Array.from({length}, () => letters[randomInt(letters.length)]).join('')
