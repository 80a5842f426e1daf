import type {
  Child,
  ChildForm,
  Classroom,
  ClassroomPost,
  ConferenceReport,
  PartnerUser,
  TrackingEvent,
} from './partnerRecords'
import type {
  CheckoutSession,
  CollectionMethod,
  ConnectedAccount,
  Coupon,
  Customer,
  HistoryEntry,
  Invoice,
  PaymentMethod,
  Product,
  ShopOrder,
  Subscription,
  SubscriptionDetails,
  UpcomingInvoice,
} from './paymentRecords'
import type {
  CouponRequest,
  InvoiceItem,
  InvoiceOptions,
  ProductItem,
  ProductRequest,
  SeenProduct,
  SubscriptionOptions,
  TypedSurcharge,
  VantiloFees,
} from './paymentRequests'
import type {
  AnonymousMember,
  FormAnswers,
  Invitation,
  Member,
  NewActivityFeedComment,
  NewActivityFeedPost,
  PortalMetadata,
  PushNotificationRequest,
} from './records'
import type {wfIntegrationStatuses} from './wrenfield'

/*
 * The cloud API, which `src/data` asks and `server/api` answers: who may call an endpoint, what it is asked and what it
 * answers. Both sides are compiled against it.
 *
 * - An endpoint takes a valid token, and the server looks up each caller's rights. What is for "anybody" also answers
 *   without one, and with one knows who asks.
 * - Without a `request` there is nothing to say.
 * - Every record in reply may also say `success` and `message`, and without a `reply` that is all. A refusal is
 *   {success: false, message}. What is marked `text` answers in plain text instead.
 * - What is marked `get` is asked without a body.
 * - What the API does by itself, and what the access rules need of it, stands in docs/hosting.md.
 */

type Done = {success: boolean; message?: string}

type ID = string
/** Of the connected school: a number or its text. */
type PartnerID = number | string
/** Arrives as ISO text. */
type Time = Date | string

type Joining = {
  /** Whoever was invited by mail may show their code instead of the passcode. */
  'try-to-unlock-app': {who: 'anybody'; request: {passcode: string}; reply: {isInvitation?: true}}
  'try-to-unlock-accountType': {
    who: 'anybody'
    request: {passcode: string; accountType: ID}
    reply: {isInvitation?: true}
  }
  /** Whether somebody could still join with an invitation code: with `own`, whether the caller could. */
  'check-if-pending-user-invitations-exist': {who: 'anybody'; request: {own?: true}; reply: boolean}
  'get-user-from-invitation-code': {who: 'anybody'; request: {code: string}; reply: {user: Invitation | null}}
  'redeem-user-invitation': {who: 'anybody'; request: {invitationKey: ID}}
  /** Somebody joined without their code: what was meant for them is settled. */
  'mark-user-invitation-as-unused': {who: 'anybody'; request: {email: string}}
  /** An app that was made for somebody has found its owner. */
  'mark-app-as-claimed': {who: 'anybody'}
  'send-welcome-email': {request: {appIsWithinVantilo?: boolean; [aboutMember: string]: unknown}}
}

type Members = {
  'send-invitations': {
    request: {
      commaSeparatedEmails?: string
      contacts?: {firstName?: string; lastName?: string; email?: string}[]
      message?: string
      /** Fields that every invited person starts with. */
      account?: Member
      /** Sends this one again, and invites nobody else. */
      resendToInvitationKey?: ID
      webLink?: string
      senderName?: string
      senderEmail?: string
      appStoreInfo?: object
      logoURL?: string
    }
    /** `leftOut`: those whom the sender can only invite later. */
    reply: {invited: string[]; leftOut?: string[]}
  }
  /** By account type: enough to count whom a message reaches, not to tell who they are. Everybody, or these alone. */
  'get-anonymized-users': {request: {users?: ID[]}; reply: Record<string, AnonymousMember[]>}
  /** Puts a screen on everybody's home screen: at the end, or at a position counted from 0. */
  'add-portal-for-all-users': {request: {portalID: ID; index?: number | null}}
  'add-task-for-all-users': {request: {task: ID; type: 'todo' | 'done'}}
  'post-form-response': {request: {formID: ID; answers?: FormAnswers}}
}

