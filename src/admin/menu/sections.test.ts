import type {PrivilegeKey} from '#/core/adminPrivileges'
import {analyticsSection, type MenuFacts, privilegeSections, schoolSection} from './sections'

const noFacts: MenuFacts = {
  privileges: [],
  config: {},
  isSuperAdmin: false,
  payments: 'LOADING',
  checkPayments: () => {},
  school: 'NOT_CONNECTED',
  hasForms: false,
  scheduledCount: 0,
}
const sectionTexts = (facts: Partial<MenuFacts>) =>
  privilegeSections({...noFacts, ...facts}).map(({title, rows}) => [title, ...rows.map(({text}) => text)])

const manyPrivileges: PrivilegeKey[] = [
  'Publish',
  'ManageUsers',
  'EditAllPortals',
  'PushNotifications',
  'HomeScreenBanner',
  'TextAndCall',
  'GlobalConfig',
]

test('privileges are listed by section, with rows for features that the app has enabled', () => {
  expect(
    sectionTexts({
      privileges: manyPrivileges,
      config: {wrenfieldIntegrationEnabled: true, scheduledNotificationsEnabled: true, phoneCallsEnabled: true},
      school: 'CONNECTED',
      hasForms: true,
      scheduledCount: 2,
    }),
  ).toEqual([
    ['Members', 'All members', 'Invite members'],
    ['Children', 'All children', 'Upcoming birthdays'],
    ['Content', 'All screens', 'New screen', 'Form responses'],
    [
      'Communication',
      'Send notification',
      'Scheduled notifications (2)',
      'Notification history',
      'Banner message',
      'Classroom activity',
      'Texting & calling',
    ],
    ['Settings', 'App settings & design'],
    ['Publishing', 'Publishing & privacy'],
  ])
})

test.each<[string, Partial<MenuFacts>, string[][]]>([
  ['the privilege to text and call in an app that offers neither', {privileges: ['TextAndCall']}, []],
  ['a privilege that this version does not know', {privileges: ['Fly' as PrivilegeKey]}, []],
  ['payments that are off', {privileges: ['Commerce'], payments: 'DONE'}, []],
  [
    'payments that could not be looked up',
    {privileges: ['Commerce'], config: {commerceEnabled: true}, payments: 'FAILED'},
    [['Vantilo Payments', "Payments didn't load. Try again"]],
  ],
  [
    'payments that are not set up',
    {privileges: ['Commerce'], config: {commerceEnabled: true}, payments: 'NOT_STARTED'},
    [['Vantilo Payments', 'Start selling & accepting payments']],
  ],
  [
    'payments without bills',
    {privileges: ['Commerce'], config: {commerceEnabled: true}, payments: 'DONE'},
    [['Vantilo Payments', 'Products & services', 'Order history – self-checkout', 'Settings & dashboard']],
  ],
  [
    'payments with bills of a connected school',
    {
      privileges: ['Commerce', 'ManageUsers'],
      config: {commerceEnabled: true, commerceBillingEnabled: true, wrenfieldIntegrationEnabled: true},
      payments: 'DONE',
      school: 'CONNECTED',
    },
    [
      [
        'Vantilo Payments',
        'Billing – payments, invoices, subscriptions',
        'Billing – legacy version',
        'Products & services',
        'Discounts',
        'Order history – self-checkout',
        'Settings & dashboard',
      ],
      ['Members', 'All members', 'Invite members'],
      ['Children', 'All children', 'Upcoming birthdays'],
    ],
  ],
])('the menu with %s', (_, facts, sections) => expect(sectionTexts(facts)).toEqual(sections))

test.each<[MenuFacts['school'], string]>([
  ['NOT_CONNECTED', 'Enable integration'],
  ['CONNECTED', 'Integration settings'],
  ['FAILED', "Wrenfield didn't load. Try again"],
])('with the connection state %s, the Wrenfield row says “%s”', (school, text) => {
  const facts: MenuFacts = {
    ...noFacts,
    privileges: ['ManageUsers'],
    config: {wrenfieldIntegrationEnabled: true},
    school,
  }
  expect(schoolSection(facts, () => {}).flatMap(({rows}) => rows.map(row => row.text))).toEqual([text])
})

test.each([
  [true, false, ['Analytics']],
  [false, true, ['🕶 Analytics (super admins only)']],
  [false, false, []],
])('the analytics section with analytics on: %s, for staff: %s', (analyticsEnabled, isSuperAdmin, titles) => {
  const facts: MenuFacts = {...noFacts, privileges: ['ManageUsers'], config: {analyticsEnabled}, isSuperAdmin}
  expect(analyticsSection(facts).map(({title}) => title)).toEqual(titles)
})
