import {randomBytes, randomInt, scrypt, timingSafeEqual} from 'node:crypto'
import {promisify} from 'node:util'
import {checkKey} from './database/keys.ts'
import type {Tree} from './database/tree.ts'
import type {Claims} from './tokens.ts'
import {Tokens} from './tokens.ts'

export type Account = {
  uid: string
  /** Empty for people who came with a custom token. */
  email: string
  emailVerified: boolean
  salt: string
  passwordHash: string
  createdAt: number
  lastLoginAt: number
  /** What was signed for this account before this time no longer counts. */
  validSince: number
  displayName: string
  photoUrl: string
}

/** Who is asking, as their valid token says. */
export type User = {uid: string; email: string; claims: Claims}

type Fields = Partial<Pick<Account, 'uid' | 'emailVerified' | 'displayName' | 'photoUrl'>> & {
  email?: string
  password?: string
}

/** A refusal in the words that the authentication client knows. */
export class AccountError extends Error {}

const derive = promisify<string, string, number, Buffer>(scrypt)
const newSecret = () => randomBytes(24).toString('base64url')
const hour = 3600
const recently = 5 * 60 * 1000

/** Everybody who can sign in. Passwords are kept only as salted hashes. */
export class Accounts {
  readonly #records: Tree
  readonly #tokens: Tokens
  readonly #uids = new Map<string, string>()

  constructor(records: Tree) {
    this.#records = records
    if (records.get('secret') === null) records.update({secret: newSecret()})
    this.#tokens = new Tokens(String(records.get('secret')))
    for (const uid of Object.keys(records.get('accounts') ?? {})) {
      const email = this.byID(uid)?.email
      if (email) this.#uids.set(email, uid)
    }
  }

  byID(uid: string): Account | null {
    return this.#records.get(`accounts/${checkKey(uid)}`) as Account | null
  }

  byEmail(email: string): Account | null {
    const uid = this.#uids.get(email.toLowerCase())
    return uid ? this.byID(uid) : null
  }

  async create(fields: Fields): Promise<Account> {
    if (!fields.email) throw new AccountError('MISSING_EMAIL')
    if (!fields.password) throw new AccountError('MISSING_PASSWORD')
    return this.#store(newAccount(fields.uid), fields)
  }

  async change(account: Account, fields: Omit<Fields, 'uid'>): Promise<Account> {
    return this.#store(account, fields)
  }

  remove({uid, email}: Account): void {
    this.#records.update({[`accounts/${uid}`]: null})
    this.#uids.delete(email)
  }

  async signIn(email: string, password: string): Promise<Account> {
    const account = this.byEmail(checkedEmail(email))
    if (!account) throw new AccountError('EMAIL_NOT_FOUND')
    if (password === '') throw new AccountError('MISSING_PASSWORD')
    const given = await derive(password, account.salt, 32)
    const right = Buffer.from(account.passwordHash, 'base64')
    if (given.length !== right.length || !timingSafeEqual(given, right)) throw new AccountError('INVALID_PASSWORD')
    return this.#write(account.uid, {lastLoginAt: Date.now()})
  }

  customToken(uid: string): string {
    return this.#tokens.sign('custom', {uid: checkKey(uid), exp: inSeconds(hour)})
  }

  signInWithCustomToken(token: string): Account {
    const uid = this.#tokens.read('custom', token)?.uid
    if (typeof uid !== 'string') throw new AccountError('INVALID_CUSTOM_TOKEN')
    return this.#write(uid, this.byID(uid) ? {lastLoginAt: Date.now()} : newAccount(uid))
  }