type Notification = PushNotificationRequest & {databaseAppID?: ID; appIsWithinVantilo?: boolean}
/** The scheduled one whose place this takes. */
type Replacing = {replacedEventID?: ID}

type Messages = {
  'send-push-notification': {request: Notification & Replacing}
  'create-scheduled-notification': {
    request: {timestamp: Time; notification: Notification; schedulerUserID?: ID} & Replacing
  }
  'delete-scheduled-event': {request: {eventID: ID}}
  'delete-all-scheduled-notifications': object
  /** Each number costs one credit. */
  'send-text-messages-and-phone-calls': {
    request: {commaSeparatedPhoneNumbers: string; message: string; shouldText?: boolean; shouldCall?: boolean}
  }
  /** For the platform's own people. */
  'update-phone-credits': {request: {credits: number}}
  'create-checkout-session-to-buy-phone-credits': {request: {credits: number}}
  /** The message is stored already: this tells everybody else in the chat. */
  'post-chat-message': {
    request: {
      chatID: ID
      message: string
      title?: string
      overwriteTitle?: boolean
      notificationKey?: ID
      appIsWithinVantilo?: boolean
    }
  }
}

/** A feed, and the screen that shows it. */
type InFeed = {activityFeedID: ID; portalID: ID; appIsWithinVantilo?: boolean}

type Feeds = {
  'post-activity-feed-post': {request: InFeed & {post: NewActivityFeedPost}}
  'post-activity-feed-comment': {request: InFeed & {postID: ID; comment: NewActivityFeedComment}}
  'delete-activity-feed-post': {request: {activityFeedID: ID; postID: ID}}
  'delete-activity-feed-comment': {request: {activityFeedID: ID; postID: ID; commentID: ID}}
}

type PaymentSettings = {
  /** Gives the app an account at the payment processor. */
  'stripe-create-connected-account': {reply: {account: ID; error?: unknown}}
  /** The processor's page on which the owner completes the account. */
  'stripe-create-connected-account-link': {reply: {url: string; error?: unknown}}
  /** Opens the processor's own parts inside the app. */
  'stripe-connected-account-create-account-session': {reply: {client_secret: string}}
  'stripe-fetch-connected-account': {reply: ConnectedAccount}
  /** What is missing, or empty, stays as it was. */
  'stripe-connected-account-update-transaction-service-fees-and-discounts': {
    request: {serviceFee?: TypedSurcharge; achDiscount?: TypedSurcharge}
  }
  /** What a payment of so many cents costs the seller. */
  'stripe-connected-account-calculate-transaction-fees': {
    request: {amount: number}
    reply: {totalFee: {card: number; ach: number}}
  }
  /** For the platform's own people. */
  'update-commerce-vantilo-fees': {request: {vantiloFees: VantiloFees}}
}

type Payers = {
  /** The signed-in member unless another is named. */
  'stripe-connected-account-fetch-customer': {
    request: {userID?: ID; createCustomerIfDoesntExist?: boolean; expandDefaultPaymentMethod?: boolean}
    reply: Customer
  }
  /** By customer. */
  'stripe-connected-account-fetch-customers-default-payment-methods': {reply: {customers: Record<ID, PaymentMethod>}}
  /** The processor's page on which payers manage their own data. */
  'stripe-connected-account-create-customer-portal-session': {
    request: {stripeCustomerID?: ID | null; flowType?: 'payment_method_update' | null}
    reply: {customerPortalSessionURL: string}
  }
}

type Purchase = {productID: ID; questionResponses?: Record<string, unknown>}

