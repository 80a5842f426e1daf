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
  vantiloLogin: {title: 'Log in', screen: onDemand(() => import('#/platform/VantiloLogin'), 'VantiloLogin')},
  vantiloJoin: {title: 'Join an app', screen: onDemand(() => import('#/platform/join/VantiloJoin'), 'VantiloJoin')},
  vantiloCreateFromWebsite: {
    title: 'Vantilo AI',
    screen: onDemand(() => import('#/platform/create/VantiloCreateFromWebsite'), 'VantiloCreateFromWebsite'),
  },
  vantiloCreateType: {
    title: 'Create an app',
    screen: onDemand(() => import('#/platform/create/VantiloCreateType'), 'VantiloCreateType'),
  },
  vantiloCreateTypeGame: {
    title: 'Create a game',
    screen: onDemand(() => import('#/platform/create/VantiloCreateTypeGame'), 'VantiloCreateTypeGame'),
  },
  vantiloCreateDetails: {
    title: 'Create an app',
    screen: onDemand(() => import('#/platform/create/VantiloCreateDetails'), 'VantiloCreateDetails'),
  },
  login: {title: 'Log in', screen: onDemand(() => import('#/accounts/logIn/Login'), 'Login')},
  forgotPassword: {
    title: 'Forgot Password',
    screen: onDemand(() => import('#/accounts/ForgotPassword'), 'ForgotPassword'),
  },
  joinWithInvitationCode: {
    title: 'Invitation Code',
    screen: onDemand(() => import('#/accounts/codes/JoinWithInvitationCode'), 'JoinWithInvitationCode'),
  },
  joinLockedApp: {title: 'Private', screen: firstScreens.joinLockedApp},
  joinLockedAccountType: {
    title: 'Secure',
    screen: onDemand(() => import('#/accounts/codes/JoinLockedAccountType'), 'JoinLockedAccountType'),
  },
  welcome: {title: 'Sign up', screen: firstScreens.welcome},
  signup: {title: 'Sign up', screen: onDemand(() => import('#/accounts/signUp/Signup'), 'Signup')},
  pickAccountType: {
    title: 'Sign up',
    screen: onDemand(() => import('#/accounts/PickAccountType'), 'PickAccountType'),
  },
  settings: {title: 'Profile', screen: onDemand(() => import('#/accounts/profile/Settings'), 'Settings')},
  shareApp: {title: 'Share This App', screen: onDemand(() => import('#/accounts/ShareApp'), 'ShareApp')},
  inviteUsers: {title: 'Invite Members', screen: onDemand(() => import('#/admin/members/InviteUsers'), 'InviteUsers')},
  importUsers: {title: 'Import Members', screen: onDemand(() => import('#/admin/members/ImportUsers'), 'ImportUsers')},
  notifications: {
    title: 'Messages',
    screen: onDemand(() => import('#/messaging/inbox/Notifications'), 'Notifications'),
  },
  notificationDetails: {
    title: 'Message',
    screen: onDemand(() => import('#/messaging/chat/NotificationDetails'), 'NotificationDetails'),
  },
  selectUsersForChat: {
    title: 'New Message',
    screen: onDemand(() => import('#/messaging/chat/SelectUsersForChat'), 'SelectUsersForChat'),
  },
  admin: {title: 'Admin Superpowers', screen: onDemand(() => import('#/admin/menu/Admin'), 'Admin')},
  setBannerMessage: {
    title: 'Set Banner Message',
    screen: onDemand(() => import('#/admin/banner/SetHomeScreenBanner'), 'SetHomeScreenBanner'),
  },
  editAllPortals: {title: 'Edit Screens', screen: onDemand(() => import('#/admin/EditAllPortals'), 'EditAllPortals')},
  appAnalytics: {title: 'Analytics', screen: onDemand(() => import('#/admin/usage/AppAnalytics'), 'AppAnalytics')},
  analyticsViewUsers: {
    title: 'View Members',
    screen: onDemand(() => import('#/admin/usage/AppAnalyticsViewUsers'), 'AppAnalyticsViewUsers'),
  },
  manageUsers: {title: 'All Members', screen: onDemand(() => import('#/admin/members/ManageUsers'), 'ManageUsers')},
  wfAllChildren: {title: 'All Children', screen: onDemand(() => import('#/partner/WFAllChildren'), 'WFAllChildren')},
  wfChildDetails: {
    title: 'Child Details',
    screen: onDemand(() => import('#/partner/child/WFChildDetails'), 'WFChildDetails'),
  },
  wfChildDashboard: {
    title: 'Child Dashboard',
    screen: onDemand(() => import('#/partner/dashboard/WFChildDashboard'), 'WFChildDashboard'),
  },
  wfConferenceReport: {
    title: 'Conference Report',
    screen: onDemand(() => import('#/partner/report/WFConferenceReport'), 'WFConferenceReport'),
  },
  wfLessonDetails: {
    title: 'Lesson Details',
    screen: onDemand(() => import('#/partner/lesson/WFLessonDetails'), 'WFLessonDetails'),
  },
  manageUser: {title: 'View Member', screen: onDemand(() => import('#/admin/members/ManageUser'), 'ManageUser')},
  editPortal: {title: 'Edit Screen', screen: onDemand(() => import('#/editor/EditPortal'), 'EditPortal')},
  editDefaultPortals: {
    title: 'Default Screens',
    screen: onDemand(() => import('#/admin/defaultHome/EditDefaultPortals'), 'EditDefaultPortals'),
  },
  editAccountTypes: {
    title: 'Account Types',
    screen: onDemand(() => import('#/admin/accountTypes/EditAccountTypes'), 'EditAccountTypes'),
  },
  editAllUserGroups: {
    title: 'Notification Groups',
    screen: onDemand(() => import('#/admin/EditAllUserGroups'), 'EditAllUserGroups'),
  },
  editGlobalConfig: {
    title: 'App Settings & Design',
    screen: onDemand(() => import('#/admin/design/EditGlobalConfig'), 'EditGlobalConfig'),
  },
  publish: {title: 'Publishing & Privacy', screen: onDemand(() => import('#/admin/Publish'), 'Publish')},
  submitToAppStores: {
    title: 'Submit to App Stores',
    screen: onDemand(() => import('#/admin/SubmitToAppStores'), 'SubmitToAppStores'),
  },
  commerceSettings: {
    title: 'Vantilo Payments',
    screen: onDemand(() => import('#/payments/settings/CommerceSettings'), 'CommerceSettings'),
  },
  commerceBilling: {
    title: 'Billing',
    screen: onDemand(() => import('#/payments/lists/CommerceBilling'), 'CommerceBilling'),
  },
  commerceBillingTable: {
    title: 'Billing',
    screen: onDemand(() => import('#/payments/table/CommerceBillingTable'), 'CommerceBillingTable'),
  },
  commerceBillSomeone: {
    title: 'Bill Someone',
    screen: onDemand(() => import('#/payments/accountsToBill/CommerceBillSomeone'), 'CommerceBillSomeone'),
  },
  commerceCreateInvoice: {
    title: 'Create Invoice',
    screen: onDemand(() => import('#/payments/composer/CommerceCreateInvoice'), 'CommerceCreateInvoice'),
  },
  commerceInvoiceDetails: {
    title: 'Invoice Details',
    screen: onDemand(() => import('#/payments/invoice/CommerceInvoiceDetails'), 'CommerceInvoiceDetails'),
  },
  commerceChargeDetails: {
    title: 'Payment Details',
    screen: onDemand(() => import('#/payments/charge/CommerceChargeDetails'), 'CommerceChargeDetails'),
  },
  commerceSubscriptionDetails: {
    title: 'Subscription Details',
    screen: onDemand(
      () => import('#/payments/subscription/CommerceSubscriptionDetails'),
      'CommerceSubscriptionDetails',
    ),
  },
  commerceProducts: {
    title: 'Products & Services',
    screen: onDemand(() => import('#/payments/products/CommerceProducts'), 'CommerceProducts'),
  },
  commerceDiscounts: {
    title: 'Discount Management',
    screen: onDemand(() => import('#/payments/discounts/CommerceDiscounts'), 'CommerceDiscounts'),
  },
  commerceOrderHistory: {
    title: 'Payment History',
    screen: onDemand(() => import('#/payments/orders/CommerceOrderHistory'), 'CommerceOrderHistory'),
  },
  paymentHistory: {
    title: 'Payment History',
    screen: onDemand(() => import('#/payments/lists/PaymentHistory'), 'PaymentHistory'),
  },
  openInvoices: {
    title: 'Open Invoices',
    screen: onDemand(() => import('#/payments/lists/OpenInvoices'), 'OpenInvoices'),
  },
  subscriptions: {
    title: 'Subscriptions',
    screen: onDemand(() => import('#/payments/lists/Subscriptions'), 'Subscriptions'),
  },
  paymentsCustomerDashboard: {
    title: 'Billing & Payments',
    screen: onDemand(() => import('#/payments/payer/PaymentsCustomerDashboard'), 'PaymentsCustomerDashboard'),
  },
  paymentsCustomerSubscriptionDetails: {
    title: 'Subscription Details',
    screen: onDemand(
      () => import('#/payments/subscription/PaymentsCustomerSubscriptionDetails'),
      'PaymentsCustomerSubscriptionDetails',
    ),
  },
  paymentsCustomerInvoiceDetails: {
    screen: onDemand(
      () => import('#/payments/invoice/PaymentsCustomerInvoiceDetails'),
      'PaymentsCustomerInvoiceDetails',
    ),
  },
  paymentsCustomerChargeDetails: {
    screen: onDemand(() => import('#/payments/charge/PaymentsCustomerChargeDetails'), 'PaymentsCustomerChargeDetails'),
  },
  paymentsCustomerOrderHistory: {
    title: 'Order History',
    screen: onDemand(() => import('#/payments/orders/PaymentsCustomerOrderHistory'), 'PaymentsCustomerOrderHistory'),
  },
  formResponses: {
    title: 'Form Responses',
    screen: onDemand(() => import('#/admin/responses/FormResponses'), 'FormResponses'),
  },
  sendPushNotification: {
    title: 'Send Notification',
    screen: onDemand(() => import('#/messaging/composer/SendPushNotification'), 'SendPushNotification'),
  },
  notificationHistory: {
    title: 'Notification History',
    screen: onDemand(() => import('#/messaging/sent/NotificationHistory'), 'NotificationHistory'),
  },
  scheduledNotifications: {
    title: 'Scheduled Notifications',
    screen: onDemand(() => import('#/messaging/ScheduledNotifications'), 'ScheduledNotifications'),
  },
  textsAndCalls: {
    title: 'Texting & Calling',
    screen: onDemand(() => import('#/messaging/textsAndCalls/TextsAndCalls'), 'TextsAndCalls'),
  },
  sendTextsAndCalls: {
    title: 'Send Text Message',
    screen: onDemand(() => import('#/messaging/textsAndCalls/SendTextsAndCalls'), 'SendTextsAndCalls'),
  },
  wrenfieldIntegration: {
    title: 'Connect Wrenfield',
    screen: onDemand(() => import('#/partner/connection/WrenfieldIntegration'), 'WrenfieldIntegration'),
  },
  wfChildrensBirthdays: {
    title: "Children's Birthdays",
    screen: onDemand(() => import('#/partner/WFChildrensBirthdays'), 'WFChildrensBirthdays'),
  },
  wfActivityFeed: {
    title: 'All Activity',
    screen: onDemand(() => import('#/partner/activity/WFActivityFeed'), 'WFActivityFeed'),
  },
  help: {title: 'Help', screen: onDemand(() => import('#/admin/Help'), 'Help')},
  tutorial: {title: 'Tutorial', screen: onDemand(() => import('#/admin/tutorial/Tutorial'), 'Tutorial')},
  viewAsMember: {title: 'View as Member', screen: onDemand(() => import('#/admin/ViewAsMember'), 'ViewAsMember')},
  superAdminDashboard: {
    title: 'Super Admin Dashboard',
    screen: onDemand(() => import('#/platform/staff/SuperAdminDashboard'), 'SuperAdminDashboard'),
  },
  editProfile: {title: 'Your Profile', screen: onDemand(() => import('#/accounts/EditProfile'), 'EditProfile')},
  editUserGroups: {title: 'Your Groups', screen: onDemand(() => import('#/accounts/EditUserGroups'), 'EditUserGroups')},
  editUserHomeScreenSettings: {
    title: 'Your Home Screen',
    screen: onDemand(() => import('#/accounts/EditUserHomeScreenSettings'), 'EditUserHomeScreenSettings'),
  },
  displayQRCode: {title: 'Your QR Code', screen: onDemand(() => import('#/accounts/DisplayQRCode'), 'DisplayQRCode')},
  notificationPreferences: {
    title: 'Notification Preferences',
    screen: onDemand(() => import('#/accounts/NotificationPreferences'), 'NotificationPreferences'),
  },
  changePassword: {
    title: 'Account Settings',
    screen: onDemand(() => import('#/accounts/ChangePassword'), 'ChangePassword'),
  },
  covid19form: {title: 'COVID-19 Form', screen: onDemand(() => import('#/tailored/campus/Covid19Form'), 'Covid19Form')},
  covid19VaccinePassport: {
    title: 'COVID-19 Vaccine Passport',
    screen: onDemand(() => import('#/tailored/campus/Covid19VaccinePassport'), 'Covid19VaccinePassport'),
  },
  qrscanner: {title: 'QR Scanner', screen: onDemand(() => import('#/tailored/campus/QRScanner'), 'QRScanner')},
  roomcheckin: {title: 'Room Check-in', screen: onDemand(() => import('#/tailored/campus/RoomCheckin'), 'RoomCheckin')},
  placecheckin: {
    title: 'Ski Resort Check-in',
    screen: onDemand(() => import('#/tailored/resort/PlaceCheckin'), 'PlaceCheckin'),
  },
  myStatsRGC: {title: 'My Stats', screen: onDemand(() => import('#/tailored/resort/MyStatsRGC'), 'MyStatsRGC')},
  passport: {title: 'My Ridgecombe Pass', screen: onDemand(() => import('#/tailored/resort/Passport'), 'Passport')},
  dynamic: {title: 'Vantilo', screen: onDemand(() => import('#/screens/Dynamic'), 'Dynamic')},
  activityFeed: {title: 'Activity Feed', screen: onDemand(() => import('#/screens/feed/ActivityFeed'), 'ActivityFeed')},
  activityFeedComments: {
    title: 'Comments',
    screen: onDemand(() => import('#/screens/feed/ActivityFeedComments'), 'ActivityFeedComments'),
  },
  activityFeedManageUsers: {
    title: 'Members',
    screen: onDemand(() => import('#/screens/feed/ActivityFeedManageUsers'), 'ActivityFeedManageUsers'),
  },
  dynamicForm: {title: 'Form', screen: onDemand(() => import('#/screens/forms/DynamicForm'), 'DynamicForm')},
  form: {title: 'Form', screen: onDemand(() => import('#/screens/forms/Form'), 'Form')},
  events: {title: 'Events', screen: onDemand(() => import('#/screens/events/Events'), 'Events')},
  eventDetail: {title: 'Event Details', screen: onDemand(() => import('#/screens/events/EventDetail'), 'EventDetail')},
  schedule: {title: 'Schedule', screen: onDemand(() => import('#/tailored/campus/Schedule'), 'Schedule')},
  food: {title: 'Dining', screen: onDemand(() => import('#/tailored/campus/Food'), 'Food')},
  foodHours: {title: 'Dining Hours', screen: onDemand(() => import('#/tailored/campus/FoodHours'), 'FoodHours')},
  buildings: {title: 'Buildings', screen: onDemand(() => import('#/tailored/campus/Buildings'), 'Buildings')},
  webStatic: {title: 'Vantilo', screen: onDemand(() => import('#/screens/webPage/WebStatic'), 'WebStatic')},
  webNav: {title: 'Vantilo', screen: onDemand(() => import('#/screens/webPage/WebNav'), 'WebNav')},
  pdfDocument: {title: 'PDF', screen: onDemand(() => import('#/screens/webPage/WebNav'), 'WebNav')},
  webNavWithButton: {
    title: 'Vantilo',
    screen: onDemand(() => import('#/screens/webPage/WebNavWithButton'), 'WebNavWithButton'),
  },
  listWebNavs: {title: 'Vantilo', screen: onDemand(() => import('#/screens/ListWebNavs'), 'ListWebNavs')},
  listWebNavsSplit: {
    title: 'Vantilo',
    screen: onDemand(() => import('#/screens/ListWebNavsSplit'), 'ListWebNavsSplit'),
  },
}

for (const [name, {screen}] of Object.entries(routes)) {
  if ('prepare' in screen) knowScreenCode(name, screen.prepare as () => void)
}
