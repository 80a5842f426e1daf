import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {ReactNode} from 'react'
import type {PrivilegeKey} from './adminPrivileges'
import type {AccountType, AppMetadata, Member, Portal, UserNotification} from './records'

/** What each route may be opened with. Route names are stored in people's data: they never change. */
export type Routes = {
  // Start-up and home
  vantilo: undefined
  root: PassedName | undefined

  // The platform's own entry, and making an app
  vantiloWelcome: undefined
  vantiloLogin: {setLoggedInEmail?: (email: string) => void} | undefined
  vantiloJoin:
    | (PassedName & {
        navigatedFromProfile?: boolean
        /** Switches to this app at once. */
        navigateToApp?: AppMetadata & {key: string}
        appsJoined?: string[]
      })
    | undefined
  vantiloCreateFromWebsite: (PassedName & {communityTypeName?: string}) | undefined
  vantiloCreateType: PassedName | undefined
  vantiloCreateTypeGame: undefined
  vantiloCreateDetails: PassedName | undefined

  // Joining an app
  login: {sso?: 'wrenfield'} | undefined
  forgotPassword: {prefilledEmail?: string} | undefined
  joinWithInvitationCode: (PassedName & {accountType?: PickedAccountType}) | undefined
  joinLockedApp: PassedName | undefined
  joinLockedAccountType: PassedName & {accountType: PickedAccountType; userInvitation?: Invitation}
  welcome: PassedName | undefined
  signup: (PassedName & {accountType?: PickedAccountType; userInvitation?: Invitation}) | undefined
  pickAccountType: (PassedName & {userInvitation?: Invitation}) | undefined

  // The member's profile
  settings: {checkRefresh?: () => void} | undefined
  shareApp: {userWantsToInstallMobileApp?: boolean} | undefined

  // Inviting members
  inviteUsers: undefined
  importUsers: undefined

  // Inbox and chats
  notifications: {adminPrivileges?: PrivilegeKey[] | false; onUpdatePortal?: OnUpdatePortal} | undefined
  /** A message, or a chat with somebody. */
  notificationDetails:
    | {
        notification?: UserNotification & {key: string; portalID?: string}
        chatRecipient?: Pick<Member, 'uid' | 'firstName' | 'lastName'>
      }
    | undefined
  /** Without permissions to keep to, anybody may be chosen. */
  selectUsersForChat: {chatPermissions?: AccountType['chatPermissions'] | null} | undefined

  // The admin menu, the list of screens and the list of members
  admin: AdminMenuParams & {adminPrivileges: PrivilegeKey[]; turnOffAdminPrivileges?: () => void}
  setBannerMessage: AdminMenuParams | undefined
  editAllPortals: AdminMenuParams | undefined
  appAnalytics: undefined
  analyticsViewUsers: {filteredUserIDs: string[]; filteredMessageSuffix: string}
  manageUsers: AdminMenuParams | undefined

  // Children of a connected school
  wfAllChildren: undefined
  wfChildDetails: {childID: number; onUpdateChild?: () => void; onUpdatePaymentProfile?: (userID: string) => void}
  wfChildDashboard: {child: Child}
  wfConferenceReport: {report: ConferenceReport; childName: string}
  wfLessonDetails:
    | {lessonID: PartnerID; childID: PartnerID; lessonSetID?: undefined}
    | {lessonID: PartnerID; lessonSetID: PartnerID; childID?: undefined}

  // Single members, and how the app is set up
  manageUser: {
    user: ListedMember
    onUserUpdated?: (user: ListedMember) => void
    onUserDeleted?: (uid: string) => void
    isFromChat?: boolean
    disableUserEditing?: boolean
    renderCustomTopContent?: (user: ListedMember) => ReactNode
  }
  /** Makes a new screen unless it gets one to edit. */
  editPortal: {portalMetadata?: Partial<Portal>; onUpdatePortal?: () => void} | undefined
  editDefaultPortals: AdminMenuParams | undefined
  editAccountTypes: AdminMenuParams | undefined
  editAllUserGroups: AdminMenuParams | undefined
  editGlobalConfig: AdminMenuParams | undefined
  publish: AdminMenuParams | undefined
  submitToAppStores: undefined

  // Payments, as the app's owner sees them
  commerceSettings: AdminMenuParams | undefined
  commerceBilling: {wrenfieldIsConnected?: boolean} | undefined
  commerceBillingTable: undefined
  commerceBillSomeone: {onInvoiceCreated?: () => void} | undefined
  commerceCreateInvoice: {selectedAccounts: AccountToBill[]; onInvoiceCreated?: () => void}
  commerceInvoiceDetails: {invoice: Invoice; onInvoiceUpdated?: () => void}
  commerceChargeDetails: {charge: Charge}
  commerceSubscriptionDetails: {subscription: Subscription; onSubscriptionUpdated?: () => void}
  commerceProducts: undefined
  commerceDiscounts: undefined
  commerceOrderHistory: undefined
  paymentHistory: undefined
  openInvoices: undefined
  subscriptions: undefined

  // Payments, as who pays sees them
  paymentsCustomerDashboard: {stripeCustomer?: Customer} | undefined
  paymentsCustomerSubscriptionDetails: {subscription: Subscription; child?: Child}
  paymentsCustomerInvoiceDetails: {
    invoice: Invoice
    customerProfile?: Customer | null
    onPaymentSuccess?: () => void
    isPaidInvoice?: boolean
  }
  paymentsCustomerChargeDetails: {charge: Charge}
  paymentsCustomerOrderHistory: {commerceOrders: Order[]}

  // Answers from members and messages to them
  formResponses: undefined
  sendPushNotification:
    | (AdminMenuParams & {
        sendAsTextMessage?: boolean
        originalNotification?: NotificationRequest | null
        scheduledTime?: Date | null
        scheduledEventID?: string | null
      })
    | undefined
  notificationHistory: undefined
  scheduledNotifications: undefined
  textsAndCalls: AdminMenuParams | undefined
  sendTextsAndCalls: {credits: number; savedPhoneNumbers?: string[]}

  // A connected school
  wrenfieldIntegration: {checkWFIntegrationStatus?: () => void} | undefined
  wfChildrensBirthdays: undefined
  /** All classrooms, or what was posted about one child. */
  wfActivityFeed: {childActivity: ClassroomPost[]; childName: string} | undefined

  // Help, and the platform's staff
  help: {isSchool?: boolean} | undefined
  tutorial:
    | {
        userID?: string
        hideProgress?: boolean
        showUnopenedTutorialTask?: () => void
        setTutorialToCurrentTask?: () => void
      }
    | undefined
  viewAsMember: {turnOffAdminPrivileges?: () => void} | undefined
  superAdminDashboard: undefined

  // The member's own settings
  editProfile: {checkRefresh?: () => void} | undefined
  editUserGroups: {isEntryScreen?: boolean} | undefined
  editUserHomeScreenSettings: undefined
  displayQRCode: {title?: string; qrCode?: string; TopContent?: ReactNode; BottomContent?: ReactNode} | undefined
  notificationPreferences: undefined
  changePassword: {userIsCreator?: boolean} | undefined

  // Screens built for one campus or customer
  covid19form: undefined
  covid19VaccinePassport: undefined
  qrscanner: undefined
  roomcheckin: undefined
  /** The time is in epoch milliseconds, as text. */
  placecheckin: {onCheckIn?: (resort: {Name?: string}, time: string) => void} | undefined
  myStatsRGC: undefined
  passport: undefined

  // Screens of every kind that an app is made of
  dynamic: ContentParams
  activityFeed: PortalParams
  activityFeedComments: {
    activityFeedID: string
    postID: string
    postUser?: Member
    allUsers?: Record<string, Member>
    userID?: string
    userName?: string
    isChatStyle?: boolean
    disableLikes?: boolean
    disableComments?: boolean
    canComment?: boolean
    portalID?: string
  }
  activityFeedManageUsers: {
    activityFeedID: string
    isChatStyle?: boolean
    restrictedToFeedSubscribers?: boolean | null
  }
  dynamicForm: PortalParams & {isGlobalForm?: boolean; userIsCreator?: boolean}
  form: PortalParams
  events: PortalParams
  eventDetail: {event: ShownEvent}
  schedule: undefined
  food: undefined
  foodHours: undefined
  buildings: undefined
  webStatic: undefined
  webNav: WebPageParams
  pdfDocument: WebPageParams
  webNavWithButton: PortalParams
  listWebNavs: PortalParams
  listWebNavsSplit: PortalParams
}

