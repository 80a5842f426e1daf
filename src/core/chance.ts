import {getRandomValues} from 'expo-crypto'

/** Without letters and digits that look alike. They are 32, so five bits of a random byte choose one evenly. */
const signs = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'

/** For passcodes and invitations, so it comes from the device's secure source. */
export const generateRandomCode = (length: number) =>
  Array.from(getRandomValues(new Uint8Array(length)), byte => signs.charAt(byte % signs.length)).join('')

export const randomInt = (n: number) => Math.floor(Math.random() * n)

const emojis = ['🎉', '✅', '🙌', '😃', '👍', '😎', '👏', '🎊', '🥳'] as const

export const randomCelebratoryEmoji = () => emojis[randomInt(emojis.length)] ?? emojis[0]
