import {constants, generateKeyPairSync, privateDecrypt} from 'node:crypto'
import {generateRandomCode} from './random'
import {rsaEncrypt} from './rsa'

const mockKeys = generateKeyPairSync('rsa', {
  modulusLength: 2048,
  publicKeyEncoding: {type: 'spki', format: 'pem'},
  privateKeyEncoding: {type: 'pkcs8', format: 'pem'},
})
jest.mock('#build/build', () => ({
  build: {
    get rsaEncryptionPublicKey() {
      return mockKeys.publicKey
    },
  },
}))
jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))

test('the private key decrypts an encrypted text', async () => {
  const encrypted = await rsaEncrypt('pässword')
  const options = {key: mockKeys.privateKey, padding: constants.RSA_PKCS1_PADDING}
  expect(privateDecrypt(options, Buffer.from(String(encrypted), 'base64')).toString()).toBe('pässword')
  expect(await rsaEncrypt('pässword')).not.toBe(encrypted)
  // The key has 256 bytes, of which the padding needs 11.
  expect(await rsaEncrypt('x'.repeat(245))).toEqual(expect.any(String))
  expect(await rsaEncrypt('x'.repeat(246))).toBe(false)
})

test("codes don't contain characters that look alike", () => {
  const code = generateRandomCode(10)
  expect(code).toMatch(/^[A-HJ-NP-Z2-9]{10}$/)
  expect(generateRandomCode(10)).not.toBe(code)
})
