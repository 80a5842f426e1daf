import {createHmac, timingSafeEqual} from 'node:crypto'

export type Claims = {[name: string]: unknown}

const base64 = (text: string) => Buffer.from(text).toString('base64url')
const header = base64(JSON.stringify({alg: 'HS256', typ: 'JWT'}))

/** Signs what the server says about somebody, and reads back only what it signed itself. */
export class Tokens {
  readonly #secret: string

  constructor(secret: string) {
    this.#secret = secret
  }

  sign(kind: string, claims: Claims): string {
    const content = `${header}.${base64(JSON.stringify({...claims, kind}))}`
    return `${content}.${this.#signatureOf(content)}`
  }

  /** The claims of a token of that kind that hasn't expired, or null. */
  read(kind: string, token: string): Claims | null {
    const end = token.lastIndexOf('.')
    const given = Buffer.from(token.slice(end + 1))
    const right = Buffer.from(this.#signatureOf(token.slice(0, end)))
    if (given.length !== right.length || !timingSafeEqual(given, right)) return null
    const claims = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString()) as Claims
    const expired = typeof claims.exp === 'number' && claims.exp * 1000 <= Date.now()
    return claims.kind === kind && !expired ? claims : null
  }

  #signatureOf(content: string): string {
    return createHmac('sha256', this.#secret).update(content).digest('base64url')
  }
}
