import type {ServerContext} from './api/contract.ts'
import {consentRequestAt, countWrongNumber, giveConsent} from './api/partner/ownAccount.ts'
import {html} from './html.ts'
import {type Reply, type Request, readForm} from './http.ts'
import {profileReviewHint} from './newPasswordPage.ts'
import {page} from './page.ts'
import {fullName} from './wrenfield/school.ts'

/**
 * The page where users allow that their account at the school signs them in to the app. A mailed link leads here.
 * Opening the page changes nothing, since mail programs open links by themselves. Only sending its form does.
 */
export const schoolSignInConsentPage =
  (context: ServerContext) =>
  async (request: Request): Promise<Reply> => {
    const consentRequest = consentRequestAt(context, request.query)
    if (!consentRequest)
      return page('This link no longer works', html`<p>Sign in to the app again to get a new one.</p>`, 400)
    if (request.method !== 'POST') return consentForm(consentRequest)
    const number = (await readForm(request)).get('number')
    if (number?.trim() !== consentRequest.number) {
      countWrongNumber(context, consentRequest)
      return page('The app shows another number', html`<p>Go back and enter that one.</p>`, 400)
    }
    const passwordState = giveConsent(context, consentRequest)
    return page(
      'Thank you',
      html`<p>Now sign in to the app with your school’s account again.</p>
      ${passwordState === 'ended' && html`<p>Your former password no longer works. To have a new one, tap “Forgot password?” where you log in.</p>${profileReviewHint}`}
      ${passwordState === 'kept' && html`<p>Your password stays as it is. If you don’t know it, somebody else may: tap “Forgot password?” where you log in to set your own.</p>`}`,
    )
  }

const consentForm = ({school, person, account}: NonNullable<ReturnType<typeof consentRequestAt>>) =>
  page(
    'Was it you who signed in?',
    html`<p>Whoever signs in with the account that ${school.name} has for ${fullName(person)} gets into yours, ${account.email}, and all apps that you are in. Agree only if that was you.</p>
    <form method="post">
      <label>The number that the app has shown you <input name="number" inputmode="numeric" autocomplete="off" required></label>
      <button>Yes, it was me</button>
    </form>`,
  )