  /** What the client keeps: a token for an hour, and one that brings new ones. */
  session(account: Account, signedInAt = Date.now()) {
    const {uid, email, emailVerified, validSince} = account
    const idToken = this.#tokens.sign('id', {
      sub: uid,
      user_id: uid,
      ...(email && {email, email_verified: emailVerified}),
      auth_time: Math.floor(signedInAt / 1000),
      iat: inSeconds(0),
      exp: inSeconds(hour),
      firebase: {sign_in_provider: email ? 'password' : 'custom'},
    })
    const refreshToken = this.#tokens.sign('refresh', {uid, validSince, signedInAt})
    return {idToken, refreshToken, expiresIn: String(hour)}
  }

  refresh(token: string) {
    const claims = this.#tokens.read('refresh', token)
    if (!claims) throw new AccountError('INVALID_REFRESH_TOKEN')
    return {...this.session(this.#stillValid(claims), Number(claims.signedInAt)), uid: String(claims.uid)}
  }

  /** Who a token speaks for, or null when it doesn't count. */
  userOf(idToken: string): User | null {
    const claims = this.#tokens.read('id', idToken)
    const account = claims && this.byID(String(claims.sub))
    return account && {uid: account.uid, email: account.email, claims}
  }

  /** The account a token speaks for. To change who can sign in, people must have signed in a short time ago. */
  accountOf(idToken: string, {signedInRecently = false} = {}): Account {
    const claims = this.#tokens.read('id', idToken)
    if (!claims) throw new AccountError('INVALID_ID_TOKEN')
    const account = this.byID(String(claims.sub))
    if (!account) throw new AccountError('USER_NOT_FOUND')
    if (signedInRecently && Number(claims.auth_time) * 1000 < Date.now() - recently) {
      throw new AccountError('CREDENTIAL_TOO_OLD_LOGIN_AGAIN')
    }
    return account
  }

  /** Lets whoever holds it set a new password, once and within an hour. */
  resetCode({uid, validSince}: Account): string {
    return this.#tokens.sign('reset', {uid, validSince, exp: inSeconds(hour)})
  }

  accountToReset(code: string): Account {
    const claims = this.#tokens.read('reset', code)
    if (!claims) throw new AccountError('INVALID_OOB_CODE')
    return this.#stillValid(claims, 'INVALID_OOB_CODE')
  }

  #stillValid({uid, validSince}: Claims, refusal = 'TOKEN_EXPIRED'): Account {
    const account = this.byID(String(uid))
    if (!account) throw new AccountError('USER_NOT_FOUND')
    if (account.validSince !== validSince) throw new AccountError(refusal)
    return account
  }

  async #store(account: Account, {email, password, ...others}: Fields): Promise<Account> {
    const secret = password === undefined ? {} : await hashed(password)
    const address = email === undefined ? account.email : checkedEmail(email)
    const owner = this.#uids.get(address)
    if (owner && owner !== account.uid) throw new AccountError('EMAIL_EXISTS')
    const isNewSignIn = password !== undefined || address !== account.email
    const validSince = isNewSignIn ? Math.max(Date.now(), account.validSince + 1) : account.validSince
    const known = this.byID(account.uid) ? {} : account
    return this.#write(account.uid, {...known, ...others, ...secret, email: address, validSince})
  }

  #write(uid: string, fields: Partial<Account>): Account {
    const before = this.byID(uid)?.email
    this.#records.update(
      Object.fromEntries(Object.entries(fields).map(([name, value]) => [`accounts/${uid}/${name}`, value])),
    )
    const account = this.byID(uid) as Account
    if (before) this.#uids.delete(before)
    if (account.email) this.#uids.set(account.email, uid)
    return account
  }
}

const inSeconds = (seconds: number) => Math.floor(Date.now() / 1000) + seconds

function newAccount(uid = newUserID()): Account {
  const now = Date.now()
  const nothing = {email: '', salt: '', passwordHash: '', displayName: '', photoUrl: ''}
  return {uid, ...nothing, emailVerified: false, createdAt: now, lastLoginAt: now, validSince: now}
}

const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'
const newUserID = () => Array.from({length: 28}, () => letters[randomInt(letters.length)]).join('')

async function hashed(password: string) {
  if (password.length < 6) throw new AccountError('WEAK_PASSWORD : Password should be at least 6 characters')
  const salt = newSecret()
  return {salt, passwordHash: (await derive(password, salt, 32)).toString('base64')}
}

function checkedEmail(email: string): string {
  if (!/^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/.test(email)) throw new AccountError('INVALID_EMAIL')
  return email.toLowerCase()
}
