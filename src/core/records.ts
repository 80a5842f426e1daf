import type {PrivilegeKey} from './adminPrivileges'
import type {Answers, ButtonBlock, TextBlock} from './blocks'
import type {CommunityType} from './communityTypes'

/** Settings of an app. Older apps lack some fields, so readers need a fallback. */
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
    /** Colours by type of banner. */
    bannerMessage?: Record<string, string>
  }
  portalShape?: 'circle' | 'square'
  searchBarEnabled?: boolean
  publicPagesEnabled?: boolean
  chatEnabled?: boolean
  /** Admins may add data feeds, embedded HTML and other complex blocks. */
  advancedComponentsEnabled?: boolean
  /** Admins may restrict screens, feeds and notifications to some members, and lock account types with a passcode. */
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
  /** How the app's creator heard of Vantilo. */
  sourceDiscoveredVantilo?: string
  /** All account types get the home screen of the member `userToTrack`. */
  defaultPortalsConfig?: {trackOneHomeScreenForAllDefaults?: boolean; userToTrack?: string}
  aiDisabled?: boolean
  /** The app has no owner yet: the next person who joins becomes its owner. */
  appIsUnclaimed?: boolean
  /** Only admins with the privilege `EditDefaultPortals` can arrange their own home screen. */
  portalsConfigCustomizationDisabled?: boolean
  /** Not stored: the home screen adds it for the current session. */
  appType?: CommunityType
}

/** Message to all members at the top of the home screen. */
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

/** An app's entry in the directory of all apps. Everybody can read it, even if the app isn't `public`. */
export type AppMetadata = {
  name?: string
  communityType?: string
  creator?: string
  public?: boolean
  /** Joining the app takes a passcode or an invitation, except in the app's own build. */
  locked?: boolean
  /** The platform's own build doesn't list the app publicly. Editions still do. */
  hideInVantilo?: boolean
}

/** An edition: a selection of apps, for which there can be a build. */
export type MetaApp = {
  apps?: Record<string, true>
  /** The app that opens at the start, if the user hasn't chosen another one. */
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

/** An app's screen without its content, for lists and tiles. */
export type PortalMetadata = {
  txtName?: string
  imgName?: string
  icon?: string
  iconURL?: string
  portalType?: string
  allowedAccountTypes?: Record<string, boolean> | null
  restrictedToFeedSubscribers?: true | null
}

/** An app's screen without its content, with its key (`navName`). */
export type Portal = PortalMetadata & {navName: string}

/** A role within an app. */
export type AccountType = {
  title?: string
  icon?: string
  iconURL?: string
  /** The home screen of new members, by `navName`. */
  defaultPortals?: string[]
  /** Choosing this type takes a passcode, if the app has `granularSecurityEnabled`. */
  locked?: boolean
  /** Whom members of this type may start chats with: everybody (true), or the account types set to true. */
  chatPermissions?: boolean | {accountTypes?: Record<string, boolean>}
  /** People with this role at the connected school get this account type by default. */
  wfRole?: 'parent' | 'teacher' | 'admin' | 'family_member'
}

/** Limits whom a member may notify. */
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
  /** Id of the admin's notification that this entry shows. In older entries, the key is this id. */
  notificationDetails?: string
  unopened?: true
  stripeInvoiceID?: string
  /** The screen that the message points to. */
  portalID?: string
}

/** An inbox entry for display. `date` is its timestamp or, if that is missing, the time in its key. */
export type InboxEntry = UserNotification & {key: string; date: Date}

/** Data of a push notification. It tells the app which message to open when the user taps the notification. */
export type PushData = {
  databaseAppID: string
  /** The sender's uid. */
  sender?: string
  chat?: string
  /** Key of the inbox entry, or of the notification that the entry shows. */
  entry?: string
}

