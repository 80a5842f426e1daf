import type {ComponentType} from 'react'
import type {RouteName, ScreenProps} from '#/core/routes'
import {onDemand} from '#/ui/onDemand'
import {knowScreenCode} from '#/ui/screenCode'
import {firstScreens} from './firstScreens'
import {InitialScreen} from './InitialScreen'

type Route<Name extends RouteName> = {
  title?: string
  screen: ComponentType<ScreenProps<Name>>
}

export const routes: {[Name in RouteName]: Route<Name>} = {
  vantilo: {title: 'Vantilo', screen: InitialScreen},
  root: {title: 'Vantilo', screen: firstScreens.root},
  vantiloWelcome: {title: 'Vantilo', screen: firstScreens.vantiloWelcome},
  vantiloLogin: {title: 'Log in', screen: onDemand(() => import('#/platform/VantiloLogin'))},
  vantiloJoin: {title: 'Join an app', screen: onDemand(() => import('#/platform/join/VantiloJoin'))},
  vantiloCreateFromWebsite: {
    title: 'Vantilo AI',
    screen: onDemand(() => import('#/platform/create/VantiloCreateFromWebsite')),
  },
  vantiloCreateType: {title: 'Create an app', screen: onDemand(() => import('#/platform/create/VantiloCreateType'))},
  vantiloCreateTypeGame: {
    title: 'Create a game',
    screen: onDemand(() => import('#/platform/create/VantiloCreateTypeGame')),
  },
  vantiloCreateDetails: {
    title: 'Create an app',
    screen: onDemand(() => import('#/platform/create/VantiloCreateDetails')),
  },
  login: {title: 'Log in', screen: onDemand(() => import('#/accounts/logIn/Login'))},
  forgotPassword: {title: 'Forgot Password', screen: onDemand(() => import('#/accounts/ForgotPassword'))},
  joinWithInvitationCode: {
    title: 'Invitation Code',
    screen: onDemand(() => import('#/accounts/codes/JoinWithInvitationCode')),
  },
  joinLockedApp: {title: 'Private', screen: firstScreens.joinLockedApp},
  joinLockedAccountType: {title: 'Secure', screen: onDemand(() => import('#/accounts/codes/JoinLockedAccountType'))},
  welcome: {title: 'Sign up', screen: firstScreens.welcome},
  signup: {title: 'Sign up', screen: onDemand(() => import('#/accounts/signUp/Signup'))},
  pickAccountType: {title: 'Sign up', screen: onDemand(() => import('#/accounts/PickAccountType'))},
  settings: {title: 'Profile', screen: onDemand(() => import('#/accounts/profile/Settings'))},
  shareApp: {title: 'Share This App', screen: onDemand(() => import('#/accounts/ShareApp'))},
  inviteUsers: {title: 'Invite Members', screen: onDemand(() => import('#/admin/members/InviteUsers'))},
  importUsers: {title: 'Import Members', screen: onDemand(() => import('#/admin/members/ImportUsers'))},
  notifications: {title: 'Messages', screen: onDemand(() => import('#/messaging/inbox/Notifications'))},
  notificationDetails: {title: 'Message', screen: onDemand(() => import('#/messaging/chat/NotificationDetails'))},
  selectUsersForChat: {title: 'New Message', screen: onDemand(() => import('#/messaging/chat/SelectUsersForChat'))},
  admin: {title: 'Admin Superpowers', screen: onDemand(() => import('#/admin/menu/Admin'))},
  setBannerMessage: {title: 'Set Banner Message', screen: onDemand(() => import('#/admin/banner/SetHomeScreenBanner'))},
  editAllPortals: {title: 'Edit Screens', screen: onDemand(() => import('#/admin/EditAllPortals'))},
  appAnalytics: {title: 'Analytics', screen: onDemand(() => import('#/admin/usage/AppAnalytics'))},
  analyticsViewUsers: {title: 'View Members', screen: onDemand(() => import('#/admin/usage/AppAnalyticsViewUsers'))},
  manageUsers: {title: 'All Members', screen: onDemand(() => import('#/admin/members/ManageUsers'))},
  wfAllChildren: {title: 'All Children', screen: onDemand(() => import('#/partner/WFAllChildren'))},
  wfChildDetails: {title: 'Child Details', screen: onDemand(() => import('#/partner/child/WFChildDetails'))},
  wfChildDashboard: {title: 'Child Dashboard', screen: onDemand(() => import('#/partner/dashboard/WFChildDashboard'))},
  wfConferenceReport: {
    title: 'Conference Report',
    screen: onDemand(() => import('#/partner/report/WFConferenceReport')),
  },
  wfLessonDetails: {title: 'Lesson Details', screen: onDemand(() => import('#/partner/lesson/WFLessonDetails'))},
  manageUser: {title: 'View Member', screen: onDemand(() => import('#/admin/members/ManageUser'))},
  editPortal: {title: 'Edit Screen', screen: onDemand(() => import('#/editor/EditPortal'))},
  editDefaultPortals: {
    title: 'Default Screens',
    screen: onDemand(() => import('#/admin/defaultHome/EditDefaultPortals')),
  },
  editAccountTypes: {title: 'Account Types', screen: onDemand(() => import('#/admin/accountTypes/EditAccountTypes'))},
  editAllUserGroups: {title: 'Notification Groups', screen: onDemand(() => import('#/admin/EditAllUserGroups'))},
  editGlobalConfig: {title: 'App Settings & Design', screen: onDemand(() => import('#/admin/design/EditGlobalConfig'))},
  publish: {title: 'Publishing & Privacy', screen: onDemand(() => import('#/admin/Publish'))},
  submitToAppStores: {title: 'Submit to App Stores', screen: onDemand(() => import('#/admin/SubmitToAppStores'))},
  commerceSettings: {title: 'Vantilo Payments', screen: onDemand(() => import('#/payments/settings/CommerceSettings'))},
  commerceBilling: {title: 'Billing', screen: onDemand(() => import('#/payments/lists/CommerceBilling'))},
  commerceBillingTable: {title: 'Billing', screen: onDemand(() => import('#/payments/table/CommerceBillingTable'))},
  commerceBillSomeone: {
    title: 'Bill Someone',
    screen: onDemand(() => import('#/payments/accountsToBill/CommerceBillSomeone')),
  },
  commerceCreateInvoice: {
    title: 'Create Invoice',
    screen: onDemand(() => import('#/payments/composer/CommerceCreateInvoice')),
  },
  commerceInvoiceDetails: {
    title: 'Invoice Details',
    screen: onDemand(() => import('#/payments/invoice/CommerceInvoiceDetails')),
  },
  commerceChargeDetails: {
    title: 'Payment Details',
    screen: onDemand(() => import('#/payments/charge/CommerceChargeDetails')),
  },
  commerceSubscriptionDetails: {
    title: 'Subscription Details',
    screen: onDemand(() => import('#/payments/subscription/CommerceSubscriptionDetails')),
  },
  commerceProducts: {
    title: 'Products & Services',
    screen: onDemand(() => import('#/payments/products/CommerceProducts')),
  },
  commerceDiscounts: {
    title: 'Discount Management',
    screen: onDemand(() => import('#/payments/discounts/CommerceDiscounts')),
  },
  commerceOrderHistory: {
    title: 'Payment History',
    screen: onDemand(() => import('#/payments/orders/CommerceOrderHistory')),
  },
  paymentHistory: {title: 'Payment History', screen: onDemand(() => import('#/payments/lists/PaymentHistory'))},
  openInvoices: {title: 'Open Invoices', screen: onDemand(() => import('#/payments/lists/OpenInvoices'))},
  subscriptions: {title: 'Subscriptions', screen: onDemand(() => import('#/payments/lists/Subscriptions'))},
  paymentsCustomerDashboard: {
    title: 'Billing & Payments',
    screen: onDemand(() => import('#/payments/payer/PaymentsCustomerDashboard')),
  },
  paymentsCustomerSubscriptionDetails: {
    title: 'Subscription Details',
    screen: onDemand(() => import('#/payments/subscription/PaymentsCustomerSubscriptionDetails')),
  },
  paymentsCustomerInvoiceDetails: {screen: onDemand(() => import('#/payments/invoice/PaymentsCustomerInvoiceDetails'))},
  paymentsCustomerChargeDetails: {screen: onDemand(() => import('#/payments/charge/PaymentsCustomerChargeDetails'))},
  paymentsCustomerOrderHistory: {
    title: 'Order History',
    screen: onDemand(() => import('#/payments/orders/PaymentsCustomerOrderHistory')),
  },
  formResponses: {title: 'Form Responses', screen: onDemand(() => import('#/admin/responses/FormResponses'))},
  sendPushNotification: {
    title: 'Send Notification',
    screen: onDemand(() => import('#/messaging/composer/SendPushNotification')),
  },
  notificationHistory: {
    title: 'Notification History',
    screen: onDemand(() => import('#/messaging/sent/NotificationHistory')),
  },
  scheduledNotifications: {
    title: 'Scheduled Notifications',
    screen: onDemand(() => import('#/messaging/ScheduledNotifications')),
  },
  textsAndCalls: {
    title: 'Texting & Calling',
    screen: onDemand(() => import('#/messaging/textsAndCalls/TextsAndCalls')),
  },
  sendTextsAndCalls: {
    title: 'Send Text Message',
    screen: onDemand(() => import('#/messaging/textsAndCalls/SendTextsAndCalls')),
  },
  wrenfieldIntegration: {
    title: 'Connect Wrenfield',
    screen: onDemand(() => import('#/partner/connection/WrenfieldIntegration')),
  },
  wfChildrensBirthdays: {
    title: "Children's Birthdays",
    screen: onDemand(() => import('#/partner/WFChildrensBirthdays')),
  },
  wfActivityFeed: {title: 'All Activity', screen: onDemand(() => import('#/partner/activity/WFActivityFeed'))},
  help: {title: 'Help', screen: onDemand(() => import('#/admin/Help'))},
  tutorial: {title: 'Tutorial', screen: onDemand(() => import('#/admin/tutorial/Tutorial'))},
  viewAsMember: {title: 'View as Member', screen: onDemand(() => import('#/admin/ViewAsMember'))},
  superAdminDashboard: {
    title: 'Super Admin Dashboard',
    screen: onDemand(() => import('#/platform/staff/SuperAdminDashboard')),
  },
  editProfile: {title: 'Your Profile', screen: onDemand(() => import('#/accounts/EditProfile'))},
  editUserGroups: {title: 'Your Groups', screen: onDemand(() => import('#/accounts/EditUserGroups'))},
  editUserHomeScreenSettings: {
    title: 'Your Home Screen',
    screen: onDemand(() => import('#/accounts/EditUserHomeScreenSettings')),
  },
  displayQRCode: {title: 'Your QR Code', screen: onDemand(() => import('#/accounts/DisplayQRCode'))},
  notificationPreferences: {
    title: 'Notification Preferences',
    screen: onDemand(() => import('#/accounts/NotificationPreferences')),
  },
  changePassword: {title: 'Account Settings', screen: onDemand(() => import('#/accounts/ChangePassword'))},
  covid19form: {title: 'COVID-19 Form', screen: onDemand(() => import('#/tailored/campus/Covid19Form'))},
  covid19VaccinePassport: {
    title: 'COVID-19 Vaccine Passport',
    screen: onDemand(() => import('#/tailored/campus/Covid19VaccinePassport')),
  },
  qrscanner: {title: 'QR Scanner', screen: onDemand(() => import('#/tailored/campus/QRScanner'))},
  roomcheckin: {title: 'Room Check-in', screen: onDemand(() => import('#/tailored/campus/RoomCheckin'))},
  placecheckin: {title: 'Ski Resort Check-in', screen: onDemand(() => import('#/tailored/resort/PlaceCheckin'))},
  myStatsRGC: {title: 'My Stats', screen: onDemand(() => import('#/tailored/resort/MyStatsRGC'))},
  passport: {title: 'My Ridgecombe Pass', screen: onDemand(() => import('#/tailored/resort/Passport'))},
  dynamic: {title: 'Vantilo', screen: onDemand(() => import('#/screens/Dynamic'))},
  activityFeed: {title: 'Activity Feed', screen: onDemand(() => import('#/screens/feed/ActivityFeed'))},
  activityFeedComments: {title: 'Comments', screen: onDemand(() => import('#/screens/feed/ActivityFeedComments'))},
  activityFeedManageUsers: {title: 'Members', screen: onDemand(() => import('#/screens/feed/ActivityFeedManageUsers'))},
  dynamicForm: {title: 'Form', screen: onDemand(() => import('#/screens/forms/DynamicForm'))},
  form: {title: 'Form', screen: onDemand(() => import('#/screens/forms/Form'))},
  events: {title: 'Events', screen: onDemand(() => import('#/screens/events/Events'))},
  eventDetail: {title: 'Event Details', screen: onDemand(() => import('#/screens/events/EventDetail'))},
  schedule: {title: 'Schedule', screen: onDemand(() => import('#/tailored/campus/Schedule'))},
  food: {title: 'Dining', screen: onDemand(() => import('#/tailored/campus/Food'))},
  foodHours: {title: 'Dining Hours', screen: onDemand(() => import('#/tailored/campus/FoodHours'))},
  buildings: {title: 'Buildings', screen: onDemand(() => import('#/tailored/campus/Buildings'))},
  webStatic: {title: 'Vantilo', screen: onDemand(() => import('#/screens/webPage/WebStatic'))},
  webNav: {title: 'Vantilo', screen: onDemand(() => import('#/screens/webPage/WebNav'))},
  pdfDocument: {title: 'PDF', screen: onDemand(() => import('#/screens/webPage/WebNav'))},
  webNavWithButton: {title: 'Vantilo', screen: onDemand(() => import('#/screens/webPage/WebNavWithButton'))},
  listWebNavs: {title: 'Vantilo', screen: onDemand(() => import('#/screens/ListWebNavs'))},
  listWebNavsSplit: {title: 'Vantilo', screen: onDemand(() => import('#/screens/ListWebNavsSplit'))},
}

for (const [name, {screen}] of Object.entries(routes)) {
  if ('prepare' in screen) knowScreenCode(name, screen.prepare as () => void)
}
