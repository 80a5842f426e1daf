import {randomInt, scrypt} from 'node:crypto'
import {promisify} from 'node:util'
import {checkKey} from './database/keys.ts'
import type {Tree} from './database/tree.ts'
import {type Claims, ensureSecret, isSame, newSecret, Tokens} from './tokens.ts'

type SchoolPerson = {school: number; person: number}

export type Account = {
  uid: string
  /** Empty if signing in with a custom token has created the account, or if `correctEmail` has removed the address. */
  email: string
  /**
   * The e-mail address that was last confirmed through a mailed link. Without a confirmed address, anybody may have
   * created the account with somebody else's address. When the owner changes, everything that gave access to the
   * account ends: its password, sessions, push tokens, and its link to a school.
   */
  owner?: string
  /**
   * The person for whom a school has created the account. Null once the account has an `owner`, or the school has lost
   * its access.
   */
  madeFor?: SchoolPerson | null
  salt: string
  passwordHash: string
  createdAt: number
  lastLoginAt: number
  /** Tokens issued before this time are invalid. */
  validSince: number
  displayName: string
  photoUrl: string
}

/** The authenticated caller, as stated by a valid token. */
export type User = {uid: string; email: string; claims: Claims}

type Fields = Partial<Pick<Account, 'uid' | 'owner' | 'madeFor' | 'displayName' | 'photoUrl'>> & {
  email?: string
  password?: string
}

/** An open connection, and how to end it. */
type Connection = {user: User; end: () => void}

/** A refusal with an error code that the authentication client knows. */
export class AccountError extends Error {}

const derive = promisify<string, string, number, Buffer>(scrypt)
/** In seconds, unlike the durations below. */
const hour = 3600
/** How recent a sign-in must be to change the credentials, in ms. */
const recentSignIn = 5 * 60 * 1000
/** Maximum length of any text in an account, such as a name or the URL of a photo. */
const maxLength = 2000
/**
 * A change of the credentials makes all tokens invalid. The device that made the change gets a new one, and its open
 * connection has this long to present it, in ms.
 */
const tokenHandover = 10_000

/** All accounts that can sign in. Passwords are stored only as salted hashes. */
export class Accounts {
  readonly #records: Tree
  readonly #tokens: Tokens
  /** The uid of each account by its e-mail address. */
  readonly #uids = new Map<string, string>()
  readonly #connections = new Set<Connection>()