type Shop = {
  'stripe-connected-account-fetch-products': {reply: {data: Product[]}}
  'stripe-connected-account-fetch-product': {who: 'anybody'; request: {productID: ID}; reply: Product}
  'stripe-connected-account-create-product': {request: {product: ProductRequest}}
  'stripe-connected-account-edit-product': {request: {productID: ID; product: ProductRequest; seen?: SeenProduct}}
  'stripe-connected-account-create-checkout-session': {request: Purchase; reply: {checkoutSessionURL: string}}
  'stripe-connected-account-create-checkout-session-unauthenticated': {
    who: 'anybody'
    request: Purchase
    reply: {checkoutSessionURL: string}
  }
  'stripe-connected-account-fetch-checkout-session': {
    request: {checkoutSessionID: ID}
    reply: {session: CheckoutSession}
  }
  /** What the app has sold. */
  'stripe-connected-account-fetch-orders': {reply: ShopOrder[]}
  /** Both of these repeat the reason of a refusal as `error`. */
  'stripe-connected-account-create-coupon': {request: {couponData: CouponRequest}; reply: {error?: string}}
  'stripe-connected-account-delete-coupon': {request: {couponId: ID}; reply: {error?: string}}
  'stripe-connected-account-fetch-coupons': {request: {active?: boolean}; reply: {coupons: {data: Coupon[]}}}
}

/** Admins ask about everybody's bills, members about their own. */
type About = {stripeCustomerID?: ID | null; wfChildID?: PartnerID | null; limit?: number | null}

type Invoices = {
  'stripe-connected-account-create-invoice': {
    request: {userID: ID; invoiceItems: InvoiceItem[]; productItems?: ProductItem[]} & InvoiceOptions
    /** The bill is there, but what it was to be charged to was refused. */
    reply: {isRefused?: boolean}
  }
  'stripe-connected-account-fetch-invoices': {
    request: About & {unpaidOnly?: boolean; paidOnly?: boolean; subscriptionID?: ID | null}
    reply: {invoices: Invoice[]}
  }
  'stripe-connected-account-fetch-invoice': {request: {invoiceID: ID}; reply: {invoice: Invoice}}
  /** Charges the caller's own way to pay. `amount`: what they agreed to, in cents; nothing else is charged then. */
  'stripe-connected-account-pay-invoice': {request: {invoiceId: ID; amount?: number}}
  'stripe-connected-account-cancel-invoice': {request: {invoiceId: ID}}
  /** Paid outside the processor. */
  'stripe-connected-account-mark-invoice-paid': {request: {invoiceId: ID}}
  'stripe-connected-account-fetch-payment-history': {
    request: About & {limitMonthsBack?: number | null}
    reply: {allCharges: HistoryEntry[]}
  }
  /** Sum of what is still due. */
  'stripe-connected-account-fetch-invoice-analytics': {reply: {totalUnpaid: number}}
  /** Sum of what came in. */
  'stripe-connected-account-fetch-charges-analytics': {reply: {totalEarnings: number}}
}

type Subscriptions = {
  'stripe-connected-account-create-subscription': {
    request: {userID: ID; subscriptionItems: ProductItem[]} & SubscriptionOptions
    reply: {subscription?: Subscription; subscriptions?: Subscription[]}
  }
  /** Without statuses: all that aren't canceled. */
  'stripe-connected-account-fetch-subscriptions': {
    request: About & {statuses?: string[]}
    reply: {subscriptions: Subscription[]}
  }
  'stripe-connected-account-fetch-subscription': {request: {subscriptionID: ID}; reply: SubscriptionDetails}
  'stripe-connected-account-fetch-upcoming-invoice': {
    request: {stripeCustomerID?: ID | null; subscriptionID?: ID | null}
    reply: {upcomingInvoice: UpcomingInvoice | null}
  }
  'stripe-connected-account-update-subscription-child': {request: {subscriptionId: ID; wfChildID: PartnerID}}
  'stripe-connected-account-update-subscription-collection-method': {
    request: {subscriptionID: ID; collectionMethod: CollectionMethod; daysUntilDue?: number}
  }
  /** It ends with its current period. */
  'stripe-connected-account-cancel-subscription': {request: {subscriptionID: ID}}
}

