import {getRandomValues} from 'expo-crypto'

/**
 * 32 characters, none of which look alike. Since 256 is a multiple of 32, a random byte selects each one equally often.
 */
const alphabet = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'

/** For secrets such as the passcodes of account types, hence the secure random generator. */
export const generateRandomCode = (length: number) =>
  Array.from(getRandomValues(new Uint8Array(length)), byte => alphabet.charAt(byte % alphabet.length)).join('')

export const randomInt = (n: number) => Math.floor(Math.random() * n)

const emojis = ['🎉', '✅', '🙌', '😃', '👍', '😎', '👏', '🎊', '🥳'] as const

export const randomCelebratoryEmoji = () => emojis[randomInt(emojis.length)] ?? emojis[0]
