import {html} from '../html.ts'
import {errorMessage, field, pageLayout} from './layout.ts'
import {updateAccount} from './store.ts'
import {type Page, textIn} from './visit.ts'

/** The page on which a payments admin enters the organisation's name, e-mail and address. This switches payments on. */
export const onboardingPage: Page = {
  render({seller: {account}, query}, values, error) {
    const {charges_enabled: isComplete, email, business_profile: {name, support_address: address} = {}} = account
    if (query.has('done')) {
      return pageLayout(
        'All set',
        name,
        html`<p role="status">Payments are switched on. You can close this page now.</p>`,
      )
    }
    const value = (key: string, stored?: string) => values?.get(key) ?? stored
    return pageLayout(
      isComplete ? 'Your account' : 'Take payments',
      isComplete
        ? 'What you change here is on every invoice from now on.'
        : 'Tell your payers who you are. It takes a minute.',
      html`${errorMessage(error)}
<section><form method="post">
  ${field('Name of your organization', {name: 'name', value: value('name', name), autocomplete: 'organization'})}
  ${field('E-mail', {name: 'email', type: 'email', value: value('email', email), autocomplete: 'email'})}
  <div class="pair">
    ${field('City', {name: 'city', value: value('city', address?.city), autocomplete: 'address-level2'})}
    ${field('State', {name: 'state', value: value('state', address?.state), autocomplete: 'address-level1'})}
  </div>
  <button>${isComplete ? 'Save' : 'Finish'}</button>
</form></section>`,
    )
  },
  submit({seller}, form) {
    const text = (name: string) => textIn(form, name)
    updateAccount(seller, {
      email: text('email'),
      business_profile: {name: text('name'), support_address: {city: text('city'), state: text('state')}},
      charges_enabled: true,
      payouts_enabled: true,
    })
    seller.api.onAccountReady(seller.account.appID)
    return '?done'
  },
}
