import {productColors} from './productColors'

const icon = (iconSet: string, iconName: string) => ({iconSet, iconName, size: 22, color: productColors.gray})

/** Categories of privileges. Each is a section of the admin menu, in this order. The menu has other sections, too. */
export const allAdminPrivilegeCategories = [
  'Vantilo Payments',
  'Members',
  'Content',
  'Communication',
  'Settings',
  'Publishing',
] as const

type Category = (typeof allAdminPrivilegeCategories)[number]

/** Admin privileges, each with the screen that it gives access to. */
export const allAdminPrivileges = {
  ManageUsers: {
    name: 'All members',
    screen: 'manageUsers',
    sortOrder: 0,
    category: 'Members',
    icon: icon('Feather', 'users'),
  },
  EditAllPortals: {
    name: 'All screens',
    screen: 'editAllPortals',
    sortOrder: 1,
    category: 'Content',
    icon: icon('MaterialCommunityIcons', 'file-multiple-outline'),
  },
  PushNotifications: {
    name: 'Send notification',
    screen: 'sendPushNotification',
    sortOrder: 2,
    category: 'Communication',
    icon: icon('MaterialCommunityIcons', 'send-outline'),
  },
  HomeScreenBanner: {
    name: 'Banner message',
    screen: 'setBannerMessage',
    sortOrder: 3,
    category: 'Communication',
    icon: icon('FontAwesome', 'flag-o'),
  },
  TextAndCall: {
    name: 'Texting & calling',
    screen: 'textsAndCalls',
    sortOrder: 4,
    category: 'Communication',
    icon: icon('MaterialCommunityIcons', 'cellphone-message'),
  },
  Commerce: {
    name: 'Vantilo Payments',
    screen: 'commerceSettings',
    sortOrder: 5,
    category: 'Vantilo Payments',
    icon: icon('MaterialCommunityIcons', 'bank-transfer'),
  },
  GlobalConfig: {
    name: 'App settings & design',
    screen: 'editGlobalConfig',
    sortOrder: 6,
    category: 'Settings',
    icon: icon('MaterialIcons', 'design-services'),
  },
  EditAccountTypes: {
    name: 'Account types',
    screen: 'editAccountTypes',
    sortOrder: 7,
    category: 'Settings',
    icon: icon('FontAwesome5', 'user-circle'),
  },
  EditUserGroups: {
    name: 'Notification groups',
    screen: 'editAllUserGroups',
    sortOrder: 8,
    category: 'Settings',
    icon: icon('MaterialIcons', 'groups'),
  },
  EditDefaultPortals: {
    name: 'Home screen arrangement (i.e. default portals)',
    screen: 'editDefaultPortals',
    sortOrder: 9,
    category: 'Settings',
    icon: icon('MaterialIcons', 'dashboard-customize'),
  },
  Publish: {
    name: 'Publishing & privacy',
    screen: 'publish',
    sortOrder: 10,
    category: 'Publishing',
    icon: icon('MaterialIcons', 'publish'),
  },
} as const satisfies Record<string, {category: Category; [detail: string]: unknown}>

export type PrivilegeKey = keyof typeof allAdminPrivileges

type Features = {textMessagingEnabled?: boolean; phoneCallsEnabled?: boolean; commerceEnabled?: boolean}

/** All privileges except those of features that this app has disabled. */
export function offeredPrivileges({textMessagingEnabled, phoneCallsEnabled, commerceEnabled}: Features) {
  const isEnabled: {[Key in PrivilegeKey]?: boolean} = {
    TextAndCall: Boolean(textMessagingEnabled || phoneCallsEnabled),
    Commerce: Boolean(commerceEnabled),
  }
  return (Object.keys(allAdminPrivileges) as PrivilegeKey[]).filter(key => isEnabled[key] ?? true)
}
