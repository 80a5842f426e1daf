import type {ComponentType} from 'react'
import type {RouteName, ScreenProps} from '#/core/routes'
import {lazyComponent} from '#/ui/lazyComponent'
import {registerPreload} from '#/ui/screenPreloads'
import {firstScreens} from './firstScreens'
import {InitialScreen} from './InitialScreen'

type Route<Name extends RouteName> = {
  title?: string
  logsView?: boolean
  screen: ComponentType<ScreenProps<Name>>
}

/** A screen whose code is loaded on demand. It logs its views itself, if at all. */
const quietPage = <Props extends object>(title: string, module: Parameters<typeof lazyComponent<Props>>[0]) => ({
  title,
  screen: lazyComponent(module),
})

/** Like `quietPage`, but each view is logged under the name of the route. */
const page: typeof quietPage = (title, module) => ({...quietPage(title, module), logsView: true})

export const routes: {[Name in RouteName]: Route<Name>} = {
  vantilo: {title: 'Vantilo', screen: InitialScreen},
  root: {title: 'Vantilo', screen: firstScreens.root},
  vantiloWelcome: {title: 'Vantilo', screen: firstScreens.vantiloWelcome},
  vantiloLogin: page('Log in', () => import('#/platform/VantiloLogin')),
  vantiloJoin: page('Join an app', () => import('#/platform/join/VantiloJoin')),
  vantiloCreateFromWebsite: quietPage('Vantilo AI', () => import('#/platform/create/VantiloCreateFromWebsite')),
  vantiloCreateType: page('Create an app', () => import('#/platform/create/VantiloCreateType')),
  vantiloCreateTypeGame: page('Create a game', () => import('#/platform/create/VantiloCreateTypeGame')),
  vantiloCreateDetails: page('Create an app', () => import('#/platform/create/VantiloCreateDetails')),
  login: page('Log in', () => import('#/accounts/logIn/Login')),
  forgotPassword: quietPage('Forgot Password', () => import('#/accounts/ForgotPassword')),
  joinWithInvitationCode: page('Invitation Code', () => import('#/accounts/codes/JoinWithInvitationCode')),
  joinLockedApp: {title: 'Private', screen: firstScreens.joinLockedApp},
  joinLockedAccountType: page('Secure', () => import('#/accounts/codes/JoinLockedAccountType')),
  welcome: {title: 'Sign up', screen: firstScreens.welcome},
  signup: page('Sign up', () => import('#/accounts/signUp/Signup')),
  pickAccountType: page('Sign up', () => import('#/accounts/PickAccountType')),
  settings: page('Profile', () => import('#/accounts/profile/Settings')),
  shareApp: quietPage('Share This App', () => import('#/accounts/ShareApp')),
  inviteUsers: quietPage('Invite Members', () => import('#/admin/members/InviteUsers')),
  importUsers: quietPage('Import Members', () => import('#/admin/members/ImportUsers')),
  notifications: page('Messages', () => import('#/messaging/inbox/Notifications')),
  notificationDetails: quietPage('Message', () => import('#/messaging/chat/NotificationDetails')),
  selectUsersForChat: page('New Message', () => import('#/messaging/chat/SelectUsersForChat')),
  admin: quietPage('Admin Superpowers', () => import('#/admin/menu/Admin')),
  setBannerMessage: page('Set Banner Message', () => import('#/admin/banner/SetHomeScreenBanner')),
  editAllPortals: page('Edit Screens', () => import('#/admin/EditAllPortals')),
  appAnalytics: page('Analytics', () => import('#/admin/usage/AppAnalytics')),
  analyticsViewUsers: page('View Members', () => import('#/admin/usage/AppAnalyticsViewUsers')),
  manageUsers: quietPage('All Members', () => import('#/admin/members/ManageUsers')),
  wfAllChildren: page('All Children', () => import('#/partner/WFAllChildren')),
  wfChildDetails: page('Child Details', () => import('#/partner/child/WFChildDetails')),
  wfChildDashboard: page('Child Dashboard', () => import('#/partner/dashboard/WFChildDashboard')),
  wfConferenceReport: page('Conference Report', () => import('#/partner/report/WFConferenceReport')),
  wfLessonDetails: page('Lesson Details', () => import('#/partner/lesson/WFLessonDetails')),
  manageUser: quietPage('View Member', () => import('#/admin/members/ManageUser')),
  editPortal: quietPage('Edit Screen', () => import('#/editor/EditPortal')),
  editDefaultPortals: quietPage('Default Screens', () => import('#/admin/defaultHome/EditDefaultPortals')),
  editAccountTypes: quietPage('Account Types', () => import('#/admin/accountTypes/EditAccountTypes')),
  editAllUserGroups: page('Notification Groups', () => import('#/admin/EditAllUserGroups')),
  editGlobalConfig: quietPage('App Settings & Design', () => import('#/admin/design/EditGlobalConfig')),
  publish: page('Publishing & Privacy', () => import('#/admin/Publish')),
  submitToAppStores: page('Submit to App Stores', () => import('#/admin/SubmitToAppStores')),
  commerceSettings: page('Vantilo Payments', () => import('#/payments/settings/CommerceSettings')),
  commerceBilling: page('Billing', () => import('#/payments/lists/CommerceBilling')),
  commerceBillingTable: page('Billing', () => import('#/payments/table/CommerceBillingTable')),
  commerceBillSomeone: page('Bill Someone', () => import('#/payments/accountsToBill/CommerceBillSomeone')),
  commerceCreateInvoice: page('Create Invoice', () => import('#/payments/composer/CommerceCreateInvoice')),
  commerceInvoiceDetails: page('Invoice Details', () => import('#/payments/invoice/CommerceInvoiceDetails')),
  commerceChargeDetails: page('Payment Details', () => import('#/payments/charge/CommerceChargeDetails')),
  commerceSubscriptionDetails: page(
    'Subscription Details',
    () => import('#/payments/subscription/CommerceSubscriptionDetails'),
  ),
  commerceProducts: page('Products & Services', () => import('#/payments/products/CommerceProducts')),
  commerceDiscounts: page('Discount Management', () => import('#/payments/discounts/CommerceDiscounts')),
  commerceOrderHistory: page('Payment History', () => import('#/payments/orders/CommerceOrderHistory')),
  paymentHistory: quietPage('Payment History', () => import('#/payments/lists/PaymentHistory')),
  openInvoices: quietPage('Open Invoices', () => import('#/payments/lists/OpenInvoices')),
  subscriptions: quietPage('Subscriptions', () => import('#/payments/lists/Subscriptions')),
  paymentsCustomerDashboard: page('Billing & Payments', () => import('#/payments/payer/PaymentsCustomerDashboard')),
  paymentsCustomerSubscriptionDetails: page(
    'Subscription Details',
    () => import('#/payments/subscription/PaymentsCustomerSubscriptionDetails'),
  ),
  paymentsCustomerInvoiceDetails: {
    screen: lazyComponent(() => import('#/payments/invoice/PaymentsCustomerInvoiceDetails')),
  },
  paymentsCustomerChargeDetails: {
    screen: lazyComponent(() => import('#/payments/charge/PaymentsCustomerChargeDetails')),
  },
  paymentsCustomerOrderHistory: page('Order History', () => import('#/payments/orders/PaymentsCustomerOrderHistory')),
  formResponses: page('Form Responses', () => import('#/admin/responses/FormResponses')),
  sendPushNotification: page('Send Notification', () => import('#/messaging/composer/SendPushNotification')),
  notificationHistory: page('Notification History', () => import('#/messaging/sent/NotificationHistory')),
  scheduledNotifications: page('Scheduled Notifications', () => import('#/messaging/ScheduledNotifications')),
  textsAndCalls: quietPage('Texting & Calling', () => import('#/messaging/textsAndCalls/TextsAndCalls')),
  sendTextsAndCalls: page('Send Text Message', () => import('#/messaging/textsAndCalls/SendTextsAndCalls')),
  wrenfieldIntegration: quietPage('Connect Wrenfield', () => import('#/partner/connection/WrenfieldIntegration')),
  wfChildrensBirthdays: page("Children's Birthdays", () => import('#/partner/WFChildrensBirthdays')),
  wfActivityFeed: quietPage('All Activity', () => import('#/partner/activity/WFActivityFeed')),
  help: page('Help', () => import('#/admin/Help')),
  tutorial: page('Tutorial', () => import('#/admin/tutorial/Tutorial')),
  viewAsMember: page('View as Member', () => import('#/admin/ViewAsMember')),
  superAdminDashboard: quietPage('Super Admin Dashboard', () => import('#/platform/staff/SuperAdminDashboard')),
  editProfile: page('Your Profile', () => import('#/accounts/EditProfile')),
  editUserGroups: page('Your Groups', () => import('#/accounts/EditUserGroups')),
  editUserHomeScreenSettings: page('Your Home Screen', () => import('#/accounts/EditUserHomeScreenSettings')),
  displayQRCode: page('Your QR Code', () => import('#/accounts/DisplayQRCode')),
  notificationPreferences: page('Notification Preferences', () => import('#/accounts/NotificationPreferences')),
  changePassword: page('Account Settings', () => import('#/accounts/ChangePassword')),
  covid19form: quietPage('COVID-19 Form', () => import('#/tailored/campus/Covid19Form')),
  covid19VaccinePassport: quietPage(
    'COVID-19 Vaccine Passport',
    () => import('#/tailored/campus/Covid19VaccinePassport'),
  ),
  qrscanner: page('QR Scanner', () => import('#/tailored/campus/QRScanner')),
  roomcheckin: page('Room Check-in', () => import('#/tailored/campus/RoomCheckin')),
  placecheckin: quietPage('Ski Resort Check-in', () => import('#/tailored/resort/PlaceCheckin')),
  myStatsRGC: page('My Stats', () => import('#/tailored/resort/MyStatsRGC')),
  passport: page('My Ridgecombe Pass', () => import('#/tailored/resort/Passport')),
  dynamic: quietPage('Vantilo', () => import('#/screens/Dynamic')),
  activityFeed: quietPage('Activity Feed', () => import('#/screens/feed/ActivityFeed')),
  activityFeedComments: quietPage('Comments', () => import('#/screens/feed/ActivityFeedComments')),
  activityFeedManageUsers: page('Members', () => import('#/screens/feed/ActivityFeedManageUsers')),
  dynamicForm: quietPage('Form', () => import('#/screens/forms/DynamicForm')),
  form: quietPage('Form', () => import('#/screens/forms/Form')),
  events: quietPage('Events', () => import('#/screens/events/Events')),
  eventDetail: quietPage('Event Details', () => import('#/screens/events/EventDetail')),
  schedule: page('Schedule', () => import('#/tailored/campus/Schedule')),
  food: page('Dining', () => import('#/tailored/campus/Food')),
  foodHours: page('Dining Hours', () => import('#/tailored/campus/FoodHours')),
  buildings: quietPage('Buildings', () => import('#/tailored/campus/Buildings')),
  webStatic: quietPage('Vantilo', () => import('#/screens/webPage/WebStatic')),
  webNav: quietPage('Vantilo', () => import('#/screens/webPage/WebNav')),
  pdfDocument: quietPage('PDF', () => import('#/screens/webPage/WebNav')),
  webNavWithButton: quietPage('Vantilo', () => import('#/screens/webPage/WebNavWithButton')),
  listWebNavs: quietPage('Vantilo', () => import('#/screens/ListWebNavs')),
  listWebNavsSplit: quietPage('Vantilo', () => import('#/screens/ListWebNavsSplit')),
}

for (const [name, {screen}] of Object.entries(routes)) {
  if ('preload' in screen) registerPreload(name, screen.preload as () => void)
}
