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
  vantiloCreateType: (PassedName & {navigatedFromProfile?: boolean}) | undefined
  vantiloCreateTypeGame: undefined
  vantiloCreateDetails: PassedName | undefined

  // Joining an app
  /** From the door of a private app, only its members go on. */
  login: {sso?: 'wrenfield'; isAtDoor?: boolean; prefilledEmail?: string} | undefined
  forgotPassword: {prefilledEmail?: string} | undefined
  joinWithInvitationCode: (PassedName & {accountType?: PickedAccountType}) | undefined
  joinLockedApp: (PassedName & ForSignUp) | undefined
  joinLockedAccountType: PassedName & ForSignUp & {accountType: PickedAccountType; userInvitation?: Invitation}
  welcome: PassedName | undefined
  signup: (PassedName & {accountType?: PickedAccountType; userInvitation?: Invitation}) | undefined
  pickAccountType: (PassedName & {userInvitation?: Invitation}) | undefined

  // The member's profile
  settings: {type?: 'down'; checkRefresh?: () => void; userIsDemoAccount?: boolean} | undefined
  shareApp: {userWantsToInstallMobileApp?: boolean} | undefined

  // Inviting members
  inviteUsers: AdminMenuParams | undefined
  importUsers: undefined

  // Inbox and chats
  notifications: (AdminMenuParams & {type?: 'down'; adminPrivileges?: PrivilegeKey[] | false}) | undefined
  /** A message, or a chat with somebody. */
  notificationDetails:
    | {
        notification?: UserNotification & {key: string}
        chatRecipient?: Pick<Member, 'uid' | 'firstName' | 'lastName'>
      }
    | undefined
  /** Without permissions to keep to, anybody may be chosen. */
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

  // Single members, and how the app is set up
  manageUser: {
    user: ListedMember
    onUserUpdated?: (user: ListedMember) => void
    onUserDeleted?: (uid: string, removal?: Promise<unknown>) => void
    isFromChat?: boolean
    disableUserEditing?: boolean
    renderCustomTopContent?: (user: ListedMember) => ReactNode
  }
  /** Makes a new screen unless it gets one to edit. */
  editPortal:
    | {portalMetadata?: Partial<Portal>; portalTypeName?: string; isNew?: true; onUpdatePortal?: OnUpdatePortal}
    | undefined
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
  commerceCreateInvoice: {
    selectedAccounts: AccountToBill[]
    /**
     * `billed`: those of these accounts that have their bill now. Nobody after an earlier run, or while nobody knows.
     * `isDone`: all have it.
     */
    onInvoiceCreated?: (billed: AccountToBill[], isDone: boolean) => void
    /** A run with these accounts that was interrupted: it goes on at once. */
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

  // Payments, as whoever pays sees them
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

  // Answers from members and messages to them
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
type WebPageParams =
  | {title: string; url: string; onPickURL?: (url: string) => void; navName?: undefined}
  | (PortalParams & {title?: string; url?: undefined; onPickURL?: undefined})

/** A stored screen, or content that is still being made. */
type ContentParams =
  (PortalParams & {portalOverride?: undefined}) | (Partial<PortalParams> & {portalOverride: PortalOverride})

/** What the admin menu hands to each screen of a privilege, whether that one needs it or not. */
type AdminMenuParams = {checkRefresh?: () => void; onUpdatePortal?: OnUpdatePortal}

/** The name somebody gave on the way in, handed on so that it is asked once. */
type PassedName = {fullName?: string}

/** A new passcode is asked for over the form that waits for it. */
type ForSignUp = {isForSignUp?: boolean}

export type PickedAccountType = AccountType & {key: string}

// Records that one screen hands to another, with the fields that are read there

type PortalOverride = {
  title?: string
  content?: StoredBlock[]
  backgroundColor?: string
  isFromMiniScreen?: boolean
  updateContent?: (changed: {title?: string; content: StoredBlock[]; backgroundColor?: string}) => void
}

/** Times keep the form of their source. */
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

/** A whole number, or the same as digits where it was cut out of a text. */
type PartnerID = number | string