export type RouteName = keyof Routes

export type Navigation = NativeStackNavigationProp<Routes>

/** Start-up draws some screens without a route, and any screen may be opened without parameters. */
export type ScreenProps<Name extends RouteName> = PropsWith<Routes[Name]>

/** An interface is compared by its parameters, not by the route's name: one screen can serve two routes. */
interface PropsWith<Params> {
  navigation: Navigation
  route?: {params?: Params}
}

// Parameters that several routes share

/** Reads all screens of the app again, hands them over, and refreshes the home screen unless told not to. */
export type OnUpdatePortal = (onDone?: (portals: Portal[]) => void, refresh?: boolean) => void

/** What a tile tells the screen it opens. Links and messages know less of it, but always `navName`. */
export type PortalParams = Portal & {onUpdatePortal?: OnUpdatePortal}

/** A link with its title, or a screen of the app that shows a page. */
export type WebPageParams =
  | {title: string; url: string; onPickURL?: (url: string) => void; navName?: undefined}
  | (PortalParams & {title?: string; url?: undefined; onPickURL?: undefined})

/** A stored screen, or content that is still being made. */
export type ContentParams =
  (PortalParams & {portalOverride?: undefined}) | (Partial<PortalParams> & {portalOverride: PortalOverride})

/** What the admin menu hands to each screen of a privilege, whether that one needs it or not. */
export type AdminMenuParams = {checkRefresh?: () => void; onUpdatePortal?: OnUpdatePortal}

