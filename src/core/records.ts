import type {PrivilegeKey} from './adminPrivileges'
import type {Answers, ButtonBlock, TextBlock} from './blocks'
import type {CommunityType} from './communityTypes'

/** What people choose for their app. Older apps lack fields, so every reader brings its own fallback. */
export type GlobalConfig = {
  names?: {full?: string; nickname?: string}
  descriptionLong?: string
  termsOfServiceLink?: string
  colors?: {
    primary?: string
    navbar?: string
    navbarText?: string
    background?: string
    text?: string
    button?: string
    portal?: string
    /** By the banner's type. */
    bannerMessage?: Record<string, string>
  }
  portalShape?: 'circle' | 'square'
  searchBarEnabled?: boolean
  publicPagesEnabled?: boolean
  chatEnabled?: boolean
  advancedComponentsEnabled?: boolean
  granularSecurityEnabled?: boolean
  textMessagingEnabled?: boolean
  phoneCallsEnabled?: boolean
  analyticsEnabled?: boolean
  scheduledNotificationsEnabled?: boolean
  commerceEnabled?: boolean
  commerceBillingEnabled?: boolean
  wrenfieldIntegrationEnabled?: boolean
  wrenfieldConfig?: {ssoDisabled?: boolean}
  advancedAnalyticsLink?: string
  welcomeScreenButton?: {text?: string; url?: string}
  appDesigner?: {name?: string; link?: string}
  sourceDiscoveredVantilo?: string
  /** The member whose home screen every account type gets. */
  defaultPortalsConfig?: {trackOneHomeScreenForAllDefaults?: boolean; userToTrack?: string}
  aiDisabled?: boolean
  /** Nobody owns the app yet: whoever joins next does. */
  appIsUnclaimed?: boolean
  portalsConfigCustomizationDisabled?: boolean
  /** Added by the home screen, for this session. */
  appType?: CommunityType
}

/** The message to everybody on top of the home screen. */
export type Banner = {
  active?: 'yes' | 'no'
  /** The plain text. Older banners have only this. */
  text?: string
  textItem?: TextBlock
  type?: string
  backgroundColor?: string
  showButton?: boolean
  buttonItem?: ButtonBlock
}

/** An app's entry in the public directory. */
export type AppMetadata = {
  name?: string
  communityType?: string
  creator?: string
  public?: boolean
  locked?: boolean
  hideInVantilo?: boolean
}

/** An edition, or a group of apps that one build shows. */
export type MetaApp = {
  apps?: Record<string, true>
  primaryApp?: string
  title?: string
  name?: string
  logo?: string
  shortDescription?: string
  selectionSubtitle?: string
  appCreation?: {
    enabled?: boolean
    limitToAdminsWhoCanPublish?: boolean
    publishingDisabled?: boolean
    explanationHeader?: string
    explanationDescription?: string
  }
}

/** One screen of an app, as listings name it. */
export type PortalMetadata = {
  txtName?: string
  imgName?: string
  icon?: string
  iconURL?: string
  portalType?: string
  allowedAccountTypes?: Record<string, boolean> | null
  restrictedToFeedSubscribers?: true | null
}

/** The same with the key it is stored under. */
export type Portal = PortalMetadata & {navName: string}

/** A role within an app. */
export type AccountType = {
  title?: string
  icon?: string
  iconURL?: string
  /** The home screen of new members, by `navName`. */
  defaultPortals?: string[]
  locked?: boolean
  /** Whom members of this type may write to: anybody, or the types set to true. */
  chatPermissions?: boolean | {accountTypes?: Record<string, boolean>}
  wfRole?: 'parent' | 'teacher' | 'admin' | 'family_member'
}

/** Whom a member may notify, when not everybody. */
export type AllowedAudience = {accountTypes?: Record<string, boolean>; groups?: Record<string, boolean>}

export type Privileges = {[Key in PrivilegeKey]?: true | (Key extends 'PushNotifications' ? AllowedAudience : never)}

export type Tasks = {todo?: Record<string, true>; done?: Record<string, true>}

export type DeliveryPreferences = {
  receivePushNotifications?: boolean
  receiveEmailForAll?: boolean
  receiveTextMessages?: boolean
  receivePhoneCalls?: boolean
}

/** An entry of a member's inbox. */
export type UserNotification = {
  title?: string
  body?: string
  timestamp?: string
  chat?: string
  notificationDetails?: string
  unopened?: true
  stripeInvoiceID?: string
  /** The screen that the message points to. */
  portalID?: string
}

