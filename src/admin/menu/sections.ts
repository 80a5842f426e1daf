import {offeredPrivileges, type PrivilegeKey} from '#/core/adminPrivileges'
import type {GlobalConfig} from '#/core/records'
import type {RouteName, Routes} from '#/core/routes'
import {Glob} from '#/services/Glob'

export type PaymentsState = 'LOADING' | 'FAILED' | 'NOT_STARTED' | 'IN_PROGRESS' | 'DONE'
export type SchoolLink = 'LOADING' | 'FAILED' | keyof ReturnType<typeof Glob.get<'wfIntegrationStatuses'>>

/** What the menu depends on: the state of the app and the privileges of the user. */
export type MenuFacts = {
  privileges: PrivilegeKey[]
  config: GlobalConfig
  isSuperAdmin: boolean
  payments: PaymentsState
  /** Reads the state of the payment account again. */
  checkPayments: () => void
  school: SchoolLink
  hasForms: boolean
  scheduledCount: number
}

type IconName = {iconSet: string; iconName: string}

type RowLook = {
  text: string
  icon: IconName
  isLoading?: boolean
  isNew?: boolean
  isWrenfield?: boolean
  /** Draws attention to the row with a pulsing mark. */
  pulses?: boolean
  /** The tutorial's name for this row, which gets a pulsing mark while the tutorial guides the user here. */
  guide?: string
  /** Opening the row ends the tutorial's guidance. */
  endsGuide?: boolean
}

/** Most rows open a screen, some run a function. */
export type MenuRow = RowLook &
  (
    | {[Name in RouteName]: {screen: Name; params?: Routes[Name]; act?: undefined}}[RouteName]
    | {act: () => void; screen?: undefined; params?: undefined}
  )

export type MenuSection = {title: string; rows: MenuRow[]}

export const glyph = (iconSet: string, iconName: string): IconName => ({iconSet, iconName})

/** The row for the app's payment account, depending on how far its setup is. */
const paymentStates = {
  LOADING: {text: '', icon: glyph('MaterialCommunityIcons', 'bank-transfer')},
  FAILED: {text: "Payments didn't load. Try again", icon: glyph('MaterialCommunityIcons', 'refresh')},
  NOT_STARTED: {text: 'Start selling & accepting payments', icon: glyph('MaterialCommunityIcons', 'bank-plus')},
  IN_PROGRESS: {text: 'Finish setting up Vantilo Payments', icon: glyph('MaterialCommunityIcons', 'bank-transfer')},
  DONE: {text: 'Settings & dashboard', icon: glyph('Feather', 'settings')},
}

const isConnected = ({privileges, config, school}: MenuFacts) =>
  privileges.includes('ManageUsers') && Boolean(config.wrenfieldIntegrationEnabled) && school === 'CONNECTED'

function paymentRows(facts: MenuFacts): MenuRow[] {
  const {config, payments} = facts
  const isPartner = isConnected(facts)
  const bills = Boolean(config.commerceBillingEnabled)
  const loading: MenuRow = {...paymentStates.LOADING, screen: 'commerceSettings', isLoading: true}
  if (payments === 'LOADING') return [loading, {...loading}]
  if (payments !== 'DONE') return []
  return [
    ...when(bills && isPartner, {
      text: 'Billing – payments, invoices, subscriptions',
      icon: glyph('MaterialCommunityIcons', 'table-large'),
      screen: 'commerceBillingTable',
      isNew: true,
    }),
    ...when(bills, {
      text: isPartner ? 'Billing – legacy version' : 'Billing – manage invoices & subscriptions',
      icon: glyph('MaterialIcons', 'receipt-long'),
      screen: 'commerceBilling',
      params: {wrenfieldIsConnected: isPartner},
    }),
    {text: 'Products & services', icon: glyph('Feather', 'shopping-bag'), screen: 'commerceProducts'},
    ...when(bills, {text: 'Discounts', icon: glyph('Feather', 'tag'), screen: 'commerceDiscounts'}),
    {
      text: 'Order history – self-checkout',
      icon: glyph('MaterialCommunityIcons', 'history'),
      screen: 'commerceOrderHistory',
    },
  ]
}

const when = (holds: boolean, row: MenuRow): MenuRow[] => (holds ? [row] : [])

function privilegeRow(key: PrivilegeKey, {payments, checkPayments}: MenuFacts): MenuRow {
  const {name, screen, icon} = Glob.get('allAdminPrivileges')[key]
  const row = {text: name, icon, screen, guide: key} satisfies MenuRow
  if (key !== 'Commerce') return row
  if (payments === 'FAILED') return {...paymentStates.FAILED, act: checkPayments}
  return {...row, ...paymentStates[payments], isLoading: payments === 'LOADING', pulses: payments === 'NOT_STARTED'}
}