/** The name somebody gave on the way in, handed on so that it is asked once. */
export type PassedName = {fullName?: string}

export type PickedAccountType = AccountType & {key: string}

/** What is known of a member before sign-up. Only an invitation that the server made has a key. */
export type Invitation = Member & {invitationKey?: string}

/** Lists show invited people among the members. */
export type ListedMember = Member & {isInvitation?: boolean}

// Records that one screen hands to another, with the fields that are read there

export type PortalOverride = {
  title?: string
  content?: ContentBlock[]
  backgroundColor?: string
  isFromMiniScreen?: boolean
  updateContent?: (changed: {title?: string; content: ContentBlock[]; backgroundColor?: string}) => void
}

/** Each kind of block has fields of its own. */
export type ContentBlock = {type: string; [field: string]: unknown}

/** Times keep the form of their source. */
export type ShownEvent = {
  event?: string
  location?: string
  day: string | Date
  startTime: string | Date
  endTime?: string | Date
  details?: string
  htmlLink?: string | null
  durationInDays: number
  timeText: string
}

export type NotificationRequest = {
  title?: string | null
  body?: string | null
  url?: string | null
  chatEnabled?: boolean
  portalID?: string
  audience?: {
    accountTypes?: string[]
    groups?: string[]
    users?: string[]
    invitationStatus?: 'all' | 'current' | 'invited'
  }
  deliveryMethod?: {pushNotification?: boolean; email?: boolean; textMessage?: boolean; phoneCall?: boolean}
}

// Records of the payment processor: amounts in cents, times in seconds

export type Customer = {
  id?: string
  name?: string | null
  email?: string | null
  phone?: string | null
  address?: {postal_code?: string | null} | null
  invoice_settings?: {default_payment_method?: PaymentMethod | null}
}

export type PaymentMethod = {
  type?: string
  card?: {brand?: string; funding?: string; last4?: string; exp_month?: number; exp_year?: number}
  us_bank_account?: {bank_name?: string; account_type?: string; last4?: string; routing_number?: string}
  billing_details?: {name?: string | null; address?: {postal_code?: string | null} | null}
}

export type AccountToBill = {userID: string; name: string; defaultPaymentMethod?: PaymentMethod | null} & (
  | {type: 'user'; child?: undefined}
  | {type: 'child'; child: Child}
)

