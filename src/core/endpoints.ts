import type {
  CareLogEvent,
  Child,
  ChildForm,
  Classroom,
  ClassroomPost,
  ConferenceReport,
  PartnerUser,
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
  EnteredFeeOrDiscount,
  InvoiceItem,
  InvoiceOptions,
  OrderedProduct,
  ProductRequest,
  SeenProduct,
  SubscriptionOptions,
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
 * Types of the cloud API, shared by the client (`src/data`) and the server (`server/api`).
 *
 * - `who`: who may call the endpoint. If missing, a valid token is required, and the server checks the caller's
 *   privileges. With "anybody", the token is optional, but still identifies the caller.
 * - `request`: the fields of the JSON body. If missing, the endpoint has no parameters.
 * - `reply`: the fields of the JSON response. Every response may also contain `success` and `message`; without `reply`,
 *   these are the only fields. If a request is refused, the response is {success: false, message}.
 * - `text`: the response is plain text instead.
 * - `get`: a GET request without a body.
 *
 * `appIsWithinVantilo` in a request: whether the request comes from a build with many apps, not from a build for a
 * single organisation.
 *
 * docs/hosting.md describes what else the API does: its background jobs, and the records that the access rules rely on.
 */

type SuccessReply = {success: boolean; message?: string}

type ID = string
/** Id of a record at the connected school, as a number or its digits. */
type PartnerID = number | string
/** Sent as ISO text. */
type Time = Date | string

type Joining = {
  /** Also accepts the code of an e-mailed invitation instead of the passcode. */
  'try-to-unlock-app': {who: 'anybody'; request: {passcode: string}; reply: {isInvitation?: true}}
  'try-to-unlock-accountType': {
    who: 'anybody'
    request: {passcode: string; accountType: ID}
    reply: {isInvitation?: true}
  }
  /** Whether the app has pending invitations. With `own`: whether the caller has one. */
  'check-if-pending-user-invitations-exist': {who: 'anybody'; request: {own?: true}; reply: boolean}
  'get-user-from-invitation-code': {who: 'anybody'; request: {code: string}; reply: {user: Invitation | null}}
  'redeem-user-invitation': {who: 'anybody'; request: {invitationKey: ID}}
  /**
   * Removes the caller's invitations, after the caller has joined without using them. Invitations that offer privileges
   * or another account type stay.
   */
  'mark-user-invitation-as-unused': {who: 'anybody'; request: {email: string}}
  /** For an app that staff have made for somebody: removes the mark `appIsUnclaimed` if the app has an owner by now. */
  'mark-app-as-claimed': {who: 'anybody'}
  'send-welcome-email': {request: {appIsWithinVantilo?: boolean; [aboutMember: string]: unknown}}
}

type Members = {
  'send-invitations': {
    request: {
      commaSeparatedEmails?: string
      contacts?: {firstName?: string; lastName?: string; email?: string}[]
      message?: string
      /** Initial fields of each invited person's member record. */
      account?: Member
      /** Sends only this invitation again. */
      resendToInvitationKey?: ID
      webLink?: string
      senderName?: string
      senderEmail?: string
      appStoreInfo?: object
      logoURL?: string
    }
    /** `leftOut`: people whom the sender can invite only later, because of a rate limit. */
    reply: {invited: string[]; leftOut?: string[]}
  }
  /**
   * All possible recipients of a notification, or only `users`, by account type. The app can count them, but not
   * identify them.
   */
  'get-anonymized-users': {request: {users?: ID[]}; reply: Record<string, AnonymousMember[]>}
  /** Adds a screen to every member's home screen, at position `index` (from 0) or at the end. */
  'add-portal-for-all-users': {request: {portalID: ID; index?: number | null}}
  'add-task-for-all-users': {request: {task: ID; type: 'todo' | 'done'}}
  'post-form-response': {request: {formID: ID; answers?: FormAnswers}}
}

type NotificationRequest = PushNotificationRequest & {databaseAppID?: ID; appIsWithinVantilo?: boolean}
/** The scheduled notification that this one replaces. */
type ReplacedEvent = {replacedEventID?: ID}

type Messages = {
  'send-push-notification': {request: NotificationRequest & ReplacedEvent}
  'create-scheduled-notification': {
    request: {timestamp: Time; notification: NotificationRequest; schedulerUserID?: ID} & ReplacedEvent
  }
  'delete-scheduled-event': {request: {eventID: ID}}
  'delete-all-scheduled-notifications': object
  /** Each phone number costs one credit. */
  'send-text-messages-and-phone-calls': {
    request: {commaSeparatedPhoneNumbers: string; message: string; shouldText?: boolean; shouldCall?: boolean}
  }
  /** For platform staff. */
  'update-phone-credits': {request: {credits: number}}
  'create-checkout-session-to-buy-phone-credits': {request: {credits: number}}
  /** Notifies the other members of the chat. The client has already stored the message. */
  'post-chat-message': {
    request: {
      chatID: ID
      message: string
      title?: string
      /** Also changes the title of inbox entries that exist already. */
      overwriteTitle?: boolean
      /** Key for the chat's entry in inboxes that have none yet. */
      notificationKey?: ID
      appIsWithinVantilo?: boolean
    }
  }
}

/** A feed (`activityFeedID`) and the screen that shows it (`portalID`). */
type FeedFields = {activityFeedID: ID; portalID: ID; appIsWithinVantilo?: boolean}

type Feeds = {
  'post-activity-feed-post': {request: FeedFields & {post: NewActivityFeedPost}}
  'post-activity-feed-comment': {request: FeedFields & {postID: ID; comment: NewActivityFeedComment}}
  'delete-activity-feed-post': {request: {activityFeedID: ID; postID: ID}}
  'delete-activity-feed-comment': {request: {activityFeedID: ID; postID: ID; commentID: ID}}
}

type PaymentSettings = {
  /** Creates the app's account at the payment processor. */
  'stripe-create-connected-account': {reply: {account: ID; error?: unknown}}
  /** URL of the processor's page where the owner completes the account. */
  'stripe-create-connected-account-link': {reply: {url: string; error?: unknown}}
  /** Secret for the processor's components that are embedded in the app. */
  'stripe-connected-account-create-account-session': {reply: {client_secret: string}}
  'stripe-fetch-connected-account': {reply: ConnectedAccount}
  /** If the fee or the discount is missing or empty, it stays unchanged. */
  'stripe-connected-account-update-transaction-service-fees-and-discounts': {
    request: {serviceFee?: EnteredFeeOrDiscount; achDiscount?: EnteredFeeOrDiscount}
  }
  /** The fees that the seller pays for a payment of `amount` cents. */
  'stripe-connected-account-calculate-transaction-fees': {
    request: {amount: number}
    reply: {totalFee: {card: number; ach: number}}
  }
  /** For platform staff. */
  'update-commerce-vantilo-fees': {request: {vantiloFees: VantiloFees}}
}

type Payers = {
  /** The customer record of `userID`, by default of the caller. */
  'stripe-connected-account-fetch-customer': {
    request: {userID?: ID; createCustomerIfDoesntExist?: boolean; expandDefaultPaymentMethod?: boolean}
    reply: Customer
  }
  /** Default payment methods by customer id. */
  'stripe-connected-account-fetch-customers-default-payment-methods': {reply: {customers: Record<ID, PaymentMethod>}}
  /** URL of the processor's page where payers manage their data. */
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
  /** `seen`: values as the editor saw them. If somebody else has changed one meanwhile, the request is refused. */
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
  /** The orders that the app has received. */
  'stripe-connected-account-fetch-orders': {reply: ShopOrder[]}
  /** This endpoint and the next one repeat the reason for a refusal in `error`. */
  'stripe-connected-account-create-coupon': {request: {couponData: CouponRequest}; reply: {error?: string}}
  'stripe-connected-account-delete-coupon': {request: {couponId: ID}; reply: {error?: string}}
  'stripe-connected-account-fetch-coupons': {request: {active?: boolean}; reply: {coupons: {data: Coupon[]}}}
}

/** Filters for invoices, subscriptions and payments. Payments admins get those of all payers, others only their own. */
type PaymentFilters = {stripeCustomerID?: ID | null; wfChildID?: PartnerID | null; limit?: number | null}

type Invoices = {
  'stripe-connected-account-create-invoice': {
    request: {userID: ID; invoiceItems: InvoiceItem[]; productItems?: OrderedProduct[]} & InvoiceOptions
    /** The invoice was created, but the payment was refused. */
    reply: {isRefused?: boolean}
  }
  'stripe-connected-account-fetch-invoices': {
    request: PaymentFilters & {unpaidOnly?: boolean; paidOnly?: boolean; subscriptionID?: ID | null}
    reply: {invoices: Invoice[]}
  }
  'stripe-connected-account-fetch-invoice': {request: {invoiceID: ID}; reply: {invoice: Invoice}}
  /**
   * Charges the caller's payment method. `amount`: the total that they agreed to, in cents. No other total is charged.
   */
  'stripe-connected-account-pay-invoice': {request: {invoiceId: ID; amount?: number}}
  'stripe-connected-account-cancel-invoice': {request: {invoiceId: ID}}
  /** Records a payment by cash or check. `amount`: the total that the admin saw. No other total is recorded. */
  'stripe-connected-account-mark-invoice-paid': {request: {invoiceId: ID; amount?: number}}
  'stripe-connected-account-fetch-payment-history': {
    request: PaymentFilters & {limitMonthsBack?: number | null}
    reply: {allCharges: HistoryEntry[]}
  }
  /** Total of all open invoices. */
  'stripe-connected-account-fetch-invoice-analytics': {reply: {totalUnpaid: number}}
  /** Total of all payments received. */
  'stripe-connected-account-fetch-charges-analytics': {reply: {totalEarnings: number}}
}

type Subscriptions = {
  'stripe-connected-account-create-subscription': {
    request: {userID: ID; subscriptionItems: OrderedProduct[]} & SubscriptionOptions
    reply: {subscription?: Subscription; subscriptions?: Subscription[]}
  }
  /** Without `statuses`: all subscriptions that aren't canceled. */
  'stripe-connected-account-fetch-subscriptions': {
    request: PaymentFilters & {statuses?: string[]}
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
  /** The subscription ends after the current billing period. */
  'stripe-connected-account-cancel-subscription': {request: {subscriptionID: ID}}
}

/** Login at the school service. Only the server can decrypt the password. */
type SchoolLogin = {email: string; encryptedPassword: string}

type SchoolConnection = {
  'wf-check-integration': {
    who: 'anybody'
    reply: {status: keyof typeof wfIntegrationStatuses; schoolID?: PartnerID}
  }
  'wf-authenticate-integration': {
    /** Admins of several schools have to choose one: without `schoolID`, the reply lists them. */
    request: SchoolLogin & {legalTermsAccepted: string; legalTermsAcceptanceTimestamp: Time; schoolID?: number}
    reply: {success: boolean; message?: string; schools?: {id: number; name: string}[]}
  }
  /** Accepts the invitation by which the school gives the platform access. Does nothing if none is pending. */
  'wf-accept-invitation-vantilo-account': {who: 'anybody'}
  'wf-sign-in-unauthenticated': {
    who: 'anybody'
    request: SchoolLogin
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
      /** The invitation that an admin created for this e-mail address. */
      invitation?: Invitation
      /** Set if the sign-in needs one more step, which `message` describes. Then `success` is false. */
      isNextStep?: true
    }
  }
  /** Links members to people at the school by their confirmed e-mail addresses. */
  'wf-link-user-accounts': {reply: {data: {newlyLinkedWFUsers?: unknown[]}}}
  /**
   * Notifies the app's members of the school's announcements from now on. This ends when the scheduled event
   * "WFAnnouncementListener" is deleted.
   */
  'wf-enable-recurring-announcement-listener': object
  /**
   * Forwards a request to the school service's own API. `endpoint` is the path there and decides the type of the reply.
   */
  'wf-authenticated-api-call': {
    request: {
      endpoint: string
      method?: 'get' | 'post' | 'put'
      /** JSON text of a record. */
      jsonBody?: string | null
      /**
       * JSON text of the fields as the editor saw them. The request is refused if somebody else has changed one of them
       * meanwhile.
       */
      seen?: string
      /** Adds the school's id to the query parameters. */
      appendSchoolID?: boolean
      /** Puts the school's id in front of the path. */
      prependSchoolID?: boolean
      /** Further query parameters, beginning with "&". */
      paramStringToAppend?: string
      /** If false, `data` is the text of the reply instead of the parsed JSON. */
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
  /** Both dates are inclusive and written as "2024-03-05". */
  'wf-fetch-own-child-daily-tracking': {
    request: OwnChild & {startDate: string; endDate: string}
    reply: {data: {events?: CareLogEvent[]; dailyTrackingLink?: string}}
  }
  /** Makes the caller the payer for the child. */
  'wf-set-self-as-own-child-payment-profile': {request: OwnChild}
}

type SchoolLife = {
  'wf-fetch-all-users-simple': {reply: {data: PartnerUser[]}}
  'wf-fetch-all-children-simple': {reply: {data: Child[]}}
  /** The lessons of these sets, by lesson id. */
  'wf-fetch-lesson-sets': {
    request: {lessonSetIDs: PartnerID[]}
    reply: {data: Record<string, {name?: string; lessonSetID?: number}>}
  }
  /** The lesson's page as HTML text. */
  'wf-fetch-lesson-details-html': {
    request: {lessonID: PartnerID; childID?: PartnerID; lessonSetID?: PartnerID}
    reply: {data: string}
  }
  /** URL of a photo: of the member `userID`, of the person `wfID` at the school, or by default of the caller. */
  'wf-fetch-user-profile-photo': {request: {userID?: ID | null; wfID?: PartnerID | null}; reply: {data: string}}
}

/** Endpoints for a single app. Their requests also contain its id, `databaseAppID`. */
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
    /** The response is text that contains a JSON list of content blocks. */
    'ai-generate-portal': {
      request: {messages: {role: 'user' | 'assistant'; content: string}[]}
      text: true
    }
  }

/**
 * Only the app's creator gets `makerSecret`. At sign-up, their device writes it to the database (`appMakers`) as proof,
 * and they become the owner.
 */
type NewApp = {appID: ID; makerSecret: string}

/** Texts shown one after the other while an app is being created. */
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
  /** Templates for screens, by `navName`. */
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
  /** Generates a PNG image. `size` is written as "1024x1024". */
  'ai-generate-image': {request: {prompt: string; size?: string}; reply: {imageBase64: string}}
  /** For platform staff: sends a command to the pipeline that releases builds. */
  'trigger-forgemill': {request: {command: string}}
}

export type CloudAPI = OfApp & OfPlatform

/** Endpoints whose requests don't contain an app's id. */
export const platformEndpoints: Record<keyof OfPlatform, true> = {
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

/** Names of the endpoints with certain properties, such as {text: true}. */
export type EndpointWith<Properties> = {
  [Name in EndpointName]: CloudAPI[Name] extends Properties ? Name : never
}[EndpointName]

type RequestFields<Name extends EndpointName> = CloudAPI[Name] extends {request: infer Request} ? Request : object

export type RequestTo<Name extends EndpointName> = RequestFields<Name> &
  (Name extends keyof OfApp ? {databaseAppID: ID} : object)

/**
 * The fields of a request. `databaseAppID` may be missing: the default is the current app. Set it if something was
 * awaited before, since the user may have opened another app meanwhile.
 */
export type FieldsOf<Name extends EndpointName> = RequestFields<Name> &
  (Name extends keyof OfApp ? {databaseAppID?: ID} : object)

export type ReplyOf<Name extends EndpointName> = CloudAPI[Name] extends {reply: infer Reply}
  ? Reply
  : CloudAPI[Name] extends {text: true}
    ? string
    : SuccessReply
