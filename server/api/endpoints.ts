import {ai} from './ai.ts'
import {allMembers} from './allMembers.ts'
import {apps} from './apps.ts'
import {chats, sendMissingChatNotifications} from './chats.ts'
import type {Endpoints} from './contract.ts'
import {feeds} from './feeds.ts'
import {forms} from './forms.ts'
import {invitations} from './invitations.ts'
import {joining, markAppsAsClaimed} from './joining.ts'
import {notifications} from './notifications.ts'
import {relayAnnouncements} from './partner/announcements.ts'
import {connecting} from './partner/connecting.ts'
import {families} from './partner/families.ts'
import {proxy} from './partner/proxy.ts'
import {schoolLife} from './partner/schoolLife.ts'
import {checkout} from './payments/checkout.ts'
import {coupons} from './payments/coupons.ts'
import {customers} from './payments/customers.ts'
import {fees} from './payments/fees.ts'
import {history} from './payments/history.ts'
import {invoices} from './payments/invoices.ts'
import {onboarding} from './payments/onboarding.ts'
import {products} from './payments/products.ts'
import {subscriptions} from './payments/subscriptions.ts'
import {phone} from './phone.ts'
import {scheduling, sendDueNotifications} from './scheduling.ts'
import {staff} from './staff.ts'

/** The cloud API, by endpoint name. */
export const endpoints: Required<Endpoints> = {
  ...apps,
  ...joining,
  ...invitations,
  ...allMembers, // Changes for all members at once
  ...notifications,
  ...scheduling,
  ...chats,
  ...feeds,
  ...forms,
  ...phone, // Texts and calls
  ...ai,
  ...staff,

  // The payment processor
  ...onboarding,
  ...fees,
  ...customers,
  ...products,
  ...coupons,
  ...checkout,
  ...invoices,
  ...subscriptions,
  ...history,

  // The school service
  ...connecting,
  ...families,
  ...schoolLife, // People and lessons
  ...proxy, // Other requests, which are passed on
}

/**
 * Jobs that run every second. `markAppsAsClaimed` is for apps that staff have made for somebody: they are marked as
 * unclaimed until they have an owner.
 */
export const backgroundJobs = [
  sendDueNotifications,
  sendMissingChatNotifications,
  relayAnnouncements,
  markAppsAsClaimed,
]
