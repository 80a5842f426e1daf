import {randomInt, scrypt} from 'node:crypto'
import {promisify} from 'node:util'
import {checkKey} from './database/keys.ts'
import type {Tree} from './database/tree.ts'
import {type Claims, isSame, newSecret, secretAt, Tokens} from './tokens.ts'

type SchoolPerson = {school: number; person: number}

export type Account = {
  uid: string
  /** Empty for people who came with a custom token. */
  email: string
  /**
   * The address from which something that was mailed has come back last: an address proves nothing before. With another
   * owner ends all that opened the account: passwords, sign-ins, phones, and what ties it to a school.
   */
  owner?: string
  /** For whom a school has made it, as long as it has no owner. */
  madeFor?: SchoolPerson | null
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

type Fields = Partial<Pick<Account, 'uid' | 'owner' | 'madeFor' | 'displayName' | 'photoUrl'>> & {
  email?: string
  password?: string
}

/** What somebody has open, and how it ends. */
type Open = {user: User; end: () => void}

/** A refusal in the words that the authentication client knows. */
export class AccountError extends Error {}

const derive = promisify<string, string, number, Buffer>(scrypt)
const hour = 3600
const recently = 5 * 60 * 1000
/** Of an address, a name or the address of a picture. */
const longest = 2000
/** The device that changes a sign-in may take this long to show the token it got for that. */
const handover = 10_000

/** Everybody who can sign in. Passwords are kept only as salted hashes. */
export class Accounts {
  readonly #records: Tree
  readonly #tokens: Tokens
  readonly #uids = new Map<string, string>()
  readonly #open = new Set<Open>()

  constructor(records: Tree) {
    this.#records = records
    this.#tokens = new Tokens(secretAt(records, 'secret'))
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

  async create({uid, email, password, ...others}: Fields, hash = hashed): Promise<Account> {
    if (!email) throw new AccountError('MISSING_EMAIL')
    if (!password) throw new AccountError('MISSING_PASSWORD')
    const secret = await hash(password)
    const account = newAccount(uid)
    return this.#write(account.uid, {...account, ...others, ...secret, email: this.#freeAddress(email, account)})
  }

  /** `by` is who asks for it. Whoever follows a link from a mail isn't signed in. */
  async change(account: Account, {email, password, ...others}: Omit<Fields, 'uid'>, by?: User | null) {
    const secret = password === undefined ? {} : await hashed(password)
    // Meanwhile the account may have got another password, or have gone.
    this.#unchanged(account.uid, account.validSince)
    const address = email === undefined ? account.email : this.#freeAddress(email, account)
    const fields = {...others, ...secret, email: address}
    const isSame = password === undefined && address === account.email
    return isSame ? this.#write(account.uid, fields) : this.#renew(account, fields, by)
  }

  /**
   * Whoever has followed the link of a mail owns the account, alone: its password ends, which anybody may have chosen, or
   * who had the address before.
   */
  own(account: Account): void {
    this.#renew(account, {...ownedBy(account), ...withoutPassword})
  }

  /** The school that has made it has lost it. Whoever reads its mails gets in. */
  release(account: Account): void {
    this.#renew(account, {madeFor: null, ...withoutPassword})
  }

  /** An account without a password, for somebody of a school. */
  createFor(email: string, madeFor: SchoolPerson): Account {
    const account = newAccount()
    return this.#write(account.uid, {...account, email: this.#freeAddress(email, account), madeFor})
  }

  /** Gives it this address, or none where that is somebody else's, or no address at all. */
  correct(account: Account, email: string): void {
    this.#renew(account, {email: isAddress(email) && !this.byEmail(email) ? email.toLowerCase() : ''})
  }

  remove({uid, email}: Account): void {
    this.#records.update({[`accounts/${uid}`]: null})
    this.#uids.delete(email)
    this.#end(uid)
  }

  async signIn(email: string, password: string): Promise<Account> {
    const account = this.byEmail(checkedEmail(email))
    if (!account) throw new AccountError('EMAIL_NOT_FOUND')
    if (password === '') throw new AccountError('MISSING_PASSWORD')
    const given = await derive(password, account.salt, 32)
    const right = Buffer.from(account.passwordHash, 'base64')
    if (!isSame(given, right)) throw new AccountError('INVALID_PASSWORD')
    this.#unchanged(account.uid, account.validSince, 'INVALID_PASSWORD')
    return this.#write(account.uid, {lastLoginAt: Date.now()})
  }

  /** Signs this person in. The account comes first: without its address nobody can join an app. */
  customToken(uid: string): string {
    return this.#tokens.sign('custom', {uid, validSince: this.byID(uid)?.validSince, exp: inSeconds(hour)})
  }

  /** As at a hosted project, whoever has no account yet gets one without an address. */
  signInWithCustomToken(token: string): Account {
    const claims = this.#tokens.read('custom', token)
    if (!claims) throw new AccountError('INVALID_CUSTOM_TOKEN')
    const uid = String(claims.uid)
    if (claims.validSince === undefined && !this.byID(uid)) return this.#write(uid, newAccount(uid))
    this.#unchanged(uid, claims.validSince, 'INVALID_CUSTOM_TOKEN')
    return this.#write(uid, {lastLoginAt: Date.now()})
  }

  /** What the client keeps: a token for an hour, and one that brings new ones. The time of the sign-in stays in both. */
  session(account: Account, signedInAt: unknown = Date.now() / 1000) {
    const {uid, email, validSince, madeFor} = account
    const idToken = this.#tokens.sign('id', {
      sub: uid,
      user_id: uid,
      validSince,
      ...(email && {email, email_verified: isOwned(account)}),
      ...(madeFor && {school: madeFor.school}),
      // Its milliseconds tell one device from another.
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
    const account = this.#unchanged(uid, validSince)
    return {...this.session(account, signedInAt), uid: account.uid}
  }

  /** Who a token speaks for, or null when it doesn't count. */
  userOf(idToken: string): User | null {
    const claims = this.#tokens.read('id', idToken)
    const account = claims && this.byID(String(claims.sub))
    if (!account || account.validSince !== claims.validSince) return null
    return {uid: account.uid, email: account.email, claims}
  }

  /** The account a token speaks for. To change who can sign in, people must have signed in a short time ago. */
  accountOf(idToken: string, {signedInRecently = false} = {}): Account {
    const {sub, validSince, auth_time: signedInAt} = this.#tokens.read('id', idToken) ?? {}
    const account = this.#unchanged(sub, validSince)
    if (signedInRecently && Number(signedInAt) * 1000 < Date.now() - recently) {
      throw new AccountError('CREDENTIAL_TOO_OLD_LOGIN_AGAIN')
    }
    return account
  }

  /** Lets whoever holds it set a new password, once and within an hour. */
  resetCode({uid, validSince}: Account): string {
    return this.#tokens.sign('reset', {uid, validSince, exp: inSeconds(hour)})
  }

  accountToReset(code: string): Account {
    const {uid, validSince} = this.#tokens.read('reset', code) ?? {}
    return this.#unchanged(uid, validSince, 'INVALID_OOB_CODE')
  }

  resetPassword(code: string, password: string): Promise<Account> {
    const account = this.accountToReset(code)
    return this.change(account, {password, ...ownedBy(account)})
  }

  /** Calls `end` when this person's token stops counting, until the returned function is called. */
  whileValid(user: User, end: () => void): () => void {
    const open = {user, end}
    const timer = setTimeout(end, Number(user.claims.exp) * 1000 - Date.now())
    this.#open.add(open)
    return () => {
      clearTimeout(timer)
      this.#open.delete(open)
    }
  }

  /** Ends all sign-ins and links of before. Whoever asked for the change stays signed in where they did. */
  #renew({uid, validSince}: Account, fields: Partial<Account>, by?: User | null): Account {
    const changed = this.#write(uid, {...fields, validSince: Math.max(Date.now(), validSince + 1)})
    this.#end(uid, by)
    return changed
  }

  #end(uid: string, by?: User | null): void {
    for (const open of [...this.#open].filter(({user}) => user.uid === uid)) {
      const isOwn = open.user.claims.auth_time === by?.claims.auth_time
      if (isOwn) setTimeout(() => this.#open.has(open) && open.end(), handover).unref()
      else open.end()
    }
  }

  /** The account, if what was signed for it then still counts. Clients forget a sign-in only at the usual refusal. */
  #unchanged(uid: unknown, validSince: unknown, refusal = 'TOKEN_EXPIRED'): Account {
    const account = typeof uid === 'string' ? this.byID(uid) : null
    if (!account || account.validSince !== validSince) throw new AccountError(refusal)
    return account
  }

  #freeAddress(email: string, {uid}: Account): string {
    const address = checkedEmail(email)
    if ((this.#uids.get(address) ?? uid) !== uid) throw new AccountError('EMAIL_EXISTS')
    return address
  }

  #write(uid: string, fields: Partial<Account>): Account {
    if (Object.values(fields).some(value => String(value).length > longest)) throw new AccountError('INVALID_ARGUMENT')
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

/** Whether its present address is that of its owner. */
export const isOwned = ({email, owner}: Account) => email !== '' && email === owner
const ownedBy = ({email}: Account) => ({owner: email, madeFor: null})
const withoutPassword = {salt: '', passwordHash: ''}

const inSeconds = (seconds: number) => Math.floor(Date.now() / 1000) + seconds

function newAccount(uid = newUserID()): Account {
  const now = Date.now()
  const nothing = {email: '', displayName: '', photoUrl: ''}
  return {uid, ...nothing, ...withoutPassword, createdAt: now, lastLoginAt: now, validSince: now}
}

const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'
const newUserID = () => Array.from({length: 28}, () => letters[randomInt(letters.length)]).join('')

/** Slow, so that guessing is. */
export async function hashed(password: string) {
  if (password.length < 6) throw new AccountError('WEAK_PASSWORD : Password should be at least 6 characters')
  const salt = newSecret()
  return {salt, passwordHash: (await derive(password, salt, 32)).toString('base64')}
}

export const isAddress = (text: string) => /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/.test(text)

export function checkedEmail(email: string): string {
  if (!isAddress(email)) throw new AccountError('INVALID_EMAIL')
  return email.toLowerCase()
}
