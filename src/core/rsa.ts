import {getRandomValues} from 'expo-crypto'
import {build} from '#build/build'

/** Encrypts a text for the platform's server. Returns Base64, or false if the text is too long to be encrypted. */
export async function rsaEncrypt(text: string) {
  // A large library that few users need, so it is loaded on demand.
  const {default: forge} = await import('node-forge')
  // On phones, the library doesn't find a secure random generator by itself.
  Object.assign(forge.random, {
    seedFileSync: (length: number) => String.fromCharCode(...getRandomValues(new Uint8Array(length))),
  })
  try {
    const key = forge.pki.publicKeyFromPem(build.rsaEncryptionPublicKey)
    return forge.util.encode64(key.encrypt(forge.util.encodeUtf8(text)))
  } catch {
    return false
  }
}