/** The same as screens get it: `date` also for entries that only their key dates. */
export type InboxEntry = UserNotification & {key: string; date: Date}

/** What a push says beside its words, so that it leads to its message. */
export type PushSubject = {
  databaseAppID: string
  /** Who wrote it. */
  sender?: string
  chat?: string
  /** Key of the inbox entry, or of the notification that it shows. */
  entry?: string
}

/** A message to many. Whoever writes one sends only the fields that matter to it. */
export type PushNotificationRequest = {
  title?: string | null
  body?: string | null
  url?: string | null
  /** Recipients may reply to the sender. */
  chatEnabled?: boolean
  /** `navName` of the screen that the message is about. */
  portalID?: string
  /** Everybody when missing. An empty list limits nothing. */
  audience?: {
    accountTypes?: string[]
    groups?: string[]
    users?: string[]
    invitationStatus?: 'all' | 'current' | 'invited'
  }
  /** The inbox gets it in any case. */
  deliveryMethod?: {pushNotification?: boolean; email?: boolean; textMessage?: boolean; phoneCall?: boolean}
}

export type DeviceData = {
  brand?: string | null
  manufacturer?: string | null
  modelName?: string | null
  deviceName?: string | null
  deviceYearClass?: number | null
  osName?: string | null
  osVersion?: string | null
  platformOS?: string
  standaloneAppSlug?: string
  pushToken?: string
  lastUsedAtTimestamp?: string
}

/** A member of one app. Answers to the app's own sign-up questions stand beside these, under the question's key. */
export type Member = {
  firstName?: string
  lastName?: string
  email?: string
  type?: string
  year?: string
  schoolID?: string
  phoneNumber?: string
  createdAtTimestamp?: string
  invitedAtTimestamp?: string
  invitedByUser?: string
  privileges?: Privileges
  groups?: Record<string, true>
  /** The member's own home screen, by `navName`. */
  portals?: string[]
  /** The same in older records: JSON text of a list of {navName}. */
  homeOrder?: string
  homeScreenSettings?: {useDefaultPortalsForHomeScreen?: boolean}
  tasks?: Tasks
  internalAdminNote?: string
  lastViewedRootAtTimestamp?: string
  analytics?: {sessionCount?: number}
  /** By the `navName` of the form's screen. */
  savedFormAnswers?: Record<string, Answers>
  notifications?: {all?: Record<string, UserNotification>; unopened?: unknown; preferences?: DeliveryPreferences}
  devices?: Record<string, DeviceData>
  /** The one device of older records. */
  pushToken?: string
  personalization?: {admin?: {billing?: {filters?: Record<string, unknown>}}}
  commerce?: {stripeCustomerID?: string}
  wfIDs?: {wfUserID?: string | number; wfSchoolID?: string | number; signedInWithWF?: true}
  /** The record's key, added by readers. */
  uid?: string
}

/** What members may know of each other. The API makes it from the member's record. */
export type MemberCard = Pick<Member, 'firstName' | 'lastName' | 'type' | 'groups' | 'privileges'> & {isMember: true}

/** What is known of a member before sign-up. Only an invitation that the server made has a key. */
export type Invitation = Member & {invitationKey?: string}

/** Lists show invited people among the members. */
export type ListedMember = Member & {uid: string; isSuperAdmin?: boolean; isInvitation?: boolean; isMember?: true}

/** Somebody to reach, without a name. */
export type AnonymousMember = {
  groups?: Record<string, true>
  isInvitation?: boolean
  receiveTextMessages?: boolean
  receivePhoneCalls?: boolean
  /** The same for all who share a number. */
  phone?: number
}

// What members write

type FormAnswer = {
  /** "listBuilder" questions are answered with a list of {text, inputValue}. */
  answer?: string | string[] | {text: string; inputValue?: string}[]
  /** Missing where nothing of it was filled in: the database keeps no empty record. */
  question?: {inputType?: string; question?: string; listItemInputName?: string}
}

/** By the question's id. */
export type FormAnswers = Record<string, FormAnswer>

/** What a member writes, in a post or below one. */
export type NewActivityFeedComment = {message?: string; media?: string; links?: {url: string; name: string}[]}
export type NewActivityFeedPost = NewActivityFeedComment & {allowRSVP?: boolean}
