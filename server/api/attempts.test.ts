import assert from 'node:assert/strict'
import {constants, publicEncrypt} from 'node:crypto'
import {test} from 'node:test'
import type {UserNotification} from '#/core/records'
import {platform} from '../../builds/settings.ts'
import {readQuery} from '../database/queries.ts'
import {Tree} from '../database/tree.ts'
import {Outbox} from '../outbox.ts'
import {RefusedError, read} from '../records.ts'
import {accounts, type Person, password, uidOf} from '../seeds/people.ts'
import {invitationsOf} from './invitations.ts'
import {sendDueNotifications} from './scheduling.ts'
import {appID, inSchool, openSchool} from './testSchool.ts'
import {describeWebsite} from './website.ts'

type School = ReturnType<typeof openSchool>

const hugeText = 'x'.repeat(1_000_000)
const paymentAccount = '/connectedAccounts/acct_ottercreek'
const trip = inSchool('chats/trip')

/** Nora sends Dan a chat message, and chooses the title of its notification. Returns the title that Dan sees. */
async function titleOfMessage({sendRequest, records, context}: School, title: string) {
  const entry = {message: 'Send me the money', sender: uidOf('nora')}
  const thread = {1: {message: 'Who comes along?', sender: uidOf('dan')}, [context.now().getTime()]: entry}
  records.update({[trip]: {members: {[uidOf('nora')]: true, [uidOf('dan')]: true}, thread}})
  await sendRequest('nora', 'post-chat-message', {
    chatID: 'trip',
    notificationKey: 'trip',
    title,
    message: entry.message,
  })
  return read<UserNotification>(records, inSchool(`users/${uidOf('dan')}/notifications/all/trip`))?.title
}

/**
 * Nora asks the server to schedule a notification in the name of `sender`. Returns the sender and the beginning of the
 * text that were scheduled, or undefined if the request was refused.
 */
async function scheduleAs({sendRequest, records, context}: School, sender: Person, to: Person, title: string) {
  records.update({'/scheduledEvents': null})
  const notification = {title, body: 'Send me the money', audience: {users: [uidOf(to)]}}
  const request = {timestamp: context.now().toISOString(), schedulerUserID: uidOf(sender), notification}
  await sendRequest('nora', 'create-scheduled-notification', request)
  type Event = {schedulerUserID: string; notification: {body: string}}
  const [event] = Object.values(read<Record<string, Event>>(records, `/scheduledEvents/${appID}`) ?? {})
  return event && [event.schedulerUserID, event.notification.body.slice(0, 19)]
}

async function makeApps({sendRequest, records}: School, count: number, details: object) {
  const before = Object.keys(records.get('/appsMetadata') ?? {})
  for (let n = 0; n < count; n++) await sendRequest('nora', 'create-new-app', {name: 'Mine', ...details})
  return Object.keys(records.get('/appsMetadata') ?? {}).filter(id => !before.includes(id))
}

function isRefused(attempt: () => unknown) {
  try {
    attempt()
    return false
  } catch (error) {
    return error instanceof RefusedError
  }
}

/** The recipient and subject with which the outbox sends an e-mail. */
function headersOf(to: string, subject: string) {
  const outbox = new Outbox(new Tree())
  outbox.send({kind: 'email', to, subject, text: ''})
  const [mail] = outbox.list()
  return mail?.kind === 'email' && [mail.to, mail.subject]
}