export type Invoice = {
  id: string
  /** "paid_out_of_band_invoice" in a payment history: paid by cash or check. */
  type?: string
  number?: string | null
  status?: string | null
  paid?: boolean
  paid_out_of_band?: boolean
  collection_method?: string
  amount_due?: number
  amount_paid?: number
  subtotal?: number
  total?: number
  created: number
  due_date?: number | null
  next_payment_attempt?: number | null
  status_transitions?: {paid_at?: number | null}
  customer_name?: string | null
  customer_email?: string | null
  metadata?: BillingMetadata | null
  discounts?: {coupon?: Coupon}[]
  lines?: {data?: InvoiceLine[]}
  /** Only its id when the server didn't look it up; so is `latest_charge`. */
  payment_intent?: PaymentIntent | string | null
  hosted_invoice_url?: string | null
  invoice_pdf?: string | null
  stripeURL?: string
}

export type BillingMetadata = {wfChildID?: string; toBePaidOutOfBand?: string | boolean}

export type Coupon = {name?: string | null; percent_off?: number | null; amount_off?: number | null; duration?: string}

export type InvoiceLine = {
  description?: string | null
  amount?: number
  metadata?: {type?: string; percent?: string | number; thresholdDollarValue?: string | number} | null
}

export type PaymentIntent = {
  status?: string
  last_payment_error?: {message?: string} | null
  latest_charge?: {status?: string; failure_code?: string | null; failure_message?: string | null} | string | null
}

export type Charge = {
  id: string
  amount: number
  created: number
  status?: string
  description?: string | null
  metadata?: {wfChildID?: string; checkoutSessionID?: string; productName?: string} | null
  billing_details?: {name?: string | null; email?: string | null}
  payment_method_details?: Pick<PaymentMethod, 'type' | 'card' | 'us_bank_account'> | null
  receipt_url?: string | null
  stripeURL?: string
}

export type Subscription = {
  id: string
  status: string
  items: {data: {quantity?: number; price: Price}[]}
  /** Only its id when the server didn't look it up. */
  customer?: Customer | string
  collection_method?: string
  created: number
  trial_end?: number | null
  current_period_end?: number
  cancel_at?: number | null
  cancel_at_period_end?: boolean
  metadata?: BillingMetadata | null
  stripeURL?: string
}

export type Price = {unit_amount?: number | null; recurring?: Recurring | null; product?: {name?: string}}

export type Recurring = {interval?: string; interval_count?: number}

/** What a member bought without an invoice, as the server keeps it. */
export type Order = {
  appID?: string
  sessionID?: string
  timestamp?: string | number
  totalPrice?: number
  mode?: string
  subscriptionID?: string
  customerID?: string
  receiptUrl?: string
  lineItems?: {
    product?: {name?: string; description?: string | null}
    quantity?: number
    amountTotal?: number
    recurring?: Recurring | null
    /** JSON text: answers by question. */
    questionResponses?: string
  }[]
}

// Records of the partner service

/** A whole number, or the same as digits where it was cut out of a text. */
export type PartnerID = number | string

export type Child = {
  id: number
  first_name?: string
  last_name?: string
  profile_photo?: string
  birth_date?: string
  gender?: string
  classroom_ids?: number[]
  program?: string
  grade?: string
  hours_string?: string
  allergies?: string
}

export type ClassroomPost = {
  id?: PartnerID
  date?: string
  normalized_text?: string
  html?: string
  author?: string
  author_id?: PartnerID
  classroom_id?: PartnerID
  photo_url?: string
  large_photo_url?: string
  staff_unprocessed?: boolean
  private?: boolean
}

export type ConferenceReport = {
  id: PartnerID
  name?: string
  created_at?: string
  child_id: PartnerID
  data?: ReportPart[]
}

export type ReportPart = {
  type: string
  title?: string
  label?: string
  text?: string
  columns?: string[]
  skills?: string[]
  width?: number | string
  pull_right?: boolean
  values?: string[]
  descriptions?: string[]
  data?: {
    value?: string | number
    logo?: string
    photo?: string
    caption?: string
    scores?: (string | number | null)[][]
    groups?: {id: PartnerID; name?: string; description?: string; children?: ReportLessons[]}[]
    notes?: Record<string, string>
  }
}

export type ReportLessons = {
  name?: string
  lessons?: {id: PartnerID; name?: string; proficiency?: number; proficiency_name?: string}[]
  children?: ReportLessons[]
}
