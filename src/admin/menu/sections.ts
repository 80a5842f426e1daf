import {offeredPrivileges, type PrivilegeKey} from '#/core/adminPrivileges'
import type {GlobalConfig} from '#/core/records'
import type {RouteName, Routes} from '#/core/routes'
import {Glob} from '#/services/Glob'

export type PaymentSetupState = 'LOADING' | 'FAILED' | 'NOT_STARTED' | 'IN_PROGRESS' | 'DONE'
export type SchoolConnectionState = 'LOADING' | 'FAILED' | keyof ReturnType<typeof Glob.get<'wfIntegrationStatuses'>>

/** The data that decides which rows the menu has. */
export type MenuFacts = {
  privileges: PrivilegeKey[]
  config: GlobalConfig
  /** Whether the user belongs to the platform's staff. */
  isSuperAdmin: boolean
  payments: PaymentSetupState
  /** Reads the state of the payment account again. */
  checkPayments: () => void
  school: SchoolConnectionState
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
  /** Gives the row a pulsing mark. */
  isHighlighted?: boolean
  /** The tutorial's key for this row. The row gets a pulsing mark while the tutorial guides the user to it. */
  tutorialKey?: string
  /** Opening the row ends the tutorial's guidance. */
  endsGuidance?: boolean
}

/** Most rows open a screen, some run a function. */
export type MenuRow = RowLook &
  (
    | {[Name in RouteName]: {screen: Name; params?: Routes[Name]; onPress?: undefined}}[RouteName]
    | {onPress: () => void; screen?: undefined; params?: undefined}
  )

export type MenuSection = {title: string; rows: MenuRow[]}

export const glyph = (iconSet: string, iconName: string): IconName => ({iconSet, iconName})

/** The row for the app's payment account, by the state of its setup. */
const paymentStates = {
  LOADING: {text: '', icon: glyph('MaterialCommunityIcons', 'bank-transfer')},
  FAILED: {text: "Payments didn't load. Try again", icon: glyph('MaterialCommunityIcons', 'refresh')},
  NOT_STARTED: {text: 'Start selling & accepting payments', icon: glyph('MaterialCommunityIcons', 'bank-plus')},
  IN_PROGRESS: {text: 'Finish setting up Vantilo Payments', icon: glyph('MaterialCommunityIcons', 'bank-transfer')},
  DONE: {text: 'Settings & dashboard', icon: glyph('Feather', 'settings')},
}

/** Whether to show the rows for a connected school: only to admins with the privilege `ManageUsers`. */
const showsSchoolRows = ({privileges, config, school}: MenuFacts) =>
  privileges.includes('ManageUsers') && Boolean(config.wrenfieldIntegrationEnabled) && school === 'CONNECTED'

function paymentRows(facts: MenuFacts): MenuRow[] {
  const {config, payments} = facts
  const hasSchool = showsSchoolRows(facts)
  const hasBilling = Boolean(config.commerceBillingEnabled)
  const loading: MenuRow = {...paymentStates.LOADING, screen: 'commerceSettings', isLoading: true}
  if (payments === 'LOADING') return [loading, loading]
  if (payments !== 'DONE') return []
  return [
    ...rowIf(hasBilling && hasSchool, {
      text: 'Billing – payments, invoices, subscriptions',
      icon: glyph('MaterialCommunityIcons', 'table-large'),
      screen: 'commerceBillingTable',
      isNew: true,
    }),
    ...rowIf(hasBilling, {
      text: hasSchool ? 'Billing – legacy version' : 'Billing – manage invoices & subscriptions',
      icon: glyph('MaterialIcons', 'receipt-long'),
      screen: 'commerceBilling',
      params: {wrenfieldIsConnected: hasSchool},
    }),
    {text: 'Products & services', icon: glyph('Feather', 'shopping-bag'), screen: 'commerceProducts'},
    ...rowIf(hasBilling, {text: 'Discounts', icon: glyph('Feather', 'tag'), screen: 'commerceDiscounts'}),
    {
      text: 'Order history – self-checkout',
      icon: glyph('MaterialCommunityIcons', 'history'),
      screen: 'commerceOrderHistory',
    },
  ]
}

const rowIf = (condition: boolean, row: MenuRow): MenuRow[] => (condition ? [row] : [])

function privilegeRow(key: PrivilegeKey, {payments, checkPayments}: MenuFacts): MenuRow {
  const {name, screen, icon} = Glob.get('allAdminPrivileges')[key]
  const row = {text: name, icon, screen, tutorialKey: key} satisfies MenuRow
  if (key !== 'Commerce') return row
  if (payments === 'FAILED') return {...paymentStates.FAILED, onPress: checkPayments}
  return {
    ...row,
    ...paymentStates[payments],
    isLoading: payments === 'LOADING',
    isHighlighted: payments === 'NOT_STARTED',
  }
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
          tutorialKey: 'INVITE_MEMBERS',
        },
      ]
    case 'EditAllPortals':
      return [
        {
          text: 'New screen',
          icon: glyph('MaterialCommunityIcons', 'file-plus-outline'),
          screen: 'editPortal',
          tutorialKey: 'MAKE_NEW_SCREEN',
        },
        ...rowIf(hasForms, {
          text: 'Form responses',
          icon: glyph('MaterialCommunityIcons', 'form-select'),
          screen: 'formResponses',
        }),
      ]
    case 'PushNotifications':
      return [
        ...rowIf(Boolean(config.scheduledNotificationsEnabled) && scheduledCount > 0, {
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
      return rowIf(showsSchoolRows(facts), {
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
    const heldKeys = keys.filter(key => catalogue[key].category === title)
    if (heldKeys.length === 0) return []
    const rows = heldKeys.flatMap(key => [
      ...(key === 'Commerce' ? paymentRows(facts) : []),
      privilegeRow(key, facts),
      ...rowsAfter(key, facts),
    ])
    // The tutorial never guides to screens of the connected school, so opening one doesn't end the guidance.
    const sectionRows = rows.map((row): MenuRow => ({...row, endsGuidance: !row.isWrenfield}))
    return [{title, rows: sectionRows}, ...(title === 'Members' && showsSchoolRows(facts) ? [children] : [])]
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

const schoolFailure = {text: "Wrenfield didn't load. Try again", icon: glyph('MaterialCommunityIcons', 'refresh')}

const schoolTexts = {
  LOADING: '',
  NOT_CONNECTED: 'Enable integration',
  NO_INVITATION_ACCEPTED: 'Finish enabling integration',
  CONNECTED: 'Integration settings',
}

export function schoolSection({privileges, config, school}: MenuFacts, checkSchool: () => void): MenuSection[] {
  if (!privileges.includes('ManageUsers') || !config.wrenfieldIntegrationEnabled) return []
  if (school === 'FAILED') return [{title: 'Wrenfield', rows: [{...schoolFailure, onPress: checkSchool}]}]
  const isDone = school === 'CONNECTED'
  const row: MenuRow = {
    text: schoolTexts[school],
    icon: glyph('Wrenfield', ''),
    screen: 'wrenfieldIntegration',
    params: isDone ? undefined : {checkWFIntegrationStatus: checkSchool},
    isLoading: school === 'LOADING',
    isHighlighted: !isDone && school !== 'LOADING',
  }
  return [{title: 'Wrenfield', rows: [row]}]
}