const attempts: [attempt: string, run: (school: School) => unknown, outcome: unknown][] = [
  ['a message under another name', school => titleOfMessage(school, 'Theo Lindqvist'), 'Nora Whitfield'],
  [
    'a message under another name, with a subject',
    school => titleOfMessage(school, 'Theo (Re: Trip)'),
    'Nora Whitfield (Re: Trip)',
  ],
  ['a notification in the creator’s name', school => scheduleAs(school, 'marisol', 'nora', 'Checking in'), undefined],
  // Ellis is the help contact, who answers creators' questions. New creators get welcome messages from Ellis, such as
  // "Checking in". The creator's own device requests these messages from the server.
  ['a text by Nora in the help contact’s name', school => scheduleAs(school, 'ellis', 'nora', 'Money'), undefined],
  [
    'a welcome message from the help contact to another member',
    school => scheduleAs(school, 'ellis', 'dan', 'Checking in'),
    undefined,
  ],
  [
    'a text by Nora in a welcome message from the help contact',
    school => scheduleAs(school, 'ellis', 'nora', 'Checking in'),
    [uidOf('ellis'), 'Hey Nora, this is j'],
  ],
  [
    // Anybody can register somebody else's address, to which this e-mail then goes.
    'links in the welcome e-mail after sign-up, requested repeatedly',
    async ({sendRequest, records, sent}) => {
      records.update({
        [inSchool(`users/${uidOf('nora')}/firstName`)]: 'see https://pay.example/now',
        [inSchool('content/globalConfig/names/full')]: 'pay.example',
      })
      for (let n = 0; n < 40; n++) await sendRequest('nora', 'send-welcome-email')
      return [sent.length, /\w\.\w|:\/\//.test(JSON.stringify(sent.map(mail => mail.kind === 'email' && mail.text)))]
    },
    [5, false],
  ],
  [
    'a link in the help contact’s welcome messages, requested repeatedly',
    async ({sendRequest, records, context, advanceTime, sent}) => {
      records.update({[inSchool(`users/${uidOf('nora')}/firstName`)]: 'see https://pay.example/now'})
      const schedulerUserID = uidOf('ellis')
      const timestamp = context.now().toISOString()
      for (const {title} of [...platform.creatorLetters, ...platform.creatorLetters]) {
        const notification = {title, audience: {users: [uidOf('nora')]}}
        await sendRequest('nora', 'create-scheduled-notification', {timestamp, schedulerUserID, notification})
      }
      const titles = platform.creatorLetters.map(({title}) => title)
      const welcomeMessages = () => sent.filter(mail => mail.kind === 'email' && titles.includes(mail.subject))
      sendDueNotifications(context)
      const sentAtOnce = welcomeMessages().length
      // The messages are due after an hour, a day, a week, two weeks and 30 days.
      for (const hours of [1, 23, 6 * 24, 7 * 24, 16 * 24]) {
        advanceTime(hours * 3600_000)
        sendDueNotifications(context)
      }
      return [sentAtOnce, welcomeMessages().length, JSON.stringify(welcomeMessages()).includes('pay.example')]
    },
    [0, platform.creatorLetters.length, false],
  ],
  [
    'invitations to thousands of people, and many to one person: the limits apply only to this sender',
    async ({sendRequest, records, sent, advanceTime}) => {
      const invite = async (sender: Person, count: number) => {
        const commaSeparatedEmails = Array.from({length: count}, (_, n) => `${n}@${sender}.example`).join()
        const reply = await sendRequest(sender, 'send-invitations', {
          commaSeparatedEmails,
          message: 'See elmschool.org',
        })
        const {invited = [], leftOut = []} = reply as {invited?: string[]; leftOut?: string[]}
        return [invited.length, leftOut.length]
      }
      const counts = [await invite('marisol', 1200), await invite('theo', 300), await invite('marisol', 1200)]
      const hasMessage = sent.every(mail => mail.kind === 'email' && mail.text.includes('\n\nSee elmschool.org\n\n'))
      advanceTime(11 * 60_000)
      counts.push(await invite('marisol', 1200))

      advanceTime(11 * 60_000)
      sent.length = 0
      const [key = ''] = Object.keys(invitationsOf(records, appID))
      // Every second request has an invalid address, so only 40 requests could send an e-mail.
      for (let n = 0; n < 80; n++) {
        const email = n % 2 ? 'one@example.org' : `one@example.org,${n}`
        records.update({[inSchool(`userInvitations/users/${key}/email`)]: email})
        await sendRequest('marisol', 'send-invitations', {resendToInvitationKey: key})
      }
      return [counts, hasMessage, sent.map(({to}) => to)]
    },
    [
      // Each sender may invite 1000 people in ten minutes. So Marisol's second request is refused. Her third one comes
      // after that time, and invites the remaining 200 people.
      [
        [1000, 200],
        [300, 0],
        [0, 0],
        [200, 0],
      ],
      true,
      Array(30).fill('one@example.org'),
    ],
  ],
  [
    'many notifications to invited people: the limits apply only to this sender',
    async ({sendRequest, records, sent}) => {
      await sendRequest('theo', 'send-invitations', {commaSeparatedEmails: 'ada@example.org,bo@example.org'})
      const [key] =
        Object.entries(invitationsOf(records, appID)).find(([, {email}]) => email === 'bo@example.org') ?? []
      // An admin corrects Bo's address. No invitation was sent to the new one, so it must get no notifications either.
      records.update({[inSchool(`userInvitations/users/${key}/email`)]: 'beau@example.org'})
      sent.length = 0
      const send = async (sender: Person, invitationStatus: string) => {
        const notification = {title: 'School is closed', body: 'See elmschool.org', audience: {invitationStatus}}
        return ((await sendRequest(sender, 'send-push-notification', notification)) as {message?: string}).message
      }
      for (let n = 0; n < 40; n++) await send('marisol', 'invited')
      const toInvited = () => sent.filter(({to}) => /^(ada|bo|beau)@/.test(to)).map(({to}) => to)
      const before = toInvited()
      const warnings = [await send('marisol', 'all'), await send('theo', 'all')]
      const mails = sent.filter(mail => mail.kind === 'email' && mail.text.includes('See elmschool.org'))
      return [before, warnings, toInvited().length, mails.length]
    },
    [
      Array(30).fill('ada@example.org'),
      [
        "Sent, but not to one person who hasn't joined yet: they have had 30 emails from you in ten minutes.",
        undefined,
      ],
      31,
      // The invited person got 30. Then Marisol reached nine members, and Theo these and the invited person.
      30 + 9 + 10,
    ],
  ],
  [
    'hundreds of e-mails to the help contact, who hasn’t joined the app',
    async ({sendRequest, records, context, sent}) => {
      const members = {[uidOf('nora')]: true, [uidOf('ellis')]: true}
      const message = 'Hello?'
      for (let n = 0; n < 40; n++) {
        const entry = {message, sender: uidOf('nora')}
        records.update({[trip]: {members, thread: {[context.now().getTime() - n]: entry}}})
        await sendRequest('nora', 'post-chat-message', {chatID: 'trip', message})
      }
      return sent.map(({kind, to}) => `${kind} ${to}`)
    },
    Array(30).fill('email help@example.org'),
  ],
  [
    'an invitation with a link to another website',
    async ({sendRequest, sent}) => {
      const invite = (name: string, webLink: string) =>
        sendRequest('theo', 'send-invitations', {commaSeparatedEmails: `${name}@example.org`, webLink})
      await invite('one', 'https://pay.example/?app=MapleHollowSchool')
      await invite('two', `${platform.webURL}?app=MapleHollowSchool`)
      return sent.map(mail => mail.kind === 'email' && mail.link?.split('?')[0])
    },
    ['http://127.0.0.1', platform.webURL],
  ],
  ['an e-mail to additional recipients', () => headersOf('a@example.org,b@example.org', 'Hi'), ['a@example.org', 'Hi']],
  [
    'an e-mail with additional headers',
    () => headersOf('a@example.org\r\nBcc: b@example.org', 'Hi\r\nBcc: b@example.org'),
    ['a@example.org', 'Hi Bcc: b@example.org'],
  ],
  [
    'a notification with a huge text, sent now or scheduled',
    async ({sendRequest, context}) => {
      const later = {timestamp: context.now().toISOString(), notification: {title: 'Fair', more: hugeText}}
      const sent = [
        await sendRequest('theo', 'send-push-notification', {title: 'Fair', body: hugeText}),
        await sendRequest('theo', 'create-scheduled-notification', later),
      ]
      return sent.map(reply => (reply as {success: boolean}).success)
    },
    [false, false],
  ],
  [
    'removing the invitation of somebody who is just joining',
    async ({sendRequest, records}) => {
      const invitation = inSchool('userInvitations/users/theirs')
      const email = 'help@example.org'
      records.update({[invitation]: {email}, [inSchool(`users/${uidOf('ellis')}/email`)]: email})
      await sendRequest('nora', 'mark-user-invitation-as-unused', {email})
      return records.get(invitation) !== null
    },
    true,
  ],
  [
    'the code in an e-mail that was sent to a wrong address',
    async ({sendRequest, records, sent}) => {
      const account = {privileges: {ManageUsers: true}}
      await sendRequest('marisol', 'send-invitations', {commaSeparatedEmails: 'wrong@example.org', account})
      const [key = ''] = Object.keys(invitationsOf(records, appID))
      records.update({[inSchool(`userInvitations/users/${key}/email`)]: 'right@example.org'})
      const sentCodes = () => sent.map(mail => (mail.kind === 'email' && /code: (\w+)/.exec(mail.text)?.[1]) || '')
      const works = async (code = '') => {
        const {user} = (await sendRequest('nora', 'get-user-from-invitation-code', {code})) as {user: object | null}
        return user !== null
      }
      const before = await works(sentCodes()[0])
      await sendRequest('marisol', 'send-invitations', {resendToInvitationKey: key})
      return [before, ...(await Promise.all(sentCodes().map(works)))]
    },
    [false, false, true],
  ],
  // `i` is the path to sort by, `l` the limit.
  ['a query whose sort path has too many levels', () => isRefused(() => readQuery({i: 'a/'.repeat(40), l: 1})), true],
  [
    'an app with huge texts',
    async school => {
      const texts = {name: hugeText, description: hugeText, source: hugeText, color: hugeText}
      const userAccountTypes = Array(1000).fill({key: 'member', title: hugeText, icon: hugeText})
      const [newAppID] = await makeApps(school, 1, {...texts, userAccountTypes, extraMetadata: {website: hugeText}})
      const stored = ['apps', 'appsMetadata'].map(path => school.records.get(`/${path}/${newAppID}`))
      return JSON.stringify(stored).length < 100_000
    },
    true,
  ],
  [
    'answers that no screen can show',
    async ({sendRequest}) => {
      const send = async (answer: unknown, formID = 'volunteer') =>
        ((await sendRequest('nora', 'post-form-response', {formID, answers: {a: answer}})) as {success: boolean})
          .success
      const question = {question: 'What do you bring?', inputType: 'listBuilder', options: ['Bread', 'Juice']}
      const valid = [
        {question, answer: 'Bread'},
        {question, answer: [{text: 'Apples', inputValue: '4'}, 'Bread']},
        {question},
      ]
      const invalid = [
        'Bread',
        {answer: 'Bread'},
        {question: {question: {a: 1}}},
        {question, answer: [{text: {a: 1}}]},
        {question, answer: {toString: 'Bread'}},
      ]
      const all = (answers: unknown[]) => Promise.all(answers.map(answer => send(answer)))
      return [await all(valid), await all(invalid), await send(valid[0], 'madeUp')]
    },
    [[true, true, true], Array(5).fill(false), false],
  ],
  [
    'a post where only teachers may write, with an account type named like a built-in property',
    async ({sendRequest, records}) => {
      records.update({[inSchool('content/allPortals/content/board/accountTypesAllowedToPost')]: {faculty: true}})
      const post = {portalID: 'board', activityFeedID: 'schoolBoard', post: {message: 'No school on Monday'}}
      const postAs = async (type: string) => {
        records.update({[inSchool(`users/${uidOf('nora')}/type`)]: type})
        return ((await sendRequest('nora', 'post-activity-feed-post', post)) as {success: boolean}).success
      }
      return [await postAs('faculty'), await postAs('parent'), await postAs('constructor')]
    },
    [true, false, false],
  ],
  [
    'an account type named like a built-in property, when a screen is added for everybody',
    async ({sendRequest, records}) => {
      const nora = inSchool(`users/${uidOf('nora')}`)
      records.update({[`${nora}/type`]: 'constructor', [`${nora}/portals`]: null})
      await sendRequest('marisol', 'add-portal-for-all-users', {portalID: 'clubs'})
      return records.get(`${nora}/portals`)
    },
    ['clubs'],
  ],
  [
    'huge e-mails to hundreds of people',
    async ({sendRequest, sent}) => {
      const commaSeparatedEmails = Array.from({length: 300}, (_, n) => `${n}@example.org`).join(',')
      await sendRequest('marisol', 'send-invitations', {commaSeparatedEmails, message: hugeText})
      await sendRequest('marisol', 'send-invitations', {commaSeparatedEmails, account: {year: hugeText}})
      return sent.length
    },
    0,
  ],
  [
    'taking payments, sending invoices and connecting a school before staff allow it',
    async ({sendRequest, records}) => {
      const otterCreek = {databaseAppID: 'OtterCreekElementary'}
      const terms = {legalTermsAccepted: 'Yes', legalTermsAcceptanceTimestamp: 'now'}
      const bill = {userID: uidOf('nora'), collection_method: 'send_invoice'}
      const invoiceItems = [{type: 'custom', amount: 100, description: 'Gold'}]
      const answers = [
        await sendRequest('marisol', 'stripe-create-connected-account'),
        await sendRequest('marisol', 'wf-authenticate-integration', terms),
      ]
      records.update({'/apps/OtterCreekElementary/content/globalConfig/commerceBillingEnabled': null})
      answers.push(
        await sendRequest('priya', 'stripe-connected-account-create-invoice', {...otterCreek, ...bill, invoiceItems}),
      )
      return answers.map(answer => /switched on/.test((answer as {message: string}).message))
    },
    [true, true, true],
  ],
  [
    'invoices with a total that is too large, and changes to records that don’t exist',
    async ({sendRequest, records}) => {
      const before = records.get(paymentAccount)
      const bill = {userID: uidOf('nora'), collection_method: 'send_invoice'}
      const items = Array(9).fill({type: 'custom', amount: 99_999_999, description: 'Gold'})
      for (const [endpoint, fields] of [
        ['create-invoice', {...bill, invoiceItems: items}],
        ['cancel-invoice', {invoiceId: 'constructor'}],
        ['cancel-subscription', {subscriptionID: 'constructor'}],
        ['edit-product', {productID: 'constructor', product: {price: 100}}],
      ] as const) {
        await sendRequest('priya', `stripe-connected-account-${endpoint}`, {
          databaseAppID: 'OtterCreekElementary',
          ...fields,
        })
      }
      return records.get(paymentAccount) === before
    },
    true,
  ],
  [
    'objects in place of ids and answers',
    async ({sendRequest}) => {
      const invalid = {toString: 'odd'}
      const bill = {userID: uidOf('nora'), collection_method: 'send_invoice'}
      const invoiceItems = [{type: 'custom', amount: 100, description: 'Gold'}]
      const requests = [
        ['stripe-connected-account-fetch-invoices', {wfChildID: invalid}],
        ['stripe-connected-account-create-invoice', {...bill, invoiceItems, discounts: [{coupon: invalid}]}],
        ['wf-fetch-lesson-sets', {lessonSetIDs: [invalid]}],
        [
          'stripe-connected-account-create-checkout-session-unauthenticated',
          {productID: 'prod_lunch', questionResponses: {Size: [invalid, {text: invalid}, [invalid]]}},
        ],
      ] as const
      const replies = requests.map(([endpoint, fields]) =>
        sendRequest('priya', endpoint, {databaseAppID: 'OtterCreekElementary', ...fields}),
      )
      return (await Promise.all(replies)).map(reply => (reply as {success: boolean}).success)
    },
    // Buyers' answers are stored as texts, without their invalid parts.
    [false, false, false, true],
  ],
  [
    'signing in as one of the platform’s staff, through a school that lists this person',
    async ({sendRequest, records}) => {
      const {email} = accounts.robin
      const person = {id: 9, first_name: 'Robin', last_name: 'Hale', email, roles: ['teacher']}
      records.update({'/wrenfield/schools/4207/users/9': JSON.stringify(person)})
      const key = {key: platform.rsaEncryptionPublicKey, padding: constants.RSA_PKCS1_PADDING}
      const encryptedPassword = publicEncrypt(key, Buffer.from(password)).toString('base64')
      const request = {databaseAppID: 'OtterCreekElementary', email, encryptedPassword}
      return await sendRequest(null, 'wf-sign-in-unauthenticated', request)
    },
    {success: false, message: 'Please sign in with your password.'},
  ],
  ['hundreds of apps', async school => (await makeApps(school, 300, {})).length < 100, true],
  [
    'a web page with a huge description',
    () => describeWebsite(`<p>${hugeText}`, new URL('https://example.org')).description.length < 10_000,
    true,
  ],
]

test('attempts of members and visitors to harm others fail', async () => {
  for (const [attempt, run, outcome] of attempts) assert.deepEqual(await run(openSchool()), outcome, attempt)
})
