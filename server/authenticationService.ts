import {type Account, AccountError, type Accounts, checkedEmail, hasConfirmedEmail} from './accounts.ts'
import type {OutboxMessage} from './api/contract.ts'
import {json, type Reply, type Request, readForm, readJSON} from './http.ts'

type Body = Record<string, unknown>
type Answer = object | Promise<object>

const text = (value: unknown) => (typeof value === 'string' ? value : '')

/**
 * The authentication service: one function for each call of its client. Links in e-mails always lead to `serverOrigin`.
 * The origin of the request can't be used for them, since the caller can set it to any address.
 */
export function authenticationService(
  accounts: Accounts,
  send: (message: OutboxMessage) => void,
  serverOrigin: string,
) {
  const calls: Record<string, (body: Body) => Answer> = {
    async signUp({email, password, displayName}) {
      const fields = {email: text(email), password: text(password), displayName: text(displayName)}
      return signInReply(await accounts.create(fields))
    },
    async signInWithPassword({email, password}) {
      return {...signInReply(await accounts.signIn(text(email), text(password))), registered: true}
    },
    signInWithCustomToken({token}) {
      const account = accounts.signInWithCustomToken(text(token))
      return {...accounts.session(account), isNewUser: account.createdAt === account.lastLoginAt}
    },
    lookup({idToken}) {
      return {users: [profileOf(accounts.accountOf(text(idToken)))]}
    },
    async update({idToken, email, password, displayName, photoUrl}) {
      const isCredentialChange = email !== undefined || password !== undefined
      const account = accounts.accountOf(text(idToken), {signedInRecently: isCredentialChange})
      const requester = accounts.userOf(text(idToken))
      const changes = Object.entries({email, password, displayName, photoUrl}).filter(
        ([, value]) => value !== undefined,
      )
      const fields = Object.fromEntries(changes.map(([key, value]) => [key, text(value)]))
      const changed = await accounts.change(account, fields, requester)
      return {...profileOf(changed), ...(isCredentialChange && accounts.session(changed, requester?.claims.auth_time))}
    },
    delete({idToken}) {
      accounts.remove(accounts.accountOf(text(idToken), {signedInRecently: true}))
      return {}
    },
    sendOobCode({requestType, email}) {
      if (requestType !== 'PASSWORD_RESET') throw new AccountError('OPERATION_NOT_ALLOWED')
      const account = accounts.byEmail(checkedEmail(text(email)))
      if (!account) throw new AccountError('EMAIL_NOT_FOUND')
      send({
        kind: 'email',
        to: account.email,
        subject: 'Set a new password',
        text: 'Follow this link to set a new password. It works once, within an hour. If you did not ask for it, you need not do anything.',
        link: `${serverOrigin}/local/new-password?code=${accounts.resetCode(account)}`,
      })
      return {email: account.email}
    },
    async resetPassword({oobCode, newPassword}) {
      const account = accounts.accountToReset(text(oobCode))
      if (newPassword !== undefined) await accounts.resetPassword(text(oobCode), text(newPassword))
      return {email: account.email, requestType: 'PASSWORD_RESET'}
    },
    createAuthUri({identifier}) {
      const registered = accounts.byEmail(text(identifier)) !== null
      return {registered, signinMethods: registered ? ['password'] : []}
    },
  }

  const signInReply = (account: Account) => ({...profileOf(account), ...accounts.session(account)})

  return async (request: Request): Promise<Reply> => {
    try {
      if (request.path.startsWith('/securetoken')) {
        const form = await readForm(request)
        const {idToken, refreshToken, expiresIn, uid} = accounts.refresh(form.get('refresh_token') ?? '')
        return json({
          access_token: idToken,
          id_token: idToken,
          refresh_token: refreshToken,
          expires_in: expiresIn,
          user_id: uid,
        })
      }
      const name = request.path.split('accounts:')[1] ?? ''
      const call = Object.hasOwn(calls, name) ? calls[name] : undefined
      if (!call) throw new AccountError('OPERATION_NOT_ALLOWED')
      return json(await call(await readJSON(request)))
    } catch (error) {
      if (!(error instanceof AccountError)) throw error
      return json({error: {code: 400, message: error.message}}, 400)
    }
  }
}

function profileOf(account: Account) {
  const {uid, email, displayName, photoUrl, createdAt, lastLoginAt} = account
  const names = {...(displayName && {displayName}), ...(photoUrl && {photoUrl})}
  const byPassword = {providerId: 'password', rawId: email, federatedId: email, email, ...names}
  return {
    localId: uid,
    ...(email && {email}),
    emailVerified: hasConfirmedEmail(account),
    ...names,
    providerUserInfo: email ? [byPassword] : [],
    createdAt: String(createdAt),
    lastLoginAt: String(lastLoginAt),
  }
}