/** Passwords are encrypted for the server alone. */
type Credential = {email: string; encryptedPassword: string}

type SchoolConnection = {
  'wf-check-integration': {
    who: 'anybody'
    reply: {status: keyof typeof wfIntegrationStatuses; schoolID?: PartnerID}
  }
  'wf-authenticate-integration': {
    /** Without a school, an admin of several is asked which of them it is. */
    request: Credential & {legalTermsAccepted: string; legalTermsAcceptanceTimestamp: Time; schoolID?: number}
    reply: {success: boolean; message?: string; schools?: {id: number; name: string}[]}
  }
  /** Does something only where an invitation waits. */
  'wf-accept-invitation-vantilo-account': {who: 'anybody'}
  'wf-sign-in-unauthenticated': {
    who: 'anybody'
    request: Credential
    reply: {
      firebaseAuthToken: string
      data: {
        id: number
        school_id: number
        first_name?: string
        last_name?: string
        email?: string
        phoneNumber?: string
        primaryRole?: string
      }
      /** What an admin has prepared for this address. */
      invitation?: Invitation
      /** With a refusal: it isn't the end, and `message` says how to go on. */
      isNextStep?: true
    }
  }
  /** Finds members by the addresses they sign in with. */
  'wf-link-user-accounts': {reply: {data: {newlyLinkedWFUsers?: unknown[]}}}
  /** Relays the school's announcements until the scheduled event of that name is deleted. */
  'wf-enable-recurring-announcement-listener': object
  /** A request to the school's own interface: what comes back follows from its address, which is `endpoint` here. */
  'wf-authenticated-api-call': {
    request: {
      endpoint: string
      method?: 'get' | 'post' | 'put'
      /** A record as JSON text. */
      jsonBody?: string | null
      /** Fields of the record as JSON text. It isn't changed where somebody else has changed one of them meanwhile. */
      seen?: string
      appendSchoolID?: boolean
      prependSchoolID?: boolean
      /** Further query text, beginning with "&". */
      paramStringToAppend?: string
      returnAsJSON?: boolean
    }
    reply: {data: unknown}
  }
}

type OwnChild = {childID: PartnerID}

type Families = {
  'wf-fetch-own-children': {reply: {data: Child[]}}
  'wf-fetch-own-classrooms': {reply: {data: Classroom[]}}
  'wf-fetch-own-child-activity': {request: OwnChild; reply: {data: ClassroomPost[]}}
  'wf-fetch-own-child-forms': {request: OwnChild; reply: {data: ChildForm[]}}
  'wf-fetch-own-child-conference-reports': {request: OwnChild; reply: {data: ConferenceReport[]}}
  /** Days as "2024-03-05", both included. */
  'wf-fetch-own-child-daily-tracking': {
    request: OwnChild & {startDate: string; endDate: string}
    reply: {data: {events?: TrackingEvent[]; dailyTrackingLink?: string}}
  }
  'wf-set-self-as-own-child-payment-profile': {request: OwnChild}
}

type SchoolLife = {
  'wf-fetch-all-users-simple': {reply: {data: PartnerUser[]}}
  'wf-fetch-all-children-simple': {reply: {data: Child[]}}
  /** Lessons by id. */
  'wf-fetch-lesson-sets': {
    request: {lessonSetIDs: PartnerID[]}
    reply: {data: Record<string, {name?: string; lessonSetID?: number}>}
  }
  /** The lesson's page as HTML text. */
  'wf-fetch-lesson-details-html': {
    request: {lessonID: PartnerID; childID?: PartnerID; lessonSetID?: PartnerID}
    reply: {data: string}
  }
  /** Address of a member's photo or of somebody's at the school; the caller's own without either. */
  'wf-fetch-user-profile-photo': {request: {userID?: ID | null; wfID?: PartnerID | null}; reply: {data: string}}
}

