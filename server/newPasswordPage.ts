import {AccountError, type Accounts, hasConfirmedEmail} from './accounts.ts'
import {html} from './html.ts'
import {type Reply, type Request, readForm} from './http.ts'
import {page} from './page.ts'

/**
 * For people who have just confirmed for the first time that an account is theirs. Others may have edited its profile
 * before.
 */
export const profileReviewHint = html`<p>Please look over your profile in the app, too: text messages go to the phone number that stands there.</p>`

/** The page that the link in a password reset mail opens. */
export const newPasswordPage =
  (accounts: Accounts) =>
  async (request: Request): Promise<Reply> => {
    const form = request.method === 'POST' ? await readForm(request) : request.query
    const code = form.get('code') ?? ''
    try {
      const account = accounts.accountToReset(code)
      if (request.method !== 'POST') return passwordForm(account.email, code)
      await accounts.resetPassword(code, form.get('password') ?? '')
      return page(
        'Your new password is set',
        // `account` was read before the reset, since the reset itself confirms the e-mail address.
        html`<p>You can sign in with it now.</p>${!hasConfirmedEmail(account) && profileReviewHint}`,
      )
    } catch (error) {
      if (!(error instanceof AccountError)) throw error
      if (error.message.startsWith('WEAK'))
        return page('Too short', html`<p>Go back and take at least 6 characters.</p>`, 400)
      return page('This link no longer works', html`<p>Ask for a new one in the app.</p>`, 400)
    }
  }

const passwordForm = (email: string, code: string) =>
  page(
    'Set a new password',
    html`<p>For ${email}</p>
    <form method="post">
      <input type="hidden" name="code" value="${code}">
      <input type="password" name="password" placeholder="New password" aria-label="New password" minlength="6" autocomplete="new-password" required autofocus>
      <button>Save</button>
    </form>`,
  )