  constructor(records: Tree) {
    this.#records = records
    this.#tokens = new Tokens(ensureSecret(records, 'secret'))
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

  async create({uid, email, password, ...others}: Fields, hash = hashPassword): Promise<Account> {
    if (!email) throw new AccountError('MISSING_EMAIL')
    if (!password) throw new AccountError('MISSING_PASSWORD')
    const secret = await hash(password)
    const account = newAccount(uid)
    return this.#update(account.uid, {...account, ...others, ...secret, email: this.#checkedNewEmail(email, account)})
  }

  /**
   * Changes some fields of an account. `requester` is the signed-in user who does so. It is undefined if the change
   * comes through a link in an e-mail.
   */
  async change(account: Account, {email, password, ...others}: Omit<Fields, 'uid'>, requester?: User | null) {
    const secret = password === undefined ? {} : await hashPassword(password)
    // While the password was being hashed, the account may have been changed or deleted.
    this.#checkedAccount(account.uid, account.validSince)
    const newEmail = email === undefined ? account.email : this.#checkedNewEmail(email, account)
    const fields = {...others, ...secret, email: newEmail}
    const keepsCredentials = password === undefined && newEmail === account.email
    return keepsCredentials ? this.#update(account.uid, fields) : this.#updateAndSignOut(account, fields, requester)
  }

  /**
   * Makes the person who has followed a mailed link the only owner of the account. Its password no longer works: it may
   * have been set by a stranger, or by somebody who had the e-mail address earlier.
   */
  confirmOwnerAndRemovePassword(account: Account): void {
    this.#updateAndSignOut(account, {...withConfirmedEmail(account), ...withoutPassword})
  }

  /**
   * Ends the access of the school that created the account. From then on, only a link that is mailed to the account's
   * address gives access.
   */
  endSchoolAccess(account: Account): void {
    this.#updateAndSignOut(account, {madeFor: null, ...withoutPassword})
  }

  /** Creates an account without a password, for a person of a school. */
  createForSchool(email: string, madeFor: SchoolPerson): Account {
    const account = newAccount()
    return this.#update(account.uid, {...account, email: this.#checkedNewEmail(email, account), madeFor})
  }

  /**
   * Sets the e-mail address, and signs out all devices. If the address is invalid or belongs to another account, the
   * account has none afterwards.
   */
  correctEmail(account: Account, email: string): void {
    this.#updateAndSignOut(account, {email: isEmail(email) && !this.byEmail(email) ? email.toLowerCase() : ''})
  }

  remove({uid, email}: Account): void {
    this.#records.update({[`accounts/${uid}`]: null})
    this.#uids.delete(email)
    this.#endSessions(uid)
  }

  async signIn(email: string, password: string): Promise<Account> {
    const account = this.byEmail(checkedEmail(email))
    if (!account) throw new AccountError('EMAIL_NOT_FOUND')
    if (password === '') throw new AccountError('MISSING_PASSWORD')
    const hash = await derive(password, account.salt, 32)
    const storedHash = Buffer.from(account.passwordHash, 'base64')
    if (!isSame(hash, storedHash)) throw new AccountError('INVALID_PASSWORD')
    this.#checkedAccount(account.uid, account.validSince, 'INVALID_PASSWORD')
    return this.#update(account.uid, {lastLoginAt: Date.now()})
  }

  /**
   * A token that signs this person in. Create the account first: otherwise signing in creates one without an e-mail
   * address, which can't join an app.
   */
  customToken(uid: string): string {
    return this.#tokens.sign('custom', {uid, validSince: this.byID(uid)?.validSince, exp: inSeconds(hour)})
  }

  /** If there is no such account, this creates one without an e-mail address, as a hosted project does. */
  signInWithCustomToken(token: string): Account {
    const claims = this.#tokens.read('custom', token)
    if (!claims) throw new AccountError('INVALID_CUSTOM_TOKEN')
    const uid = String(claims.uid)
    // The token was made before there was an account.
    if (claims.validSince === undefined && !this.byID(uid)) return this.#update(uid, newAccount(uid))
    this.#checkedAccount(uid, claims.validSince, 'INVALID_CUSTOM_TOKEN')
    return this.#update(uid, {lastLoginAt: Date.now()})
  }

  /**
   * The tokens that a client stores: one is valid for an hour, the other renews it. Both contain the time of the
   * sign-in.
   */
  session(account: Account, signedInAt: unknown = Date.now() / 1000) {
    const {uid, email, validSince, madeFor} = account
    const idToken = this.#tokens.sign('id', {
      sub: uid,
      user_id: uid,
      validSince,
      ...(email && {email, email_verified: hasConfirmedEmail(account)}),
      ...(madeFor && {school: madeFor.school}),
      // With a fraction of a second, so that it identifies the device that has signed in.
      auth_time: signedInAt,
      iat: inSeconds(0),
      exp: inSeconds(hour),
      firebase: {sign_in_provider: email ? 'password' : 'custom'},
    })
    const refreshToken = this.#tokens.sign('refresh', {uid, validSince, signedInAt})
    return {idToken, refreshToken, expiresIn: String(hour)}
  }

  refresh(token: string) {
    const {uid, validSince, signedInAt} = this.#tokens.read('refresh', token) ?? {}
    const account = this.#checkedAccount(uid, validSince)
    return {...this.session(account, signedInAt), uid: account.uid}
  }

  /** The user that a token belongs to. Null if the token is invalid. */
  userOf(idToken: string): User | null {
    const claims = this.#tokens.read('id', idToken)
    const account = claims && this.byID(String(claims.sub))
    if (!account || account.validSince !== claims.validSince) return null
    return {uid: account.uid, email: account.email, claims}
  }

  /**
   * The account that a token belongs to. Throws if the token is invalid, or if `signedInRecently` is required and the
   * sign-in is too old. Changes of the credentials require that.
   */
  accountOf(idToken: string, {signedInRecently = false} = {}): Account {
    const {sub, validSince, auth_time: signedInAt} = this.#tokens.read('id', idToken) ?? {}
    const account = this.#checkedAccount(sub, validSince)
    if (signedInRecently && Number(signedInAt) * 1000 < Date.now() - recentSignIn) {
      throw new AccountError('CREDENTIAL_TOO_OLD_LOGIN_AGAIN')
    }
    return account
  }

  /** A code to set a new password. It works once and for an hour. */
  resetCode({uid, validSince}: Account): string {
    return this.#tokens.sign('reset', {uid, validSince, exp: inSeconds(hour)})
  }

  accountToReset(code: string): Account {
    const {uid, validSince} = this.#tokens.read('reset', code) ?? {}
    return this.#checkedAccount(uid, validSince, 'INVALID_OOB_CODE')
  }

  resetPassword(code: string, password: string): Promise<Account> {
    const account = this.accountToReset(code)
    return this.change(account, {password, ...withConfirmedEmail(account)})
  }

  /** Calls `end` when this user's token becomes invalid. The returned function cancels that. */
  whileValid(user: User, end: () => void): () => void {
    const connection = {user, end}
    const timer = setTimeout(end, Number(user.claims.exp) * 1000 - Date.now())
    this.#connections.add(connection)
    return () => {
      clearTimeout(timer)
      this.#connections.delete(connection)
    }
  }

  /**
   * Changes an account and makes all its earlier sessions and mailed links invalid. Only the device that asked for the
   * change stays signed in.
   */
  #updateAndSignOut({uid, validSince}: Account, fields: Partial<Account>, requester?: User | null): Account {
    const changed = this.#update(uid, {...fields, validSince: Math.max(Date.now(), validSince + 1)})
    this.#endSessions(uid, requester)
    return changed
  }

  #endSessions(uid: string, requester?: User | null): void {
    for (const connection of [...this.#connections].filter(({user}) => user.uid === uid)) {
      const isOwn = connection.user.claims.auth_time === requester?.claims.auth_time
      if (isOwn) setTimeout(() => this.#connections.has(connection) && connection.end(), tokenHandover).unref()
      else connection.end()
    }
  }

  /**
   * The account, if a token with this `validSince` is still valid. Throws otherwise. The error code for sessions must
   * be `TOKEN_EXPIRED`: with another one, clients would keep the invalid session.
   */
  #checkedAccount(uid: unknown, validSince: unknown, errorCode = 'TOKEN_EXPIRED'): Account {
    const account = typeof uid === 'string' ? this.byID(uid) : null
    if (!account || account.validSince !== validSince) throw new AccountError(errorCode)
    return account
  }

  #checkedNewEmail(email: string, {uid}: Account): string {
    const newEmail = checkedEmail(email)
    if ((this.#uids.get(newEmail) ?? uid) !== uid) throw new AccountError('EMAIL_EXISTS')
    return newEmail
  }

  #update(uid: string, fields: Partial<Account>): Account {
    if (Object.values(fields).some(value => String(value).length > maxLength))
      throw new AccountError('INVALID_ARGUMENT')
    const previousEmail = this.byID(uid)?.email
    this.#records.update(
      Object.fromEntries(Object.entries(fields).map(([name, value]) => [`accounts/${uid}/${name}`, value])),
    )
    const account = this.byID(uid) as Account
    if (previousEmail) this.#uids.delete(previousEmail)
    if (account.email) this.#uids.set(account.email, uid)
    return account
  }
}

