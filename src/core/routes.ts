import type {NativeStackNavigationProp} from '@react-navigation/native-stack'
import type {ReactNode} from 'react'
import type {PrivilegeKey} from './adminPrivileges'
import type {AccountToBill, InterruptedRun} from './billing'
import type {StoredBlock} from './blocks'
import type {Child, ClassroomPost, ConferenceReport} from './partnerRecords'
import type {Charge, Customer, Invoice, OwnOrder, Subscription} from './paymentRecords'
import type {
  AccountType,
  AppMetadata,
  Invitation,
  ListedMember,
  Member,
  Portal,
  PushNotificationRequest,
  UserNotification,
} from './records'

/** Parameters of all routes. Route names are stored in users' data, so they never change. */
export type Routes = {
  // Start-up and home
  /** Selects the first screen at start-up, and renders it in place. */
  vantilo: undefined
  /** The home screen of the app that is open. */
  root: PassedName | undefined

  // The platform's own start screens, and creating an app
  vantiloWelcome: undefined
  vantiloLogin: {setLoggedInEmail?: (email: string) => void} | undefined
  vantiloJoin:
    | (PassedName & {
        navigatedFromProfile?: boolean
        /** Opens this app immediately. */
        navigateToApp?: AppMetadata & {key: string}
        appsJoined?: string[]
      })
    | undefined
  vantiloCreateFromWebsite: (PassedName & {communityTypeName?: string}) | undefined
  vantiloCreateType: (PassedName & {navigatedFromProfile?: boolean}) | undefined
  vantiloCreateTypeGame: undefined
  vantiloCreateDetails: PassedName | undefined

  // Joining an app
  /**
   * `isFromPasscodeScreen`: opened from the passcode screen of a private app. After logging in, people who aren't
   * members of the app return to that screen.
   */
  login: {sso?: 'wrenfield'; isFromPasscodeScreen?: boolean; prefilledEmail?: string} | undefined
  forgotPassword: {prefilledEmail?: string} | undefined
  joinWithInvitationCode: (PassedName & {accountType?: AccountTypeWithKey}) | undefined
  joinLockedApp: (PassedName & ForSignUp) | undefined
  joinLockedAccountType: PassedName & ForSignUp & {accountType: AccountTypeWithKey; userInvitation?: Invitation}
  welcome: PassedName | undefined
  signup: (PassedName & {accountType?: AccountTypeWithKey; userInvitation?: Invitation}) | undefined
  pickAccountType: (PassedName & {userInvitation?: Invitation}) | undefined

  // The member's profile
  /**
   * `checkRefresh` reloads the home screen, here and in all other routes. No screen reads `type` or
   * `userIsDemoAccount`.
   */
  settings: {type?: 'down'; checkRefresh?: () => void; userIsDemoAccount?: boolean} | undefined
  shareApp: {userWantsToInstallMobileApp?: boolean} | undefined

  // Inviting members
  inviteUsers: AdminMenuParams | undefined
  importUsers: undefined

  // Inbox and chats
  notifications: (AdminMenuParams & {type?: 'down'; adminPrivileges?: PrivilegeKey[] | false}) | undefined
  /** Shows a message, or a chat with one member. */
  notificationDetails:
    | {
        notification?: UserNotification & {key: string}
        chatRecipient?: Pick<Member, 'uid' | 'firstName' | 'lastName'>
      }
    | undefined
  /** Without `chatPermissions`, every member can be chosen. */
  selectUsersForChat: {chatPermissions?: AccountType['chatPermissions'] | null} | undefined

  // The admin menu, the list of screens and the list of members
  admin: AdminMenuParams & {type?: 'down'; adminPrivileges: PrivilegeKey[]; turnOffAdminPrivileges?: () => void}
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

  // Single members, and the app's settings
  manageUser: {
    user: ListedMember
    onUserUpdated?: (user: ListedMember) => void
    onUserDeleted?: (uid: string, removal?: Promise<unknown>) => void
    isFromChat?: boolean
    disableUserEditing?: boolean
    renderCustomTopContent?: (user: ListedMember) => ReactNode
  }
  /** Creates a new screen, unless `portalMetadata` contains the `navName` of an existing one. */
  editPortal:
    | {portalMetadata?: Partial<Portal>; portalTypeName?: string; isNew?: true; onUpdatePortal?: ReloadPortals}
    | undefined
  editDefaultPortals: AdminMenuParams | undefined
  editAccountTypes: AdminMenuParams | undefined
  editAllUserGroups: AdminMenuParams | undefined
  editGlobalConfig: AdminMenuParams | undefined
  publish: AdminMenuParams | undefined
  submitToAppStores: undefined

  // Payments, for admins
  commerceSettings: AdminMenuParams | undefined
  commerceBilling: {wrenfieldIsConnected?: boolean} | undefined
  commerceBillingTable: undefined
  commerceBillSomeone: {onInvoiceCreated?: () => void} | undefined
  commerceCreateInvoice: {
    selectedAccounts: AccountToBill[]
    /**
     * - `billed`: the selected accounts that were billed completely. Empty if the admin has finished or given up an
     *   interrupted billing run instead, since the selected accounts still need the current invoice.
     * - `isDone`: all selected accounts were billed completely.
     */
    onInvoiceCreated?: (billed: AccountToBill[], isDone: boolean) => void
    /** An interrupted billing run of these accounts. It is continued immediately. */
    interrupted?: InterruptedRun
  }
  commerceInvoiceDetails: {invoice: Invoice; onInvoiceUpdated?: () => void}
  commerceChargeDetails: {charge: Charge}
  commerceSubscriptionDetails: {subscription: Subscription; onSubscriptionUpdated?: () => void}
  commerceProducts: undefined
  commerceDiscounts: undefined
  commerceOrderHistory: undefined
  paymentHistory: undefined
  openInvoices: undefined
  subscriptions: undefined

  // Payments, for payers
  paymentsCustomerDashboard: {stripeCustomer?: Customer} | undefined
  paymentsCustomerSubscriptionDetails: {subscription: Subscription; child?: Child}
  paymentsCustomerInvoiceDetails: {
    invoice: Invoice
    customerProfile?: Customer | null
    onPaymentSuccess?: () => void
    isPaidInvoice?: boolean
  }
  paymentsCustomerChargeDetails: {charge: Charge}
  paymentsCustomerOrderHistory: {commerceOrders: OwnOrder[]}

  // Members' answers to forms, and messages to members
  formResponses: undefined
  sendPushNotification:
    | (AdminMenuParams & {
        sendAsTextMessage?: boolean
        originalNotification?: PushNotificationRequest | null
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
  /** Shows the posts of all classrooms, or those about one child. */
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

  // Screens for single organisations: campuses and ski resorts
  schedule: undefined
  food: undefined
  foodHours: undefined
  buildings: undefined
  covid19form: undefined
  covid19VaccinePassport: undefined
  qrscanner: undefined
  roomcheckin: undefined
  /** `time` is in milliseconds since 1970, as text. */
  placecheckin: {onCheckIn?: (resort: {Name?: string}, time: string) => void} | undefined
  /** RGC is the organisation Ridgecombe. */
  myStatsRGC: undefined
  passport: undefined

  // The types of screens that admins add to their app, and the screens that open from them
  /** A screen made of blocks. */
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
  /**
   * A built-in form, which admins can't edit. `isGlobalForm`: it exists in every app, for contacting the platform's
   * staff.
   */
  dynamicForm: PortalParams & {isGlobalForm?: boolean; userIsCreator?: boolean}
  /** A form that admins have made of blocks. */
  form: PortalParams
  events: PortalParams
  eventDetail: {event: ShownEvent}
  /** An old type: all its screens show the same web page. */
  webStatic: undefined
  webNav: WebPageParams
  pdfDocument: WebPageParams
  webNavWithButton: PortalParams
  listWebNavs: PortalParams
  listWebNavsSplit: PortalParams
}

export type RouteName = keyof Routes

export type Navigation = NativeStackNavigationProp<Routes>

/** `route` is missing when start-up renders a screen directly. Any screen may be opened without parameters. */
export type ScreenProps<Name extends RouteName> = PropsWith<Routes[Name]>

/** Depends only on the parameters, not on the route's name, so that one screen can serve two routes. */
interface PropsWith<Params> {
  navigation: Navigation
  route?: {params?: Params}
}

// Parameters that several routes share

/**
 * Reloads the app's list of screens and passes it to `onDone`. Also refreshes the home screen, unless `refresh` is
 * false.
 */
export type ReloadPortals = (onDone?: (portals: Portal[]) => void, refresh?: boolean) => void

/** Parameters of a screen that a tile opens. Links and messages may pass fewer fields, but always `navName`. */
export type PortalParams = Portal & {onUpdatePortal?: ReloadPortals}

/** Either a link with its title, or a screen of the app that shows a web page. */
type WebPageParams =
  | {title: string; url: string; onPickURL?: (url: string) => void; navName?: undefined}
  | (PortalParams & {title?: string; url?: undefined; onPickURL?: undefined})

/** Either a stored screen, or unsaved content for a preview (`portalOverride`). */
type ContentParams =
  (PortalParams & {portalOverride?: undefined}) | (Partial<PortalParams> & {portalOverride: PortalOverride})

/** The admin menu passes these callbacks to every screen that belongs to a privilege. */
type AdminMenuParams = {checkRefresh?: () => void; onUpdatePortal?: ReloadPortals}

/** The name that the user has already entered. It is passed on, so that no later screen asks for it again. */
type PassedName = {fullName?: string}

/** The passcode screen was opened from the sign-up form, and returns there. */
type ForSignUp = {isForSignUp?: boolean}

export type AccountTypeWithKey = AccountType & {key: string}

// Records that one screen passes to another, with the fields that are read there

type PortalOverride = {
  title?: string
  content?: StoredBlock[]
  backgroundColor?: string
  /** Whether this is the small live preview of a screen. Only analytics need to know. */
  isFromMiniScreen?: boolean
  updateContent?: (changed: {title?: string; content: StoredBlock[]; backgroundColor?: string}) => void
}

/** Dates and times have the format of their source. */
type ShownEvent = {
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

/** An integer, or its digits if it was extracted from a text. */
type PartnerID = number | string
