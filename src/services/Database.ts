import * as accountFields from '#/data/accountFields'
import * as accountTypes from '#/data/accountTypes'
import * as activityFeeds from '#/data/activityFeeds'
import * as ai from '#/data/ai'
import * as apps from '#/data/apps'
import * as base from '#/data/base'
import * as billingRuns from '#/data/billingRuns'
import * as campus from '#/data/campus'
import * as chats from '#/data/chats'
import * as commerce from '#/data/commerce'
import * as devices from '#/data/devices'
import * as editions from '#/data/editions'
import * as events from '#/data/events'
import * as forms from '#/data/forms'
import * as globalUser from '#/data/globalUser'
import * as homePortals from '#/data/homePortals'
import * as inbox from '#/data/inbox'
import * as invitations from '#/data/invitations'
import * as invoices from '#/data/invoices'
import * as lastApp from '#/data/lastApp'
import * as members from '#/data/members'
import * as newApps from '#/data/newApps'
import * as partner from '#/data/partner'
import * as payers from '#/data/payers'
import * as paymentHistory from '#/data/paymentHistory'
import * as portals from '#/data/portals'
import * as products from '#/data/products'
import * as readingAhead from '#/data/readingAhead'
import * as scheduledPushes from '#/data/scheduledPushes'
import * as sentAnswers from '#/data/sentAnswers'
import * as sentLines from '#/data/sentLines'
import * as serverTime from '#/data/serverTime'
import * as signInChanges from '#/data/signInChanges'
import * as staff from '#/data/staff'
import * as subscriptions from '#/data/subscriptions'
import * as tasks from '#/data/tasks'
import * as textsAndCalls from '#/data/textsAndCalls'
import * as typedCodes from '#/data/typedCodes'
import * as userGroups from '#/data/userGroups'
import * as welcomeEmail from '#/data/welcomeEmail'

type NamesIn<Family> = Family extends Family ? keyof Family : never

/** Names that more than one family gives away. */
type Twice<Families extends object[]> = Families extends [infer First, ...infer Others extends object[]]
  ? (keyof First & NamesIn<Others[number]>) | Twice<Others>
  : never

type All<Family> = (Family extends Family ? (family: Family) => void : never) extends (all: infer Every) => void
  ? Every
  : never

/** One of two operations of the same name would be lost without a word: the compiler refuses them. */
const join = <Families extends object[]>(
  ...families: [Twice<Families>] extends [never] ? Families : {isThereTwice: Twice<Families>}[]
) => Object.assign({}, ...families) as All<Families[number]>

/** Every read, write and cloud call, under one name. Those that no screen calls at present belong to it, too. */
export const Database = join(
  accountFields,
  accountTypes,
  activityFeeds,
  ai,
  apps,
  base,
  billingRuns,
  campus,
  chats,
  commerce,
  devices,
  editions,
  events,
  forms,
  globalUser,
  homePortals,
  inbox,
  invitations,
  invoices,
  lastApp,
  members,
  newApps,
  partner,
  payers,
  paymentHistory,
  portals,
  products,
  readingAhead,
  scheduledPushes,
  sentAnswers,
  sentLines,
  serverTime,
  signInChanges,
  staff,
  subscriptions,
  tasks,
  textsAndCalls,
  typedCodes,
  userGroups,
  welcomeEmail,
)