/** Whether the account's owner has confirmed its current e-mail address. */
export const hasConfirmedEmail = ({email, owner}: Account) => email !== '' && email === owner
const withConfirmedEmail = ({email}: Account) => ({owner: email, madeFor: null})
const withoutPassword = {salt: '', passwordHash: ''}

const inSeconds = (seconds: number) => Math.floor(Date.now() / 1000) + seconds

function newAccount(uid = newUserID()): Account {
  const now = Date.now()
  const emptyFields = {email: '', displayName: '', photoUrl: ''}
  return {uid, ...emptyFields, ...withoutPassword, createdAt: now, lastLoginAt: now, validSince: now}
}

const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'
const newUserID = () => Array.from({length: 28}, () => letters[randomInt(letters.length)]).join('')

/** Hashes a new password. The hash is slow on purpose, so that trying many passwords takes long. */
export async function hashPassword(password: string) {
  if (password.length < 6) throw new AccountError('WEAK_PASSWORD : Password should be at least 6 characters')
  const salt = newSecret()
  return {salt, passwordHash: (await derive(password, salt, 32)).toString('base64')}
}

/**
 * Whether this is exactly one plain e-mail address. Commas and brackets are refused: with them, a mail server could
 * find another address in the text.
 */
export const isEmail = (text: string) =>
  text.length <= 254 &&
  /^[\p{L}\p{M}\p{N}.!#$%&'*+/=?^_`{|}~-]+@[\p{L}\p{M}\p{N}-]+(\.[\p{L}\p{M}\p{N}-]+)+$/u.test(text)

export function checkedEmail(email: string): string {
  if (!isEmail(email)) throw new AccountError('INVALID_EMAIL')
  return email.toLowerCase()
}
