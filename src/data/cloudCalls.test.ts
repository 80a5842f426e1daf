import {setDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {NoResponseError} from '#/core/outcomes'
import type {InvoiceItem, OrderedProduct} from '#/core/paymentRequests'
import {build} from '#build/build'
import * as feeds from './activityFeeds'
import * as ai from './ai'
import * as chats from './chats'
import * as commerce from './commerce'
import * as codes from './enteredCodes'
import * as answers from './formOutbox'
import * as invitations from './invitations'
import * as invoices from './invoices'
import * as newApps from './newApps'
import * as partner from './partner'
import * as payers from './payers'
import * as history from './paymentHistory'
import * as portals from './portals'
import * as products from './products'
import * as pushes from './scheduledPushes'
import {fetchAPIVersion, triggerForgemill} from './staff'
import * as subscriptions from './subscriptions'
import * as tasks from './tasks'
import * as textsAndCalls from './textsAndCalls'
import {triggerWelcomeEmail} from './welcomeEmail'

const staff = build.superAdminUserIDs[0] ?? ''
const mockGetToken = async (isForced: boolean) => (isForced ? 'new-token' : 'kept-token')
let mockUser: {uid: string; getIdToken: typeof mockGetToken} | null
const mockStored: Record<string, unknown> = {
  [`/apps/maple/users/${staff}/`]: {firstName: 'Nora', lastName: 'Whitfield', email: 'nora@example.org'},
  [`/apps/maple/users/${staff}/firstName`]: 'Nora',
  [`/apps/maple/users/${staff}/lastName`]: 'Whitfield',
}
let mockEncryptedPassword: string | false

jest.mock('./backend', () => ({baseAPIRoute: () => 'http://127.0.0.1/api'}))
jest.mock('./signIn', () => ({
  getUser: () => mockUser,
  getUserID: () => mockUser?.uid,
  refreshIDToken: async () => {
    if (!mockUser) throw new Error('Nobody is signed in.')
    return mockUser.getIdToken(true)
  },
}))
jest.mock('./serverTime', () => ({serverTime: () => new Date()}))
jest.mock('./files', () => ({getMediaURLAsync: async () => 'https://files.example.org/logo.png'}))
jest.mock('#/core/rsa', () => ({rsaEncrypt: async () => mockEncryptedPassword}))
jest.mock('./records', () => ({
  live: () => [],
  newKey: () => 'phone1',
  anytime: {merge: async () => {}},
  read: async (path: string) => mockStored[path] ?? null,
  readWithout: async (path: string) => mockStored[path] ?? {},
  readChildrenWith: async () => null,
}))

type SentRequest = {endpoint: string; method?: string; token?: string; body?: unknown}
let sent: SentRequest[]
/** Endpoints that were called with an idempotency key. */
let endpointsWithKey: string[]
let reply: string
let status: number

afterEach(() => jest.restoreAllMocks())

beforeEach(() => {
  setDatabaseAppID('maple')
  mockUser = {uid: staff, getIdToken: mockGetToken}
  mockEncryptedPassword = 'sealed'
  sent = []
  endpointsWithKey = []
  status = 200
  reply = '{"success": true, "schoolID": 7}'
  jest.spyOn(global, 'fetch').mockImplementation(async (address, {method, headers, body} = {}) => {
    const endpoint = String(address).split('/api/')[1] ?? ''
    if (new Headers(headers).has('Idempotency-Key')) endpointsWithKey.push(endpoint)
    sent.push({
      endpoint,
      method,
      token: new Headers(headers).get('Authorization') ?? undefined,
      body: typeof body === 'string' ? JSON.parse(body) : undefined,
    })
    return new Response(reply, {status})
  })
})

type Call = [endpoint: string, call: () => Promise<unknown>, fields?: object]

const noon = new Date(2027, 2, 9, 12)
const comment = {message: 'Lovely'}
const invoiceItems: InvoiceItem[] = [{type: 'custom', amount: 950, description: 'Trip'}]
const subscriptionItems: OrderedProduct[] = [{type: 'product', priceId: 'price1', quantity: 2}]
const notification = {title: 'Snow day', body: null}
/** `appIsWithinVantilo` is true if the request comes from a build with many apps. */
const sentNotification = {...notification, databaseAppID: 'maple', appIsWithinVantilo: true}
const coupon = {name: 'Siblings', type: 'percent', value: 10, duration: 'forever', currency: 'usd'} as const
/** Default fields of requests that the API forwards to the school service. */
const proxy = {
  method: 'get',
  jsonBody: null,
  appendSchoolID: true,
  prependSchoolID: false,
  paramStringToAppend: '',
  returnAsJSON: true,
}
const children = '/api/v1/children'

/** Requests with authentication and the current app's id. */
const authenticated: Call[] = [
  ['get-anonymized-users', () => invitations.fetchAllUsersAnonymized()],
  [
    'send-invitations',
    () =>
      invitations.sendInvitationEmails(
        {emails: ['ada@example.org', 'ben@example.org'], message: 'Join us'},
        'invitations',
      ),
    {
      senderName: 'Nora Whitfield',
      senderEmail: 'nora@example.org',
      commaSeparatedEmails: 'ada@example.org,ben@example.org',
      message: 'Join us',
      appStoreInfo: expect.objectContaining({appName: 'Vantilo'}),
      logoURL: 'https://files.example.org/logo.png',
      webLink: 'https://app.example.org?app=maple',
    },
  ],
  ['add-portal-for-all-users', () => portals.addPortalForAllUsers('menu'), {portalID: 'menu', index: null}],
  ['add-portal-for-all-users', () => portals.addPortalForAllUsers('menu', 0), {portalID: 'menu', index: 0}],

  // `undefined`: the notification replaces no scheduled one. `null`: the signed-in user schedules it.
  ['send-push-notification', () => pushes.sendPushNotification(notification, undefined, 'push'), sentNotification],
  [
    'create-scheduled-notification',
    () => pushes.schedulePushNotification(notification, noon, null, undefined, 'push'),
    {timestamp: noon.toISOString(), schedulerUserID: staff, notification: sentNotification},
  ],
  ['delete-scheduled-event', () => pushes.deleteScheduledEvent('event1'), {eventID: 'event1'}],
  ['delete-all-scheduled-notifications', () => pushes.deleteAllScheduledPushNotifications()],
  [
    'post-chat-message',
    () => chats.postChatMessage('chat1', 'Thanks!', 'entry1', 'Bake sale'),
    {
      title: 'Nora Whitfield (Re: Bake sale)',
      overwriteTitle: false,
      message: 'Thanks!',
      chatID: 'chat1',
      notificationKey: 'entry1',
      appIsWithinVantilo: true,
    },
  ],
  [
    'post-chat-message',
    () => chats.postChatMessage('chat1', 'Thanks!'),
    {title: 'Nora Whitfield', overwriteTitle: false, message: 'Thanks!', chatID: 'chat1', appIsWithinVantilo: true},
  ],

  [
    'post-activity-feed-post',
    () => feeds.postToActivityFeed('feed1', 'news', {...comment, allowRSVP: true}, 'post'),
    {activityFeedID: 'feed1', portalID: 'news', post: {...comment, allowRSVP: true}, appIsWithinVantilo: true},
  ],
  [
    'post-activity-feed-comment',
    () => feeds.postCommentToActivityFeed('feed1', 'post1', 'news', comment, 'comment'),
    {activityFeedID: 'feed1', postID: 'post1', portalID: 'news', comment, appIsWithinVantilo: true},
  ],
  [
    'delete-activity-feed-post',
    () => feeds.deleteActivityFeedPost('feed1', 'post1'),
    {activityFeedID: 'feed1', postID: 'post1'},
  ],
  [
    'delete-activity-feed-comment',
    () => feeds.deleteActivityFeedComment('feed1', 'post1', 'comment1'),
    {activityFeedID: 'feed1', postID: 'post1', commentID: 'comment1'},
  ],
  [
    'post-form-response',
    () => answers.postFormResponse('trip', {q1: {answer: 'Yes', question: {inputType: 'text'}}}, {title: 'Trip'}),
    {formID: 'trip', answers: {q1: {answer: 'Yes', question: {inputType: 'text'}}}},
  ],

  [
    'send-text-messages-and-phone-calls',
    () => textsAndCalls.sendTextsAndCalls(['5550001', '5550002'], 'Snow day', true, false, 'texts'),
    {commaSeparatedPhoneNumbers: '5550001,5550002', message: 'Snow day', shouldText: true, shouldCall: false},
  ],
  [
    'send-text-messages-and-phone-calls',
    () => textsAndCalls.sendTextsAndCalls(undefined, 'Snow day', false, true, 'texts'),
    {commaSeparatedPhoneNumbers: '', message: 'Snow day', shouldText: false, shouldCall: true},
  ],
  ['update-phone-credits', () => textsAndCalls.superAdminUpdatePhoneCredits(500), {credits: 500}],
  [
    'create-checkout-session-to-buy-phone-credits',
    () => textsAndCalls.createStripeCheckoutSessionToBuyPhoneCredits(),
    {credits: 1000},
  ],
  [
    'add-task-for-all-users',
    () => tasks.addTaskForAllUsers('registerForGroups'),
    {task: 'registerForGroups', type: 'todo'},
  ],

  ['stripe-create-connected-account', () => commerce.createStripeConnectedAccount()],
  ['stripe-create-connected-account-link', () => commerce.createStripeConnectedAccountLink()],
  ['stripe-connected-account-create-account-session', () => commerce.stripeConnectedAccountSessionClientSecret()],
  ['stripe-fetch-connected-account', () => commerce.fetchStripeConnectedAccount()],
  [
    'stripe-connected-account-update-transaction-service-fees-and-discounts',
    () => commerce.stripeConnectedAccountUpdateServiceFeesAndDiscounts({serviceFee: {enabled: true, percent: 0.03}}),
    {serviceFee: {enabled: true, percent: 0.03}, achDiscount: {}},
  ],
  ['update-commerce-vantilo-fees', () => commerce.stripeConnectedAccountUpdateVantiloFees(), {vantiloFees: {}}],
  [
    'stripe-connected-account-calculate-transaction-fees',
    () => commerce.stripeConnectedAccountCalculateTransactionFees(950),
    {amount: 950},
  ],

  ['stripe-connected-account-fetch-products', () => products.fetchStripeConnectedAccountProducts()],
  [
    'stripe-connected-account-create-product',
    () => products.stripeConnectedAccountCreateProduct({name: 'Lunch'}),
    {product: {name: 'Lunch'}},
  ],
  [
    'stripe-connected-account-edit-product',
    () => products.stripeConnectedAccountEditProduct('product1', {active: false}),
    {productID: 'product1', product: {active: false}},
  ],
  [
    'stripe-connected-account-create-checkout-session',
    () => products.stripeConnectedAccountCreateCheckoutSession('product1', {Size: 'L'}),
    {productID: 'product1', questionResponses: {Size: 'L'}},
  ],
  [
    'stripe-connected-account-fetch-checkout-session',
    () => products.stripeConnectedAccountFetchCheckoutSession({checkoutSessionID: 'session1'}),
    {checkoutSessionID: 'session1'},
  ],
  ['stripe-connected-account-fetch-orders', () => products.fetchStripeConnectedAccountOrders()],
  [
    'stripe-connected-account-create-coupon',
    () => products.stripeConnectedAccountCreateCoupon(coupon),
    {couponData: coupon},
  ],
  ['stripe-connected-account-fetch-coupons', () => products.stripeConnectedAccountFetchCoupons()],
  [
    'stripe-connected-account-fetch-coupons',
    () => products.stripeConnectedAccountFetchCoupons({active: true}),
    {active: true},
  ],
  [
    'stripe-connected-account-delete-coupon',
    () => products.stripeConnectedAccountDeleteCoupon('coupon1'),
    {couponId: 'coupon1'},
  ],

  [
    'stripe-connected-account-fetch-customer',
    () => payers.stripeConnectedAccountFetchCustomer(),
    {userID: staff, createCustomerIfDoesntExist: false, expandDefaultPaymentMethod: false},
  ],
  [
    'stripe-connected-account-fetch-customers-default-payment-methods',
    () => payers.stripeConnectedAccountFetchCustomersDefaultPaymentMethods(),
  ],
  [
    'stripe-connected-account-create-customer-portal-session',
    () => payers.stripeConnectedAccountCreateCustomerPortalSession(),
    {stripeCustomerID: null, flowType: null},
  ],

  [
    'stripe-connected-account-fetch-invoices',
    () => invoices.stripeConnectedAccountFetchAllInvoices(),
    {unpaidOnly: false, paidOnly: false, stripeCustomerID: null, subscriptionID: null, wfChildID: null, limit: null},
  ],
  [
    'stripe-connected-account-fetch-invoice',
    () => invoices.stripeConnectedAccountFetchInvoice('invoice1'),
    {invoiceID: 'invoice1'},
  ],
  [
    'stripe-connected-account-create-invoice',
    () => invoices.stripeConnectedAccountCreateInvoice('nora', invoiceItems, [], {wfChildID: 5, discounts: []}, 'bill'),
    {userID: 'nora', invoiceItems, productItems: [], wfChildID: 5, discounts: []},
  ],
  [
    'stripe-connected-account-pay-invoice',
    () => invoices.stripeConnectedAccountPayInvoice({invoiceId: 'invoice1'}),
    {invoiceId: 'invoice1'},
  ],
  [
    'stripe-connected-account-cancel-invoice',
    () => invoices.stripeConnectedAccountCancelInvoice('invoice1'),
    {invoiceId: 'invoice1'},
  ],
  [
    'stripe-connected-account-mark-invoice-paid',
    () => invoices.stripeConnectedAccountMarkInvoicePaid('invoice1'),
    {invoiceId: 'invoice1'},
  ],
  [
    'stripe-connected-account-fetch-payment-history',
    () => history.stripeConnectedAccountFetchPaymentHistory({limit: 5}),
    {stripeCustomerID: null, wfChildID: null, limit: 5, limitMonthsBack: null},
  ],
  ['stripe-connected-account-fetch-invoice-analytics', () => history.stripeConnectedAccountFetchInvoiceAnalytics()],
  ['stripe-connected-account-fetch-charges-analytics', () => history.stripeConnectedAccountFetchChargesAnalytics()],

  [
    'stripe-connected-account-fetch-subscriptions',
    () => subscriptions.stripeConnectedAccountFetchSubscriptions({statuses: ['active'], limit: 0}),
    {statuses: ['active']},
  ],
  [
    'stripe-connected-account-fetch-subscription',
    () => subscriptions.fetchStripeConnectedAccountSubscriptionDetails('sub1'),
    {subscriptionID: 'sub1'},
  ],
  [
    'stripe-connected-account-fetch-upcoming-invoice',
    () => subscriptions.stripeConnectedAccountFetchUpcomingInvoice({subscriptionID: 'sub1'}),
    {stripeCustomerID: null, subscriptionID: 'sub1'},
  ],
  [
    'stripe-connected-account-create-subscription',
    () =>
      subscriptions.stripeConnectedAccountCreateSubscription('nora', subscriptionItems, {trial_period_days: 3}, 'bill'),
    {userID: 'nora', subscriptionItems, trial_period_days: 3},
  ],
  [
    'stripe-connected-account-update-subscription-child',
    () => subscriptions.stripeConnectedAccountUpdateSubscriptionChild('sub1', 5),
    {subscriptionId: 'sub1', wfChildID: 5},
  ],
  [
    'stripe-connected-account-update-subscription-collection-method',
    () => subscriptions.stripeConnectedAccountUpdateSubscriptionCollectionMethod('sub1', 'send_invoice', 14),
    {subscriptionID: 'sub1', collectionMethod: 'send_invoice', daysUntilDue: 14},
  ],
  [
    'stripe-connected-account-update-subscription-collection-method',
    () => subscriptions.stripeConnectedAccountUpdateSubscriptionCollectionMethod('sub1', 'charge_automatically'),
    {subscriptionID: 'sub1', collectionMethod: 'charge_automatically'},
  ],
  [
    'stripe-connected-account-cancel-subscription',
    () => subscriptions.stripeConnectedAccountCancelSubscription('sub1'),
    {subscriptionID: 'sub1'},
  ],

  [
    'wf-authenticate-integration',
    () => partner.wfAuthenticate('office@example.org', 'secret', 'The terms', noon),
    {
      email: 'office@example.org',
      encryptedPassword: 'sealed',
      legalTermsAccepted: 'The terms',
      legalTermsAcceptanceTimestamp: noon.toISOString(),
    },
  ],
  ['get-user-from-invitation-code', () => codes.getUserFromInvitationCode('K7'), {code: 'K7'}],
  // Removes the invitations of a user who has joined without using them.
  [
    'mark-user-invitation-as-unused',
    () => invitations.markUserInvitationAsUnused('nora@example.org'),
    {email: 'nora@example.org'},
  ],
  ['wf-link-user-accounts', () => partner.wfLinkUserAccounts()],
  ['wf-enable-recurring-announcement-listener', () => partner.wfEnableAnnouncementListener()],
  ['wf-authenticated-api-call', () => partner.wfFetchUsers(), {...proxy, endpoint: '/api/v1/users.json'}],
  ['wf-authenticated-api-call', () => partner.wfFetchUser(3), {...proxy, endpoint: '/api/v1/users/3.json'}],
  ['wf-authenticated-api-call', () => partner.wfFetchChildren(), {...proxy, endpoint: `${children}.json`}],
  [
    'wf-authenticated-api-call',
    () => partner.wfFetchChildren({onlyCurrent: true, sessionID: 'all'}),
    {...proxy, endpoint: `${children}.json`, paramStringToAppend: '&only_current=true&session_id=all'},
  ],
  ['wf-authenticated-api-call', () => partner.wfFetchChildDetails(5), {...proxy, endpoint: `${children}/5.json`}],
  [
    'wf-authenticated-api-call',
    () => partner.wfUpdateChildDetails(5),
    {...proxy, endpoint: `${children}/5.json`, method: 'put', jsonBody: '{}'},
  ],
  ['wf-authenticated-api-call', () => partner.wfFetchClassrooms(), {...proxy, endpoint: '/api/v1/classrooms.json'}],
  ['wf-authenticated-api-call', () => partner.wfFetchForms(), {...proxy, endpoint: '/api/v1/forms.json'}],
  [
    'wf-authenticated-api-call',
    () => partner.wfFetchAllClassroomPosts(),
    {...proxy, endpoint: '/classrooms/all/posts.json', appendSchoolID: false, prependSchoolID: true},
  ],
  [
    'wf-authenticated-api-call',
    () => partner.wfPostAnnouncement('Snow day', 'No school'),
    {
      ...proxy,
      endpoint: '/frontend/announcements.json',
      method: 'post',
      jsonBody:
        '{"announcement":{"subject":{"id":"7","type":"School"},"include_staff":true,"title":"Snow day","body":"No school","attachments":[]}}',
      appendSchoolID: false,
      prependSchoolID: true,
    },
  ],
  ['wf-fetch-own-children', () => partner.wfFetchOwnChildren()],
  ['wf-fetch-own-classrooms', () => partner.wfFetchOwnClassrooms()],
  ['wf-fetch-own-child-activity', () => partner.wfFetchOwnChildActivity(5), {childID: 5}],
  ['wf-fetch-own-child-forms', () => partner.wfFetchOwnChildForms(5), {childID: 5}],
  ['wf-fetch-own-child-conference-reports', () => partner.wfFetchOwnChildConferenceReports(5), {childID: 5}],
  [
    'wf-fetch-own-child-daily-tracking',
    () => partner.wfFetchOwnChildDailyTracking(5, '2027-03-08', '2027-03-09'),
    {childID: 5, startDate: '2027-03-08', endDate: '2027-03-09'},
  ],
  ['wf-set-self-as-own-child-payment-profile', () => partner.wfSetSelfAsOwnChildPaymentProfile(5), {childID: 5}],
  ['wf-fetch-user-profile-photo', () => partner.wfFetchProfilePhoto(), {userID: null, wfID: null}],
  ['wf-fetch-all-users-simple', () => partner.wfFetchAllUsersSimple()],
  ['wf-fetch-all-children-simple', () => partner.wfFetchAllChildrenSimple()],
  ['wf-fetch-lesson-sets', () => partner.wfFetchLessonSetDetails([1, 2]), {lessonSetIDs: [1, 2]}],
  [
    'wf-fetch-lesson-details-html',
    () => partner.wfFetchLessonDetailsHTML({lessonID: 9, childID: 5}),
    {lessonID: 9, childID: 5},
  ],
]

/** Requests with the current app's id, but without authentication: visitors may send them, too. */
const openToVisitors: Call[] = [
  ['try-to-unlock-app', () => codes.tryToUnlockApp('OAK'), {passcode: 'OAK'}],
  ['mark-app-as-claimed', () => newApps.markAppAsClaimed()],
  [
    'try-to-unlock-accountType',
    () => codes.tryToUnlockAccountType('staff', 'OAK'),
    {accountType: 'staff', passcode: 'OAK'},
  ],
  ['check-if-pending-user-invitations-exist', () => invitations.checkIfPendingUserInvitationsExist()],
  ['redeem-user-invitation', () => invitations.redeemUserInvitation('key1'), {invitationKey: 'key1'}],
  [
    'stripe-connected-account-fetch-product',
    () => products.fetchStripeConnectedAccountProduct('product1'),
    {productID: 'product1'},
  ],
  [
    'wf-sign-in-unauthenticated',
    () => partner.wfSignIn('nora@example.org', 'secret'),
    {email: 'nora@example.org', encryptedPassword: 'sealed'},
  ],
  ['wf-check-integration', () => partner.wfCheckIntegrationStatus()],
  ['wf-accept-invitation-vantilo-account', () => partner.wfAcceptVantiloAccountInvitation()],
]

const website = 'https://maple.example.org'
const newApp = {name: 'Maple', description: 'A school', communityType: 'school', color: '#118833', userAccountTypes: []}
/** Requests without authentication or an app id. */
const openToVisitorsOfPlatform: Call[] = [
  ['create-new-app', () => newApps.vantiloCreateNewApp(newApp), {...newApp, empty: true}],
  ['create-new-app-from-website-url', () => newApps.vantiloCreateNewAppFromWebsiteWithAI(website), {website}],
  [
    'get-app-creation-loading-message-from-website-url',
    () => newApps.generateAppCreationLoadingMessageFromWebsite(website),
    {website},
  ],
  [
    'get-app-creation-loading-message-from-description',
    () => newApps.generateAppCreationLoadingMessageFromDescription('Maple', 'A school', 'school'),
    {name: 'Maple', description: 'A school', type: 'school'},
  ],
  ['get-template-portals', () => newApps.fetchAllTemplatePortals('school'), {communityType: 'school'}],
]

/** Requests with authentication, but without an app id. */
const authenticatedOfPlatform: Call[] = [
  // Forgemill is the platform's release pipeline.
  ['trigger-forgemill', () => triggerForgemill('build maple'), {command: 'build maple'}],
  ['ai-generate-image', () => ai.aiGenerateImage('A fox'), {prompt: 'A fox', size: '1024x1024'}],
]

const token = 'Bearer new-token'
const databaseAppID = 'maple'

test.each(authenticated)('%s: authenticated', async (endpoint, call, fields = {}) => {
  await call()
  expect(sent.at(-1)).toEqual({endpoint, method: 'POST', token, body: {databaseAppID, ...fields}})
})

test.each(openToVisitors)('%s: open to everybody', async (endpoint, call, fields = {}) => {
  await call()
  expect(sent).toEqual([{endpoint, method: 'POST', body: {databaseAppID, ...fields}}])
})

test.each(authenticatedOfPlatform)('%s: authenticated, without an app id', async (endpoint, call, body) => {
  await call()
  expect(sent).toEqual([{endpoint, method: 'POST', token, body}])
})

test.each(openToVisitorsOfPlatform)('%s: open to everybody, without an app id', async (endpoint, call, body) => {
  await call()
  expect(sent).toEqual([{endpoint, method: 'POST', body}])
})

/** Other writes, such as `post-chat-message`, are sent only once. */
const retriedWrites = [
  'add-portal-for-all-users',
  'add-task-for-all-users',
  'create-checkout-session-to-buy-phone-credits',
  'create-new-app',
  'create-new-app-from-website-url',
  'create-scheduled-notification',
  'delete-activity-feed-comment',
  'delete-activity-feed-post',
  'delete-all-scheduled-notifications',
  'delete-scheduled-event',
  'mark-user-invitation-as-unused',
  'post-activity-feed-comment',
  'post-activity-feed-post',
  'post-form-response',
  'send-invitations',
  'send-push-notification',
  'send-text-messages-and-phone-calls',
  'stripe-connected-account-cancel-invoice',
  'stripe-connected-account-cancel-subscription',
  'stripe-connected-account-create-checkout-session',
  'stripe-connected-account-create-coupon',
  'stripe-connected-account-create-invoice',
  'stripe-connected-account-create-product',
  'stripe-connected-account-create-subscription',
  'stripe-connected-account-delete-coupon',
  'stripe-connected-account-edit-product',
  'stripe-connected-account-mark-invoice-paid',
  'stripe-connected-account-pay-invoice',
  'stripe-connected-account-update-subscription-child',
  'stripe-connected-account-update-subscription-collection-method',
  'stripe-connected-account-update-transaction-service-fees-and-discounts',
  'stripe-create-connected-account',
  'stripe-create-connected-account-link',
  'trigger-forgemill',
  'update-commerce-vantilo-fees',
  'update-phone-credits',
  'wf-authenticate-integration',
  'wf-authenticated-api-call',
  'wf-enable-recurring-announcement-listener',
  'wf-link-user-accounts',
  'wf-set-self-as-own-child-payment-profile',
]

test('writes that are retried automatically have an idempotency key, and reads have none', async () => {
  for (const [, call] of [...authenticated, ...openToVisitors, ...openToVisitorsOfPlatform, ...authenticatedOfPlatform])
    await call()
  expect([...new Set(endpointsWithKey)].sort()).toEqual(retriedWrites)
})

const textEndpoints: [endpoint: string, call: () => Promise<unknown>, request: object][] = [
  [
    'ai-general-respond-to-prompt',
    () => ai.aiGenerateText('A title'),
    {method: 'POST', token, body: {prompt: 'A title', systemPrompt: null}},
  ],
  [
    'ai-generate-portal',
    () => ai.generateScreenWithAI([{role: 'user', content: 'A menu'}]),
    {method: 'POST', token, body: {databaseAppID, messages: [{role: 'user', content: 'A menu'}]}},
  ],
  ['get-api-version', () => fetchAPIVersion(), {method: 'GET'}],
]

test.each(textEndpoints)('%s: returns plain text, and rejects on an error page', async (endpoint, call, request) => {
  reply = 'Fox of the day'
  await expect(call()).resolves.toBe('Fox of the day')
  expect(sent).toEqual([{endpoint, ...request}])
  status = 502
  await expect(call()).rejects.toThrow()
})

test('ai-generate-image: an aborted request rejects with another error than a failed one', async () => {
  const controller = new AbortController()
  jest.spyOn(global, 'fetch').mockRejectedValue(new Error('fetch failed'))
  await expect(ai.aiGenerateImage('A fox', undefined, controller.signal)).rejects.toThrow(NoResponseError)
  controller.abort()
  await expect(ai.aiGenerateImage('A fox', undefined, controller.signal)).rejects.toMatchObject({name: 'AbortError'})
})

test('get-total-apps-created: returns a number', async () => {
  reply = '4210'
  await expect(newApps.fetchTotalAppsCreated()).resolves.toBe(4210)
  expect(sent).toEqual([{endpoint: 'get-total-apps-created', method: 'GET'}])
})

test('without an account, purchases are possible and authenticated requests aren’t sent', async () => {
  mockUser = null
  await products.stripeConnectedAccountCreateCheckoutSession('product1', {})
  const endpoint = 'stripe-connected-account-create-checkout-session-unauthenticated'
  const purchase = {databaseAppID, productID: 'product1', questionResponses: {}}
  expect(sent).toEqual([{endpoint, method: 'POST', body: purchase}])

  await expect(products.fetchStripeConnectedAccountProducts()).rejects.toThrow()
  expect(sent).toHaveLength(1)
})

test('a refused read resolves if the record may be missing, but rejects if a list was requested', async () => {
  status = 500
  const refusal = {success: false, message: 'No account yet'}
  reply = JSON.stringify(refusal)
  await expect(payers.stripeConnectedAccountFetchCustomer()).resolves.toEqual(refusal)
  await expect(invoices.stripeConnectedAccountFetchAllInvoices()).rejects.toThrow('No account yet')

  // A read changes nothing, so this error doesn't ask the user to check whether something was done.
  reply = '<h1>Bad gateway</h1>'
  await expect(payers.stripeConnectedAccountFetchCustomer()).rejects.toMatchObject({kind: 'readFailed'})
})

test('a payment counts as refused, not as uncertain, if a gateway in front of the API refuses it', async () => {
  status = 401
  reply = '{"error": "Unauthorized"}'
  await expect(invoices.stripeConnectedAccountPayInvoice({invoiceId: 'in_1'})).rejects.toMatchObject({
    name: 'RefusedError',
  })
})

test('a chat message counts as sent even if the server fails to notify the others', async () => {
  status = 502
  reply = '<h1>Bad gateway</h1>'
  await expect(chats.postChatMessage('chat1', 'Thanks!')).resolves.toBe('chat1')
})

test('a password that cannot be encrypted is not sent', async () => {
  mockEncryptedPassword = false
  await expect(partner.wfSignIn('nora@example.org', 'secret')).rejects.toThrow()
  expect(sent).toEqual([])
})

test('null values of the school service are omitted, except in lists and in the answers to forms', async () => {
  reply = '{"success": true, "data": [{"id": 1, "name": null, "data": [{"data": {"scores": [[2, null]]}}]}]}'
  const {data} = await partner.wfFetchOwnChildConferenceReports(5)
  expect(data).toStrictEqual([{id: 1, data: [{data: {scores: [[2, null]]}}]}])

  reply = '{"success": true, "data": [{"id": 1, "state": null, "fields": {"Who else?": null}}]}'
  const forms = await partner.wfFetchOwnChildForms(5)
  expect(forms.data).toStrictEqual([{id: 1, fields: {'Who else?': null}}])
})

test('without a connected school, no announcement is sent', async () => {
  reply = '{"status": "NOT_CONNECTED"}'
  await partner.wfPostAnnouncement('Snow day', 'No school')
  expect(sent.map(({endpoint}) => endpoint)).toEqual(['wf-check-integration'])
})

test('only staff change phone credits', async () => {
  mockUser = {uid: 'nora', getIdToken: mockGetToken}
  await expect(textsAndCalls.superAdminUpdatePhoneCredits(500)).rejects.toBeUndefined()
  expect(sent).toEqual([])
})

test('new members get a welcome e-mail only in production, and not in apps without the platform’s branding', async () => {
  const member = {firstName: 'Nora', email: 'nora@example.org'}
  await triggerWelcomeEmail(member)
  expect(sent).toEqual([])

  jest.replaceProperty(glob, 'appIsDevelopmentMode', false)
  await triggerWelcomeEmail(member)
  const body = {databaseAppID, ...member, appIsWithinVantilo: true}
  expect(sent).toEqual([{endpoint: 'send-welcome-email', method: 'POST', token, body}])

  setDatabaseAppID(glob.appIDsToRemoveVantiloEmailBranding[0] ?? '')
  await triggerWelcomeEmail(member)
  expect(sent).toHaveLength(1)
})
