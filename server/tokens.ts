import {createHmac, randomBytes, timingSafeEqual} from 'node:crypto'
import type {Records} from './records.ts'

export const newSecret = () => randomBytes(24).toString('base64url')

/** The secret stored at this path. Generated on first use. */
export function ensureSecret(records: Pick<Records, 'get' | 'update'>, path: string) {
  if (records.get(path) === null) records.update({[path]: newSecret()})
  return String(records.get(path))
}

/** Compares in constant time: otherwise the duration would reveal how many bytes are right. */
export const isSame = (actual: Buffer, expected: Buffer) =>
  actual.length === expected.length && timingSafeEqual(actual, expected)

export const signatureOf = (text: string, secret: string) =>
  createHmac('sha256', secret).update(text).digest('base64url')

export const isSignature = (signature: string, text: string, secret: string) =>
  isSame(Buffer.from(signature), Buffer.from(signatureOf(text, secret)))

export type Claims = {[name: string]: unknown}

const base64 = (text: string) => Buffer.from(text).toString('base64url')
const header = base64(JSON.stringify({alg: 'HS256', typ: 'JWT'}))

/** Signs and verifies the server's own tokens. */
export class Tokens {
  readonly #secret: string

  constructor(secret: string) {
    this.#secret = secret
  }

  sign(kind: string, claims: Claims): string {
    const content = `${header}.${base64(JSON.stringify({...claims, kind}))}`
    return `${content}.${signatureOf(content, this.#secret)}`
  }

  /** The claims of a valid token of that kind. Null if it is invalid or expired. */
  read(kind: string, token: string): Claims | null {
    const end = token.lastIndexOf('.')
    if (!isSignature(token.slice(end + 1), token.slice(0, end), this.#secret)) return null
    const claims = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString()) as Claims
    const isExpired = typeof claims.exp === 'number' && claims.exp * 1000 <= Date.now()
    return claims.kind === kind && !isExpired ? claims : null
  }
}
