import {getRandomValues} from 'expo-crypto'

/** 32 signs that nobody mixes up: five bits of a random byte choose one evenly. */
const signs = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'

/** Guards doors, so it comes from the device's secure source. */
export const generateRandomCode = (length: number) =>
  Array.from(getRandomValues(new Uint8Array(length)), byte => signs.charAt(byte % signs.length)).join('')

export const randomInt = (n: number) => Math.floor(Math.random() * n)

const emojis = ['🎉', '✅', '🙌', '😃', '👍', '😎', '👏', '🎊', '🥳'] as const

export const randomCelebratoryEmoji = () => emojis[randomInt(emojis.length)] ?? emojis[0]