/** A notification to several members. Only the fields that it needs are set. */
export type PushNotificationRequest = {
  title?: string | null
  body?: string | null
  url?: string | null
  /** Recipients may reply to the sender. */
  chatEnabled?: boolean
  /** `navName` of the screen that the message is about. */
  portalID?: string
  /** If missing, all members and invited people. An empty list inside doesn't restrict the recipients. */
  audience?: {
    accountTypes?: string[]
    groups?: string[]
    users?: string[]
    invitationStatus?: 'all' | 'current' | 'invited'
  }
  /** Further channels: the notification always appears in the inbox. */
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
  /** The `slug` of the build that the device uses. */
  standaloneAppSlug?: string
  pushToken?: string
  lastUsedAtTimestamp?: string
}

/** A member of one app. Answers to the app's own sign-up questions are further fields, named by the question's key. */
export type Member = {
  firstName?: string
  lastName?: string
  email?: string
  type?: string
  year?: string
  /** The member's own number at a campus, not the id of a school. */
  schoolID?: string
  phoneNumber?: string
  createdAtTimestamp?: string
  invitedAtTimestamp?: string
  invitedByUser?: string
  privileges?: Privileges
  groups?: Record<string, true>
  /** The screens on the member's home screen, by `navName`. */
  portals?: string[]
  /** Older form of `portals`: JSON text of a list of {navName}. */
  homeOrder?: string
  homeScreenSettings?: {useDefaultPortalsForHomeScreen?: boolean}
  tasks?: Tasks
  internalAdminNote?: string
  /** When the member last visited the app. */
  lastViewedRootAtTimestamp?: string
  analytics?: {sessionCount?: number}
  /** The last answers to each form, by the `navName` of its screen. */
  savedFormAnswers?: Record<string, Answers>
  notifications?: {all?: Record<string, UserNotification>; unopened?: unknown; preferences?: DeliveryPreferences}
  devices?: Record<string, DeviceData>
  /** Only in older records, which contain a single device. */
  pushToken?: string
  personalization?: {admin?: {billing?: {filters?: Record<string, unknown>}}}
  commerce?: {stripeCustomerID?: string}
  wfIDs?: {wfUserID?: string | number; wfSchoolID?: string | number; signedInWithWF?: true}
  /** The record's key. Not stored, but added when the record is read. */
  uid?: string
}

/**
 * The fields of a member's record that other members may read. The server copies them from the record to this card.
 * `isMember` is always set, since the database doesn't store empty records: members without a name would have no card.
 */
export type MemberCard = Pick<Member, 'firstName' | 'lastName' | 'type' | 'groups' | 'privileges'> & {isMember: true}

/**
 * Details of a person who hasn't signed up yet, from an invitation or from the school service. `invitationKey` is only
 * set if the person has entered the invitation's code.
 */
export type Invitation = Member & {invitationKey?: string}

/** Entry of a member list, which also contains invited people. */
export type ListedMember = Member & {uid: string; isSuperAdmin?: boolean; isInvitation?: boolean; isMember?: true}

/** A possible recipient, without anything that identifies them. */
export type AnonymousMember = {
  groups?: Record<string, true>
  isInvitation?: boolean
  receiveTextMessages?: boolean
  receivePhoneCalls?: boolean
  /** Not the phone number, but an index that is equal for people with the same phone number. */
  phone?: number
}

// Answers, posts and comments

type FormAnswer = {
  /** "listBuilder" questions are answered with a list of {text, inputValue}. */
  answer?: string | string[] | {text: string; inputValue?: string}[]
  /** Missing if all of its fields are empty, since the database doesn't store empty records. */
  question?: {inputType?: string; question?: string; listItemInputName?: string}
}

/** Answers by question id. */
export type FormAnswers = Record<string, FormAnswer>

/** Content of a new comment. New posts have these fields, too. */
export type NewActivityFeedComment = {message?: string; media?: string; links?: {url: string; name: string}[]}
export type NewActivityFeedPost = NewActivityFeedComment & {allowRSVP?: boolean}
