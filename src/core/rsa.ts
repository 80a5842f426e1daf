import {getRandomValues} from 'expo-crypto'
import {build} from '#build/build'

/** Base64 of the text as only the platform's server can read it; false when it can't be encrypted. */
export async function rsaEncrypt(text: string) {
  // Heavy, and needed by few.
  const {default: forge} = await import('node-forge')
  // A phone's engine has no secure source that the library would find by itself.
  Object.assign(forge.random, {
    seedFileSync: (needed: number) => String.fromCharCode(...getRandomValues(new Uint8Array(needed))),
  })
  try {
    const key = forge.pki.publicKeyFromPem(build.rsaEncryptionPublicKey)
    return forge.util.encode64(key.encrypt(forge.util.encodeUtf8(text)))
  } catch {
    return false
  }
}