/** Each of these requests also names its app, as `databaseAppID`. */
type OfApp = Joining &
  Members &
  Messages &
  Feeds &
  PaymentSettings &
  Payers &
  Shop &
  Invoices &
  Subscriptions &
  SchoolConnection &
  Families &
  SchoolLife & {
    /** A text that holds a JSON list of content blocks somewhere. */
    'ai-generate-portal': {
      request: {messages: {role: 'user' | 'assistant'; content: string}[]}
      text: true
    }
  }

/** Only the maker gets the secret, and whoever can repeat it will own the app. */
type NewApp = {appID: ID; makerSecret: string}

/** Shown in turn while an app is being made. */
type LoadingMessages = {loadingMessage: string; stillLoadingMessage?: string; finishedMessage: string}

type OfPlatform = {
  'create-new-app': {
    who: 'anybody'
    request: {
      name: string
      description: string
      communityType: string
      color: string
      userAccountTypes: {key: string; title: string; icon: string}[]
      portals?: unknown
      source?: string
      extraMetadata?: {website?: string; wantStandaloneApp?: boolean}
      metaAppID?: ID
      empty?: boolean
    }
    reply: NewApp
  }
  'create-new-app-from-website-url': {who: 'anybody'; request: {website: string}; reply: NewApp}
  'get-app-creation-loading-message-from-website-url': {
    who: 'anybody'
    request: {website: string}
    reply: LoadingMessages
  }
  'get-app-creation-loading-message-from-description': {
    who: 'anybody'
    request: {name: string; description: string; type: string}
    reply: LoadingMessages
  }
  /** Screens to start from, by their names. */
  'get-template-portals': {
    who: 'anybody'
    request: {communityType: string}
    reply: {metadata: Record<string, PortalMetadata>; content: Record<string, object>}
  }
  'get-total-apps-created': {who: 'anybody'; get: true; reply: number}
  'get-api-version': {who: 'anybody'; get: true; text: true}
  'ai-general-respond-to-prompt': {
    request: {prompt: string; systemPrompt?: string | null}
    text: true
  }
  /** A PNG picture, of a size as "1024x1024". */
  'ai-generate-image': {request: {prompt: string; size?: string}; reply: {imageBase64: string}}
  /** For the platform's own people, who release builds with it. */
  'trigger-forgemill': {request: {command: string}}
}

export type CloudAPI = OfApp & OfPlatform

/** All others name their app. */
export const ofPlatform: Record<keyof OfPlatform, true> = {
  'create-new-app': true,
  'create-new-app-from-website-url': true,
  'get-app-creation-loading-message-from-website-url': true,
  'get-app-creation-loading-message-from-description': true,
  'get-template-portals': true,
  'get-total-apps-created': true,
  'get-api-version': true,
  'ai-general-respond-to-prompt': true,
  'ai-generate-image': true,
  'trigger-forgemill': true,
}

export type EndpointName = keyof CloudAPI

/** Those with these marks, as {text: true}. */
export type EndpointWith<Marks> = {[Name in EndpointName]: CloudAPI[Name] extends Marks ? Name : never}[EndpointName]

type Asked<Name extends EndpointName> = CloudAPI[Name] extends {request: infer Request} ? Request : object

export type RequestTo<Name extends EndpointName> = Asked<Name> &
  (Name extends keyof OfApp ? {databaseAppID: ID} : object)

/** What a request says beside the app that is open. Whoever had to wait for something before names theirs. */
export type FieldsOf<Name extends EndpointName> = Asked<Name> &
  (Name extends keyof OfApp ? {databaseAppID?: ID} : object)

export type ReplyOf<Name extends EndpointName> = CloudAPI[Name] extends {reply: infer Reply}
  ? Reply
  : CloudAPI[Name] extends {text: true}
    ? string
    : Done