/** Additional rows for a privilege, below the row of its own screen. */
function rowsAfter(key: PrivilegeKey, facts: MenuFacts): MenuRow[] {
  const {config, hasForms, scheduledCount} = facts
  switch (key) {
    case 'ManageUsers':
      return [
        {
          text: 'Invite members',
          icon: glyph('Feather', 'user-plus'),
          screen: 'inviteUsers',
          guide: 'INVITE_MEMBERS',
        },
      ]
    case 'EditAllPortals':
      return [
        {
          text: 'New screen',
          icon: glyph('MaterialCommunityIcons', 'file-plus-outline'),
          screen: 'editPortal',
          guide: 'MAKE_NEW_SCREEN',
        },
        ...when(hasForms, {
          text: 'Form responses',
          icon: glyph('MaterialCommunityIcons', 'form-select'),
          screen: 'formResponses',
        }),
      ]
    case 'PushNotifications':
      return [
        ...when(Boolean(config.scheduledNotificationsEnabled) && scheduledCount > 0, {
          text: `Scheduled notifications (${scheduledCount})`,
          icon: glyph('MaterialCommunityIcons', 'clock-outline'),
          screen: 'scheduledNotifications',
        }),
        {
          text: 'Notification history',
          icon: glyph('MaterialCommunityIcons', 'history'),
          screen: 'notificationHistory',
        },
      ]
    case 'HomeScreenBanner':
      return when(isConnected(facts), {
        text: 'Classroom activity',
        icon: glyph('MaterialCommunityIcons', 'newspaper-variant-outline'),
        screen: 'wfActivityFeed',
        isWrenfield: true,
      })
    default:
      return []
  }
}

const children: MenuSection = {
  title: 'Children',
  rows: [
    {text: 'All children', icon: glyph('MaterialIcons', 'child-care'), screen: 'wfAllChildren', isWrenfield: true},
    {
      text: 'Upcoming birthdays',
      icon: glyph('MaterialCommunityIcons', 'cake-variant-outline'),
      screen: 'wfChildrensBirthdays',
      isWrenfield: true,
    },
  ],
}

/** A section for each category in which the user has privileges, with rows for features that the app has enabled. */
export function privilegeSections(facts: MenuFacts): MenuSection[] {
  const {privileges, config} = facts
  const catalogue = Glob.get('allAdminPrivileges')
  const keys = offeredPrivileges(config).filter(key => privileges.includes(key))

  return Glob.get('allAdminPrivilegeCategories').flatMap(title => {
    const held = keys.filter(key => catalogue[key].category === title)
    if (held.length === 0) return []
    const rows = held.flatMap(key => [
      ...(key === 'Commerce' ? paymentRows(facts) : []),
      privilegeRow(key, facts),
      ...rowsAfter(key, facts),
    ])
    // The tutorial never guides to screens of the connected school, so opening one doesn't end the guidance.
    const guided = rows.map((row): MenuRow => ({...row, endsGuide: !row.isWrenfield}))
    return [{title, rows: guided}, ...(title === 'Members' && isConnected(facts) ? [children] : [])]
  })
}

export function analyticsSection({privileges, config, isSuperAdmin}: MenuFacts): MenuSection[] {
  const {analyticsEnabled, advancedAnalyticsLink} = config
  if (!privileges.includes('ManageUsers') || !(analyticsEnabled || isSuperAdmin)) return []
  const rows: MenuRow[] = [{text: 'App usage', icon: glyph('Feather', 'bar-chart-2'), screen: 'appAnalytics'}]
  if (advancedAnalyticsLink) {
    rows.push({
      text: 'Advanced analytics',
      icon: glyph('Feather', 'pie-chart'),
      screen: 'webNav',
      params: {title: 'Advanced Analytics', url: advancedAnalyticsLink},
    })
  }
  return [{title: analyticsEnabled ? 'Analytics' : '🕶 Analytics (super admins only)', rows}]
}

const unreadSchool = {text: "Wrenfield didn't load. Try again", icon: glyph('MaterialCommunityIcons', 'refresh')}

const linkTexts = {
  LOADING: '',
  NOT_CONNECTED: 'Enable integration',
  NO_INVITATION_ACCEPTED: 'Finish enabling integration',
  CONNECTED: 'Integration settings',
}

export function schoolSection({privileges, config, school}: MenuFacts, checkAgain: () => void): MenuSection[] {
  if (!privileges.includes('ManageUsers') || !config.wrenfieldIntegrationEnabled) return []
  if (school === 'FAILED') return [{title: 'Wrenfield', rows: [{...unreadSchool, act: checkAgain}]}]
  const isDone = school === 'CONNECTED'
  const row: MenuRow = {
    text: linkTexts[school],
    icon: glyph('Wrenfield', ''),
    screen: 'wrenfieldIntegration',
    params: isDone ? undefined : {checkWFIntegrationStatus: checkAgain},
    isLoading: school === 'LOADING',
    pulses: !isDone && school !== 'LOADING',
  }
  return [{title: 'Wrenfield', rows: [row]}]
}
